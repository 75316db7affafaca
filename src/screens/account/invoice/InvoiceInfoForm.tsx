/*
 * Draws the text fields and the notice of one kind of invoice, and keeps no state: texts, validity
 * and setters come from the form hook by way of the parent.
 */
import { StyleSheet, View } from 'react-native';
import { FormField } from '@/components/FormField';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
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
        // Titles and texts are paired by position, so both lists must keep the same order. Without
        // an entry the field has no value or setter and isn't marked as wrong.
        const { value, isValid = true, set } = formFieldInputsText[index] ?? {};
        return (
          <FormField
            key={key}
            label={title}
            isWrong={!isValid}
            value={value}
            onChangeText={set}
            autoCorrect={false}
            autoCapitalize="none"
          />
        );
      })}
      {notice && <Text style={styles.notice}>{notice}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 16, paddingHorizontal: SIDE_MARGIN, paddingTop: 8, paddingBottom: 20 },
  notice: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
});
