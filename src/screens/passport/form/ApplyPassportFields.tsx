/*
 * Draws the inputs of a pass application: pickers for the choices, buttons for the pictures and
 * the hints below them. The fields are not fixed here, as fieldsOf derives them from the stored
 * form and the markup follows that description. A confirmed choice goes back into the shared
 * store, which renders this again, possibly with other fields. Pictures are not taken here; a
 * press hands the picture's key to the parent, which navigates.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { FormField } from '@/components/FormField';
import { Picker } from '@/components/Picker';
import type { PickerItems } from '@/components/pickerTypes';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useApplyPassportHints } from '@/hooks/queries/queryHooks';
import type { PassportPictureKey } from '@/models/applyPassportForm';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { fieldsOf } from './fields';

function Hint({ extraHintTexts }: { extraHintTexts: string[] }) {
  // The empty default covers the time before the hints arrive, so the extra texts show without
  // waiting for them. Each text is also its React key, so a hint that repeats another one would
  // clash with it.
  const { data: hints = [] } = useApplyPassportHints();
  return (
    <View style={styles.hint}>
      <Text role="heading" style={styles.heading}>
        身份認證說明
      </Text>
      {[...hints, ...extraHintTexts].map((text) => (
        <Text key={text} style={styles.text}>
          {text}
        </Text>
      ))}
    </View>
  );
}

type Props = { schoolNames: PickerItems; onHandleApplyPicture: (key: PassportPictureKey) => void };

/** What the form asks for depends on the kind of pass, and for students on how they prove it. */
export function ApplyPassportFields({ schoolNames, onHandleApplyPicture }: Props) {
  const { applyPassportForm: form, setApplyPassportForm } = useApplyPassportFormStore();
  // Derived anew on each render, so picking another validateStudentType swaps the pickers and the
  // picture buttons at once. Values of fields that disappear are not cleared here.
  const { choices, pictures, extraHintTexts } = fieldsOf(form);
  // A choice without names of its own, which is the school, falls back to schoolNames. Whether
  // form[key] holds a picture decides both the title and the colour of its button: with a front
  // picture held, 上傳正面 on white becomes 正面編輯 on green.
  return (
    <>
      {choices.map(({ label, field, names = schoolNames }) => (
        <FormField key={field} label={label}>
          <Picker
            title={label}
            value={form[field] ?? ''}
            itemsNameMap={names}
            customStyles={styles.picker}
            customTextStyles={styles.choice}
            onConfirm={(chosen) => setApplyPassportForm({ [field]: chosen })}
          />
        </FormField>
      ))}
      <FormField label={pictures.label}>
        <View style={styles.pictures}>
          {pictures.buttons.map(({ key, beforeUploadText, afterUploadedText }) => (
            <TrackedButton
              key={key}
              render={SecondButton}
              id={BUTTON_ID.MAIN.GO_TO(ScreenNames.TAKE_APPLY_PICTURE_SCREEN)}
              title={form[key] ? afterUploadedText : beforeUploadText}
              width={90}
              height={40}
              backgroundColor={form[key] ? Colors.LIGHT_GREEN_3 : Colors.WHITE}
              onPress={() => onHandleApplyPicture(key)}
            />
          ))}
        </View>
      </FormField>
      <Hint extraHintTexts={extraHintTexts} />
    </>
  );
}

const styles = StyleSheet.create({
  picker: { width: '100%', height: 56, paddingHorizontal: 16, borderColor: Colors.LIGHT_GRAY_7 },
  choice: { ...Typography.text, textAlign: 'left' },
  pictures: { flexDirection: 'row', gap: 12 },
  hint: { gap: 8 },
  heading: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
