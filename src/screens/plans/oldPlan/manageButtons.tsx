/*
 * Shows the controls for ending a contract or its renewal, or an inert text where that is no
 * longer possible. Each exported button decides from the managed plan which of the two to show.
 * Nothing is ended here: a press opens the survey screen with a request that says what the rider
 * wants to leave.
 */
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import type { LeavingRequest } from '@/models/plan/leaving';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { isTerminable, type ManagedPlan } from './managedPlan';

export const NotEligible = ({ text }: { text: string }) => <Text style={[styles.text, styles.inert]}>{text}</Text>;

/**
 * `action` only goes into the tracking id, while `request` travels to the survey, so the two can
 * differ.
 */
type SurveyProps = { text: string; action: keyof LeavingRequest; request: LeavingRequest };

/** All that a rider can end here begins with the survey. */
function SurveyButton({ text, action, request }: SurveyProps) {
  const { push } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(`${S.TERMINATION_CONTRACT_SURVEY_SCREEN}_${action}`)}
      hitSlop={12}
      onPress={() => push(S.TERMINATION_CONTRACT_SURVEY_SCREEN, request)}
    >
      <Text style={styles.text}>{text}</Text>
    </TrackedButton>
  );
}

type TerminateProps = {
  plan: ManagedPlan;
  terminateText?: string;
  terminatedText?: string;
  isRefundUserContract?: boolean;
};

export function TerminateContractButton({
  plan,
  terminateText = '立即解約',
  terminatedText = '已解約',
  isRefundUserContract = false,
}: TerminateProps) {
  // An ended contract can still pass this test when a different active plan follows it.
  if (!isTerminable(plan)) return <NotEligible text={terminatedText} />;
  // The request holds just one of the two keys, so a refund is never sent together with a plain
  // termination.
  const request = isRefundUserContract ? { refundUserContract: true } : { terminationUserContract: true };
  // One id for both: records of presses have always told them apart by their screen.
  return <SurveyButton text={terminateText} action="terminationUserContract" request={request} />;
}

type RenewalProps = { plan: ManagedPlan; cancelText?: string; canceledText?: string };

export function CancelAutoRenewContractButton({
  plan,
  cancelText = '終止續約',
  canceledText = '已終止',
}: RenewalProps) {
  // Once the renewal is cancelled there is nothing to press, which keeps the request from being
  // made twice from here.
  if (plan.running.isAutoRenewCanceled) return <NotEligible text={canceledText} />;
  const request = { cancelUserContractAutoRenew: true };
  return <SurveyButton text={cancelText} action="cancelUserContractAutoRenew" request={request} />;
}

/**
 * `inert` comes after `text` in the style array, so its grey and lighter weight win.
 */
const styles = StyleSheet.create({
  text: { ...Typography.text, color: Colors.TEXT_PRIMARY, fontWeight: '500' },
  inert: { color: Colors.TEXT_GRAY_1, fontWeight: '400' },
});
