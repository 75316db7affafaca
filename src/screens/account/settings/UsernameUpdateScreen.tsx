import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AutoFocusTextInput } from '@/components/AutoFocusTextInput';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useUpdateProfile } from '@/hooks/mutations/mutationHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { SettingsPage } from '../settingsKit/SettingsPage';
import { useMember } from '../settingsKit/useMember';
import { tellFailure } from '../tellFailure';

export function UsernameUpdateScreen() {
  const { push } = useAppNavigation();
  const { username: storedName } = useMember();
  const [typed, setTyped] = useState<string | null>(null);
  const { mutate, isLoading } = useUpdateProfile();
  useLoadingWhile(isLoading);

  const username = typed ?? storedName ?? '';
  const save = () =>
    mutate({ username }, { onSuccess: () => push(ScreenNames.MEMBER_SETTING_SCREEN), onError: tellFailure });

  return (
    <SettingsPage
      footer={
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          title="完成"
          width="100%"
          disabled={username === '' || isLoading}
          onPress={save}
        />
      }
    >
      <View style={styles.field}>
        <Text style={styles.label}>姓名</Text>
        <AutoFocusTextInput accessibilityLabel="姓名" value={username} onChangeText={setTyped} style={styles.input} />
      </View>
    </SettingsPage>
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: 20 },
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
});
