/*
 * A tap flips the box at once in local state and then reports the new value through `onPress`.
 * `checked` seeds that state and overrides it on a change, so the box works with or without a
 * caller that stores the answer.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import selected from '@/styles/images/Checkbox/selected.png';
import unselected from '@/styles/images/Checkbox/unselected.png';
import { Typography } from '@/styles/typography';
import { Text } from './Text';

type Props = {
  size?: number;
  checked?: boolean;
  question?: ReactNode;
  onPress?: (checked: boolean) => void;
  style?: StyleProp<ViewStyle>;
};

/** Flips by itself at a tap; a change of `checked` by the caller stands above that. */
export function ColoredCheckbox({ size = 24, checked = false, question = '', onPress, style }: Props) {
  const [isChecked, setIsChecked] = useState(checked);
  // Runs on a change of `checked` alone: a caller that renders again with the same value leaves a
  // tapped box as it is.
  useEffect(() => setIsChecked(checked), [checked]);

  // Both calls read the `isChecked` of this render, so picture and caller agree: from false, both
  // get true.
  const flip = () => {
    setIsChecked(!isChecked);
    onPress?.(!isChecked);
  };
  return (
    <Pressable
      role="checkbox"
      aria-checked={isChecked}
      accessibilityLabel={typeof question === 'string' ? question : undefined}
      hitSlop={10}
      style={[styles.row, style]}
      onPress={flip}
    >
      <Image source={isChecked ? selected : unselected} style={[styles.box, { width: size, height: size }]} />
      {typeof question === 'string' ? <Text style={styles.label}>{question}</Text> : question}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  box: { marginRight: 12 },
  label: { ...Typography.text, color: Colors.TEXT_BLACK, flexShrink: 1 },
});
