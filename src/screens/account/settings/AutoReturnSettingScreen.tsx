/*
 * Gives the auto-return switch a page of its own, with a text below the section's heading level
 * that explains when a machine is returned.
 */
import { SettingsPage } from '@/components/SettingsPage';
import { SettingsSection } from '@/components/SettingsSection';
import { AutoReturnRow } from './AutoReturnRow';

const TIP = '當您開啟此功能，若車機在站點上並且在非臨停狀態，則會自動幫您還車。此功能為 Beta 測試版。';

export function AutoReturnSettingScreen() {
  return (
    <SettingsPage>
      <SettingsSection tip={TIP}>
        <AutoReturnRow label="超時自動還車設定" />
      </SettingsSection>
    </SettingsPage>
  );
}
