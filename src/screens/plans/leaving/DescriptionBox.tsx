/*
 * A multi-line text box which, on iOS, scrolls the list around it when it gains focus, to keep it
 * in view above the keyboard. The caller owns the text and the ref to the list; only the focus,
 * which sets the background colour, is kept here.
 */
import { type RefObject, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { TextInput } from '@/components/TextInput';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { PlatformOS } from '@/utils/platformOS';

/**
 * How long the scroll waits after the box has been measured, so that the keyboard can begin to
 * open first.
 */
const KEYBOARD_OPENS_MS = 50;
/**
 * Taken off the measured position to get the scroll target: 420 gives 320.
 */
const ABOVE_BOX = 100;

type Props = {
  /**
   * Null shows as an empty text, which keeps the input controlled.
   */
  value: string | null;
  onChange: (text: string) => void /** It lies in this list. */;
  list: RefObject<ScrollView | null>;
};

/** What else there is to say about the chosen answer. */
export function DescriptionBox({ value, onChange, list }: Props) {
  const [isFocused, setIsFocused] = useState(false);
  const box = useRef<View>(null);

  const focus = () => {
    setIsFocused(true);
    // Android moves the page by itself.
    if (!new PlatformOS().isIos) return;
    box.current?.measure((_x, _y, _width, _height, _pageX, pageY) => {
      // The list may be gone when the timer fires; the optional call then does nothing.
      setTimeout(() => list.current?.scrollTo({ y: pageY - ABOVE_BOX, animated: true }), KEYBOARD_OPENS_MS);
    });
  };
  return (
    <View ref={box} collapsable={false} style={styles.frame}>
      <TextInput
        multiline
        value={value ?? ''}
        placeholder="請描述你的說明 (限500字)"
        textAlignVertical="top"
        style={[styles.box, isFocused && styles.focused]}
        onChangeText={onChange}
        onFocus={focus}
        onBlur={() => setIsFocused(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { width: '100%', maxWidth: 335, alignSelf: 'center', marginBottom: 12 },
  box: {
    ...Typography.text,
    width: '100%',
    height: 150,
    padding: 12,
    borderRadius: 8,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.LIGHT_GRAY,
  },
  focused: { backgroundColor: Colors.LIGHT_GREEN_6 },
});
