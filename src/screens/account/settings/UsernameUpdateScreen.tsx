/*
 * Lets the rider change the stored name in a single field. What was typed is kept apart from the
 * stored name and takes precedence once there is any. Saving sends the name through the profile
 * mutation; success leads to the member settings, while a failure is told to the rider and leaves
 * the typed text in place.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { FormField } from '@/components/FormField';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SettingsPage } from '@/components/SettingsPage';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useUpdateProfile } from '@/hooks/mutations/mutationHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMember } from '@/screens/account/useMember';
import { SIDE_MARGIN } from '@/styles/space';

export function UsernameUpdateScreen() {
  const { push } = useAppNavigation();
  const { username: storedName } = useMember();
  // null means that nothing has been typed yet, which differs from a field that was emptied.
  const [typed, setTyped] = useState<string | null>(null);
  const { mutate, isLoading } = useUpdateProfile();
  useLoadingWhile(isLoading);

  // ?? keeps an emptied field empty; with || the stored name would jump back in as soon as the
  // last letter was deleted. While typed is null, a stored name that arrives late still appears.
  const username = typed ?? storedName ?? '';
  const save = () =>
    mutate({ username }, { onSuccess: () => push(ScreenNames.MEMBER_SETTING_SCREEN), onError: tellRider });

  // The button is off for an empty name and during a save, so a second press can't send the name
  // twice.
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
        <FormField label="姓名" takesFocus value={username} onChangeText={setTyped} />
      </View>
    </SettingsPage>
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: SIDE_MARGIN },
});
