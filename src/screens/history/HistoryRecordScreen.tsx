/*
 * Sets the title and FAQ link of the ride history's header and leaves the list to
 * RentalLogsScreen.
 */
import { FaqLinkIcon } from '@/components/FaqLinkIcon';
import { useSettingsHeader } from '@/components/SettingsPage';
import { RentalLogsScreen } from './rides/RentalLogsScreen';

export function HistoryRecordScreen() {
  useSettingsHeader({ title: '騎乘紀錄', headerRightItem: <FaqLinkIcon type="MEMBER" /> });
  return <RentalLogsScreen />;
}
