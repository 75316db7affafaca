import { Picker as Wheel } from '@react-native-picker/picker';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Image,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import arrowDown from '@/styles/images/navigation_arrow_down_3x.png';
import selected from '@/styles/images/Picker/selected.png';
import unselected from '@/styles/images/Picker/unselected.png';
import { Typography } from '@/styles/typography';
import { PlatformOS } from '@/utils/platformOS';
import { Modal } from './Modal';
import { Text } from './Text';

/** Value → label, both texts. */
type Items = Record<string, string>;

type ListProps = {
  visible?: boolean;
  title?: string;
  value: string;
  itemsNameMap?: Items;
  onClose: () => void;
  onConfirm: (value: string | null) => void;
};

const TextButton = ({
  children,
  onPress,
  style,
}: {
  children: ReactNode;
  onPress: () => void;
  style?: StyleProp<TextStyle>;
}) => (
  <TouchableOpacity accessibilityRole="button" hitSlop={10} onPress={onPress}>
    <Text style={[styles.footerText, style]}>{children}</Text>
  </TouchableOpacity>
);

/** A wheel at the bottom of the window. It keeps its place from one opening to the next. */
export function IosPicker({ visible = false, title = '', value, itemsNameMap = {}, onClose, onConfirm }: ListProps) {
  const [held, setHeld] = useState(value);
  const confirm = () => {
    onConfirm(held || (Object.keys(itemsNameMap)[0] ?? null));
    onClose();
  };
  return (
    <Modal type="" visible={visible} maskVisible={false}>
      <View style={styles.sheet}>
        <View style={styles.sheetHeader}>
          <Text role="heading" style={styles.sheetTitle}>
            {title}
          </Text>
          <TouchableOpacity accessibilityRole="button" accessibilityLabel="關閉" hitSlop={10} onPress={onClose}>
            <Image source={closeIcon} style={styles.icon} />
          </TouchableOpacity>
        </View>
        <Wheel selectedValue={held} onValueChange={(next) => setHeld(String(next))} style={styles.wheel}>
          {Object.entries(itemsNameMap).map(([key, label]) => (
            <Wheel.Item key={key} value={key} label={label} color={Colors.BLACK} />
          ))}
        </Wheel>
        <TouchableOpacity accessibilityRole="button" style={styles.confirm} onPress={confirm}>
          <Text style={styles.confirmText}>確認</Text>
        </TouchableOpacity>
      </View>
    </Modal>
  );
}

/** A dialog of rows. A tap chooses, unless a footer asks for a confirmation. */
export function AndroidPicker({
  visible = false,
  title = '',
  value,
  itemsNameMap = {},
  displayFooter = false,
  onClose,
  onConfirm,
}: ListProps & { displayFooter?: boolean }) {
  const [marked, setMarked] = useState(value);
  const items = Object.entries(itemsNameMap);
  const choose = (key: string) => {
    onConfirm(key);
    onClose();
  };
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

type PickerProps = {
  value: string;
  itemsNameMap?: Items;
  title?: string;
  placeholderText?: string;
  displayFooter?: boolean;
  onConfirm?: (value: string | null) => void;
  onOpenPicker?: () => void;
  customStyles?: StyleProp<ViewStyle>;
  customTextStyles?: StyleProp<TextStyle>;
};

export function Picker({
  value,
  itemsNameMap = {},
  title = '',
  placeholderText = '請選擇',
  displayFooter = false,
  onConfirm = () => {},
  onOpenPicker = () => {},
  customStyles,
  customTextStyles,
}: PickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const tellOpened = useRef(onOpenPicker);
  tellOpened.current = onOpenPicker;
  useEffect(() => {
    if (isOpen) tellOpened.current();
  }, [isOpen]);

  const label = itemsNameMap[value];
  const list = { visible: isOpen, title, value, itemsNameMap, onConfirm, onClose: () => setIsOpen(false) };
  return (
    <>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={`${title} ${label || placeholderText}`.trim()}
        hitSlop={8}
        style={[styles.button, customStyles]}
        onPress={() => setIsOpen(!isOpen)}
      >
        <Text numberOfLines={1} style={[styles.label, !label && styles.placeholder, customTextStyles]}>
          {label || placeholderText}
        </Text>
        <Image source={arrowDown} style={styles.arrow} />
      </TouchableOpacity>
      {new PlatformOS().isIos ? <IosPicker {...list} /> : <AndroidPicker {...list} displayFooter={displayFooter} />}
    </>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 125,
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Colors.WHITE,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
    paddingVertical: 4,
    paddingHorizontal: 10,
  },
  label: { ...Typography.caption1, flex: 1, textAlign: 'center' },
  placeholder: { color: Colors.GREY },
  arrow: { width: 18, height: 9 },
  icon: { width: 24, height: 24 },
  sheet: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 380,
    backgroundColor: Colors.WHITE,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    boxShadow: `0px -4px 10px ${Colors.PRIMARY_2_OPACITY30}`,
  },
  sheetHeader: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  sheetTitle: { ...Typography.title2, color: Colors.TEXT_BLACK, fontWeight: '700' },
  wheel: { flex: 1 },
  confirm: {
    height: 60,
    marginHorizontal: 20,
    marginBottom: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.PRIMARY_2,
  },
  confirmText: { ...Typography.text, color: Colors.WHITE, fontWeight: '500' },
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
  rowText: { ...Typography.text, color: Colors.TEXT_BLACK, flexShrink: 1 },
  footer: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 24,
    paddingTop: 16,
    paddingHorizontal: 24,
    borderTopWidth: 2,
    borderTopColor: Colors.LIGHT_GRAY,
  },
  footerText: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  bold: { fontWeight: '700' },
});
