/*
 * Shows the rules for a temporary stop, with two buttons that both push the dashboard. The
 * confirming one sends the lock command first; the other sends nothing, so the machine is locked
 * only once the rider agrees to park.
 */
import { useWindowDimensions } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import picture from '@/styles/images/NoviceTutorial/temp_park_reminder.png';
import { ReminderPage } from './ReminderPage';
import { useMachineCommand } from './useMachineCommand';

/**
 * Each string is one bullet; a '\n' breaks the line within it and starts no new one.
 */
const RULES = [
  '臨停會將車輛上鎖，避免車輛沒電或遺失；\n臨停期間仍會計時，並以騎乘費率計費。',
  '請勿騎入建築物內。',
  '請勿臨停於人行道、紅線等禁止停車的地方。',
  '臨停最長 3 小時，以保留還車所需的電量；\n超過時間將自動還車，並收取營業損失費 500 元、處理費 50 元及本趟騎乘費用。',
];

export function NoviceTutorialTempParkReminderScreen() {
  const { push } = useAppNavigation();
  const buttonWidth = useWindowDimensions().width * 0.9;
  const lock = useMachineCommand('LOCK');
  const goBackToRide = () => push(ScreenNames.DASHBOARD_SCREEN);

  return (
    <ReminderPage title="臨停提醒" picture={picture} pictureSize={{ width: 173, height: 169 }} rules={RULES}>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        title="我知道了"
        width={buttonWidth}
        onPress={() => {
          // Returns without waiting. With no machine or no account id it sends nothing, and the
          // dashboard still opens.
          lock();
          goBackToRide();
        }}
      />
      <TrackedButton
        render={SecondButton}
        id={BUTTON_ID.MAIN.GO_BACK}
        title="繼續騎乘"
        width={buttonWidth}
        onPress={goBackToRide}
      />
    </ReminderPage>
  );
}
