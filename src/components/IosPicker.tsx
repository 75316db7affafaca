/*
 * Shows a sheet with a wheel of choices, fed by a map from key to label. Turning the wheel changes
 * only the local `held`; the caller hears of it when the rider presses the button, which confirms
 * and then closes. The cross closes without reporting a choice.
 */
import { Picker as Wheel } from '@react-native-picker/picker';
import { useState } from 'react';
import { Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { Modal } from './Modal';
import type { PickerListProps } from './pickerTypes';
import { Text } from './Text';

/** A wheel at the bottom of the window. It keeps its place from one opening to the next. */
export function IosPicker({
  visible = false,
  title = '',
  value,
  itemsNameMap = {},
  onClose,
  onConfirm,
}: PickerListProps) {
  // `value` counts on the first render alone; later only the wheel changes this. A turn left by
  // the cross is still there at the next opening, as long as the component stays mounted.
  const [held, setHeld] = useState(value);
  const insets = useSafeAreaInsets();
  const confirm = () => {
    // An unturned wheel shows its first row but reports nothing, so an empty `held` stands for the
    // first key. Rows and fallback share the object's key order, in which whole-number keys come
    // first, ascending: of '10' and '2', '2' is on top. Without items the answer is null.
    onConfirm(held || (Object.keys(itemsNameMap)[0] ?? null));
    onClose();
  };
  // The button keeps at least 20 free below it: a bottom inset of 34 gives 34, one of 0 gives 20.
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
        <TouchableOpacity
          accessibilityRole="button"
          style={[styles.confirm, { marginBottom: Math.max(20, insets.bottom) }]}
          onPress={confirm}
        >
          <Text style={styles.confirmText}>確認</Text>
        </TouchableOpacity>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 380,
    backgroundColor: Colors.WHITE,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    ...Shadows.AT_BOTTOM,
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
  icon: { width: 24, height: 24 },
  wheel: { flex: 1, marginHorizontal: SIDE_MARGIN, borderWidth: 0, backgroundColor: Colors.WHITE, fontSize: 18 },
  confirm: {
    height: 60,
    marginHorizontal: SIDE_MARGIN,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.PRIMARY_2,
  },
  confirmText: { ...Typography.text, color: Colors.WHITE, fontWeight: '500' },
});
