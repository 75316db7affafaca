/*
 * Draws a settings row whose switch shows and changes the auto-return setting; the hook holds the
 * state and locks the switch while it is busy.
 */
import { DefaultSwitch } from '@/components/DefaultSwitch';
import { SettingsRow } from '@/components/SettingsRow';
import { useAutoReturnSetting } from './useAutoReturnSetting';

export function AutoReturnRow({ label }: { label: string }) {
  const { isOn, isBusy, change } = useAutoReturnSetting();
  return (
    <SettingsRow
      label={label}
      control={<DefaultSwitch accessibilityLabel={label} value={isOn} disabled={isBusy} onValueChange={change} />}
    />
  );
}
