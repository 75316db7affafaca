import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { TextInput } from '@/components/TextInput';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import type { useInvoiceInfoForm } from './useInvoiceInfoForm';

type Form = ReturnType<typeof useInvoiceInfoForm>;

export function InvoiceInfoForm({
  matchedInputTextInfo: { textInputItems, notice },
  formFieldInputsText,
}: Pick<Form, 'matchedInputTextInfo' | 'formFieldInputsText'>) {
  return (
    <View style={styles.form}>
      {textInputItems.map(({ title, key }, index) => {
        const { value, isValid = true, set } = formFieldInputsText[index] ?? {};
        return (
          <View key={key}>
            <Text style={styles.title}>{title}</Text>
            <TextInput
              accessibilityLabel={title}
              aria-invalid={!isValid}
              value={value}
              onChangeText={set}
              autoCorrect={false}
              autoCapitalize="none"
              style={[styles.input, !isValid && styles.wrong]}
            />
          </View>
        );
      })}
      {notice && <Text style={styles.notice}>{notice}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 16, paddingHorizontal: 20, paddingTop: 8, paddingBottom: 20 },
  title: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, marginBottom: 8 },
  input: {
    ...Typography.text,
    // A line height would push the text out of a one-line field on iOS.
    lineHeight: undefined,
    height: 48,
    paddingHorizontal: 16,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY_7,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.WHITE,
  },
  wrong: { backgroundColor: Colors.TEXT_INPUT_WRONG_BG },
  notice: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
});
