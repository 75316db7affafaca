/*
 * A button shows the name of the current value, and a press opens the platform's own kind of list.
 * Whether the list is open is the one thing kept here. The value belongs to the caller: a choice
 * goes out through the confirm handler, and the label changes when a new value comes back in.
 */
import { useEffect, useState } from 'react';
import { Image, type StyleProp, StyleSheet, type TextStyle, TouchableOpacity, type ViewStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import arrowDown from '@/styles/images/navigation_arrow_down_3x.png';
import { Typography } from '@/styles/typography';
import { PlatformOS } from '@/utils/platformOS';
import { useLatest } from '@/utils/useLatest';
import { AndroidPicker } from './AndroidPicker';
import { IosPicker } from './IosPicker';
import type { PickerItems } from './pickerTypes';
import { Text } from './Text';

type PickerProps = {
  value: string;
  itemsNameMap?: PickerItems;
  title?: string;
  placeholderText?: string;
  displayFooter?: boolean;
  /**
   * The handler must be ready for null as well as for a value.
   */
  onConfirm?: (value: string | null) => void;
  onOpenPicker?: () => void;
  customStyles?: StyleProp<ViewStyle>;
  customTextStyles?: StyleProp<TextStyle>;
};

/** A choice of one value from a short list, in the manner of the phone. */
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
  // Read through a ref, so the effect below can leave the callback out of its dependencies. A
  // caller that passes a new function at each render is not told of the same opening again.
  const tellOpened = useLatest(onOpenPicker);
  // Runs at mount too, where the list is closed and nothing is told.
  useEffect(() => {
    if (isOpen) tellOpened.current();
  }, [isOpen]);

  // Undefined when the map has no such value. The placeholder then stands in, in grey, as it does
  // for an empty name.
  const label = itemsNameMap[value];
  // Both lists take the same props, so they can be swapped by platform. The footer flag goes to
  // the Android one alone.
  const list = { visible: isOpen, title, value, itemsNameMap, onConfirm, onClose: () => setIsOpen(false) };
  // The spoken label joins title and choice. Trimming drops the leading space that an empty title
  // leaves.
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

/**
 * The text takes the width that the arrow leaves and is cut to one line, so long names don't
 * stretch the button.
 */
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
});
