import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { AutoFocusTextInput } from './AutoFocusTextInput';
import { Text } from './Text';
import { TextInput } from './TextInput';

type Props = Omit<ComponentProps<typeof TextInput>, 'ref' | 'autoFocus'> & {
  label: string;
  isWrong?: boolean;
  /** What is wrong. An empty text keeps its line free, so that nothing below moves when there is something to say. */
  warning?: string;
  /** Opens the keyboard once the page has come to rest. */
  takesFocus?: boolean;
  /** In place of the text field: a picker, photos. */
  children?: ReactNode;
};

/** A label over what the rider fills in. */
export function FormField({ label, warning, isWrong = !!warning, takesFocus, children, style, ...input }: Props) {
  const Input = takesFocus ? AutoFocusTextInput : TextInput;
  return (
    <View>
      <Text style={styles.label}>{label}</Text>
      {children ?? (
        <Input
          accessibilityLabel={label}
          aria-invalid={isWrong}
          {...input}
          style={[styles.input, style, isWrong && styles.wrong]}
        />
      )}
      {warning !== undefined && (
        <Text accessibilityLiveRegion="polite" style={styles.warning}>
          {warning}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, marginBottom: 8 },
  input: {
    ...Typography.text,
    // A line height would push the text out of a one-line field on iOS.
    lineHeight: undefined,
    height: 56,
    paddingHorizontal: 16,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY_7,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.WHITE,
  },
  wrong: { backgroundColor: Colors.TEXT_INPUT_WRONG_BG },
  warning: { ...Typography.caption1, color: Colors.ALERT, marginTop: 4 },
});
