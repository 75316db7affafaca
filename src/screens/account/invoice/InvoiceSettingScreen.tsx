/*
 * Lets the rider choose a kind of invoice, fill in its fields and save the choice to the account.
 * The selected kind and the unfolded row are separate states, while the texts live in the form
 * hook, which follows the selected kind and reports changes back. Saving sends what the hook puts
 * together, and the page is left only after success.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CircleColoredCheckbox } from '@/components/CircleColoredCheckbox';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SettingsPage } from '@/components/SettingsPage';
import { SettingsRow } from '@/components/SettingsRow';
import { SettingsSection } from '@/components/SettingsSection';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { invoiceKeysEnum, invoiceTypeNameMap } from '@/constants/invoice';
import { ScreenNames } from '@/constants/screenNames';
import { useUpdateUserProfile } from '@/hooks/mutations/mutationHooks';
import type { User } from '@/models/user';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMember } from '@/screens/account/useMember';
import { Colors } from '@/styles/colors';
import { InvoiceInfoForm } from './InvoiceInfoForm';
import { useInvoiceInfoForm } from './useInvoiceInfoForm';

const { USER_CARRIER } = invoiceKeysEnum;

export function InvoiceSettingScreen() {
  const user = useMember();
  // The fields begin with the account's own, so they begin anew when its record arrives.
  return <InvoiceSettings key={user.id} user={user} />;
}

function InvoiceSettings({ user }: { user: User }) {
  const { goBack, replace, hasPerviousRoute } = useAppNavigation();
  // An empty setting counts as none too, and falls back to the member's carrier.
  const [selected, setSelected] = useState<string>(user.invoiceSetting || USER_CARRIER);
  // The row of the stored kind starts unfolded, except for the member's carrier, which has no
  // fields to show.
  const [open, setOpen] = useState<string | null>(selected === USER_CARRIER ? null : selected);
  const [hasChanged, setHasChanged] = useState(false);
  const { mutate, isLoading } = useUpdateUserProfile();
  const { getUpdateInvoiceInfo, ...form } = useInvoiceInfoForm({
    invoiceSetting: selected,
    userProfile: user,
    setInvoiceSettingHasChanged: setHasChanged,
  });
  useLoadingWhile(isLoading);

  // Pressing the unfolded row only folds it and leaves the selection as it is. Pressing it once
  // more selects the same kind again and unfolds it.
  const press = (type: string) => {
    if (type === open) return setOpen(null);
    setSelected(type);
    setOpen(type === USER_CARRIER ? null : type);
  };
  // Without a route to go back to, the payment settings take this page's place.
  const leave = () => (hasPerviousRoute ? goBack() : replace(ScreenNames.PAY_SETTING_SCREEN));
  const save = () => mutate(getUpdateInvoiceInfo(), { onSuccess: leave, onError: tellRider });
  // Both texts are checked, also for a kind with one field or none, where the spare text is valid.
  // A company with a 7-digit number can't be saved, one without a name can.
  const canSave = hasChanged && form.formFieldInputsText.every(({ isValid }) => isValid);

  return (
    <SettingsPage
      footer={
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.SAVE}
          title="儲存"
          width="100%"
          disabled={!canSave || isLoading}
          onPress={save}
        />
      }
    >
      <SettingsSection>
        {Object.entries(invoiceTypeNameMap).map(([type, name = '']) => (
          <View key={type} style={styles.row}>
            <SettingsRow
              role="radio"
              aria-checked={type === selected}
              label={name}
              mark={<CircleColoredCheckbox checked={type === selected} />}
              arrow={type === open ? 'up' : 'down'}
              id={BUTTON_ID.MAIN.SELECT(type)}
              onPress={() => press(type)}
            />
            {type === open && <InvoiceInfoForm {...form} />}
          </View>
        ))}
      </SettingsSection>
    </SettingsPage>
  );
}

const styles = StyleSheet.create({ row: { backgroundColor: Colors.WHITE } });
