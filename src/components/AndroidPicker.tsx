/*
 * Draws the entries of a name map as radio rows in a dialog and hands the chosen key to the
 * caller. Without a footer a tap confirms and closes at once. With a footer a tap only moves a
 * mark kept here, and 確定 sends that mark along the same way, while 取消 closes and confirms nothing.
 */
import { type ReactNode, useState } from 'react';
import {
  Image,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  View,
} from 'react-native';
import { Colors } from '@/styles/colors';
import selected from '@/styles/images/Picker/selected.png';
import unselected from '@/styles/images/Picker/unselected.png';
import { Typography } from '@/styles/typography';
import { Modal } from './Modal';
import type { PickerListProps } from './pickerTypes';
import { Text } from './Text';

const TextButton = ({
  children,
  onPress,
  style,
}: {
  children: ReactNode;
  onPress: () => void;
  /**
   * Laid over the footer's own text style, so it wins: this is how 確定 becomes bold.
   */
  style?: StyleProp<TextStyle>;
}) => (
  <TouchableOpacity accessibilityRole="button" hitSlop={12} onPress={onPress}>
    <Text style={[styles.footerText, style]}>{children}</Text>
  </TouchableOpacity>
);

/** A dialog of rows. A tap chooses, unless a footer asks for a confirmation. */
export function AndroidPicker({
  visible = false,
  title = '',
  value,
  itemsNameMap = {},
  displayFooter = false,
  onClose,
  onConfirm,
}: PickerListProps & { displayFooter?: boolean }) {
  // Takes the value on mount only, so a mark that must start from another value needs the picker
  // mounted anew.
  const [marked, setMarked] = useState(value);
  // Keys that look like whole numbers come first, in rising order, then the others as written: b,
  // 10, 2 gives the rows 2, 10, b.
  const items = Object.entries(itemsNameMap);
  // Confirms before it closes, so the caller has the key by the time it hides the dialog.
  const choose = (key: string) => {
    onConfirm(key);
    onClose();
  };
  // With value a and a tap on b, a footer shows b checked while the caller still holds a; without
  // one, the check moves only when the caller passes b.
  const current = displayFooter ? marked : value;

  return (
    <Modal type="" visible={visible} maskVisible={false}>
      <View style={styles.dimmed}>
        <View style={styles.dialog}>
          <Text role="heading" style={styles.dialogTitle}>
            {title}
          </Text>
          <ScrollView style={styles.rows}>
            {items.map(([key, label]) => (
              <Pressable
                key={key}
                role="radio"
                aria-checked={key === current}
                style={styles.row}
                onPress={() => (displayFooter ? setMarked(key) : choose(key))}
              >
                <Image source={key === current ? selected : unselected} style={styles.icon} />
                <Text style={styles.rowText}>{label}</Text>
              </Pressable>
            ))}
          </ScrollView>
          {/* Without a row to tap there must be another way out. */}
          {(displayFooter || items.length === 0) && (
            <View style={styles.footer}>
              <TextButton onPress={onClose}>取消</TextButton>
              {displayFooter && (
                <TextButton style={styles.bold} onPress={() => choose(marked)}>
                  確定
                </TextButton>
              )}
            </View>
          )}
        </View>
      </View>
    </Modal>
  );
}

/**
 * The rows do not grow, so a short list keeps the dialog low; at 80% of the height they scroll,
 * and the footer below them stays in sight.
 */
const styles = StyleSheet.create({
  dimmed: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.BLACK_OPACITY60 },
  dialog: {
    width: 280,
    maxHeight: '80%',
    paddingVertical: 20,
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    boxShadow: `0px 6px 14px ${Colors.BLACK_OPACITY60}`,
  },
  dialogTitle: {
    ...Typography.headline,
    color: Colors.TEXT_BLACK,
    fontWeight: '500',
    paddingHorizontal: 24,
    paddingBottom: 12,
  },
  rows: { flexGrow: 0 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingHorizontal: 24, gap: 12 },
  icon: { width: 24, height: 24 },
  rowText: { ...Typography.text, color: Colors.TEXT_BLACK, flexShrink: 1 },
  footer: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 24,
    marginTop: 8,
    paddingTop: 16,
    paddingHorizontal: 24,
    borderTopWidth: 2,
    borderTopColor: Colors.LIGHT_GRAY,
  },
  footerText: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  bold: { fontWeight: '700' },
});
