/*
 * Shows the rules for giving a machine back and offers two ways on. The return button cancels the
 * reminders about a forgotten return, then replaces this page with the bill, or with the dashboard
 * when nothing is rented. The other button sends the unlock command and pushes the dashboard.
 * ReminderPage lays it all out; useMachineCommand sends the request.
 */
import { useWindowDimensions } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useNotification } from '@/screens/rental/reminders/useNotification';
import picture from '@/styles/images/NoviceTutorial/return_scooter_reminder.png';
import { ReminderPage } from './ReminderPage';
import { useMachineCommand } from './useMachineCommand';

const RULES = [
  '請停放於 ravo 站點的還車範圍內。',
  '請將車輛停妥於車樁或停車格中。',
  '請確實拍攝還車照片。',
  '請完成還車及付款流程。',
];

export function NoviceTutorialReturnScooterReminderScreen() {
  const { push, replace } = useAppNavigation();
  const buttonWidth = useWindowDimensions().width * 0.9;
  // Decides only where the return button leads; the page itself looks the same with and without a
  // machine.
  const isRiding = useRentingMachine().kind !== 'NONE';
  const unlock = useMachineCommand('UNLOCK');
  const reminders = useNotification('FORGET_RETURN');

  return (
    <ReminderPage title="還車提醒" picture={picture} pictureSize={{ width: 182, height: 178 }} rules={RULES}>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.RETURN}
        title="確認還車"
        width={buttonWidth}
        onPress={() => {
          // Runs even when nothing is rented, so a leftover reminder goes too.
          reminders.cancel();
          replace(isRiding ? ScreenNames.GETTING_BILL_SCREEN : ScreenNames.DASHBOARD_SCREEN);
        }}
      />
      <TrackedButton
        render={SecondButton}
        id={BUTTON_ID.MAIN.TURN_ON}
        title="繼續騎乘"
        width={buttonWidth}
        onPress={() => {
          // Not awaited: the dashboard opens at once, whatever becomes of the request.
          unlock();
          push(ScreenNames.DASHBOARD_SCREEN);
        }}
      />
    </ReminderPage>
  );
}
