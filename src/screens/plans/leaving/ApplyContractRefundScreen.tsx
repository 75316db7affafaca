/*
 * Lets a rider apply for the money back for the running contract. useRefunded settles what the
 * refund is about, SubjectGate holds the form back until that and the riding state are known, and
 * RefundApplication offers the terms and the button and shows how the request fares. Whether a
 * refund is due is judged twice: once to open the form, and again on freshly fetched rental logs
 * before a request is made up.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ResultPage } from '@/components/ResultPage';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useUserContractRefundable } from '@/hooks/plan/useUserContractRefundable';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useRentalLogs } from '@/hooks/queries/rentalLogs';
import { isKnownPlan } from '@/models/plan/planState';
import { isRefundable } from '@/models/plan/refundability';
import { RentalLogsFactory } from '@/models/rentalLog';
import type { NoParams, ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useSuccessfulCheckoutActionFactory } from '@/screens/checkout/kinds/useSuccessfulCheckoutActionFactory';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { RefundStatus } from './RefundStatus';
import { type Refunded, refundRequestOf } from './refundRequest';
import { useCancelChangePlanQualification } from './useCancelChangePlanQualification';
import { useRefundApplication } from './useRefundApplication';

/**
 * Declaration merging adds this route to the shared ScreenParams interface, which is what lets
 * ScreenProps accept its name.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    APPLY_CONTRACT_REFUND_SCREEN: NoParams;
  }
}

const RIDING = '租借中無法申請退訂，請先還車。';
const NOT_REFUNDABLE = '目前的方案不符合退訂資格。';
/**
 * Each text is also its own React key below, so no two may be equal.
 */
const TERMS = [
  '在此向您說明，依照方案條款，成功訂閱的 7 天內如無任何騎乘紀錄，將可獲得一次性特許全額退款，但須支付 5% 手續費。',
  '您送出申請後，我們將會立即審核是符合退訂資格，退款會將需要等待3～10 個工作天，遇到假日則會順延。',
  '如有任何退訂相關問題，請聯絡客服，將由專人為你處理。',
];

function RefundApplication({ refunded, screenName }: { refunded: Refunded; screenName: string }) {
  const { navigate } = useAppNavigation();
  const { onHandle: goBack } = useCancelChangePlanQualification({ onNavigate: (screen) => navigate(screen) });
  const { onConfirm: finish } = useSuccessfulCheckoutActionFactory(screenName);
  // The callback makes up the request to send, or gives null when the fresh logs no longer allow a
  // refund. A failed fetch rejects, so no request is built on old logs.
  const { state, refusal, isSending, apply, lookAgain, close } = useRefundApplication(async () => {
    // A ride may have begun since, on another phone or without a word from the machines.
    const rides = RentalLogsFactory.createRentalLogs(await useRentalLogs.fetchAfreshQuietly());
    // The contract judged is the one held in refunded, not what the store has by now. With
    // isRiding fixed at false, a ride counts here only through the fetched logs.
    return isRefundable(refunded.running, rides, { isRiding: false }) ? refundRequestOf(refunded) : null;
  });

  return (
    <>
      <ResultPage onGoBack={goBack} buttons={[{ id: BUTTON_ID.MAIN.CONFIRM, title: '送出', onPress: apply }]}>
        <View style={styles.panel}>
          <Text role="heading" style={styles.title}>
            送出退訂申請
          </Text>
          {TERMS.map((text) => (
            <Text key={text} style={styles.text}>
              {text}
            </Text>
          ))}
        </View>
      </ResultPage>
      {state && (
        <RefundStatus
          state={state}
          refusal={refusal}
          isSending={isSending}
          onClose={close}
          onFinish={finish}
          onLookAgain={lookAgain}
        />
      )}
    </>
  );
}

/** Undefined until it is known. Null: there is nothing to refund. */
function useRefunded(): { refunded: Refunded | null | undefined; onRetry: false | undefined | (() => void) } {
  const planState = usePlanState();
  const { isRefundable, onRetry } = useUserContractRefundable();
  const accountId = useUserStore(({ user }) => user.id);
  const {
    runningUserContract: running,
    nextRunUserContract: next,
    activatedUserRidePlan: activated,
  } = useRidePlanStoreWithEffectContract();
  const isKnown = isKnownPlan(planState);
  // Without a running contract this is itself null or undefined, so the ref below stays unfilled.
  const refunded = running && { accountId, running, activated, nextId: next?.id };
  // As it was found: once the contract has ended, the rider has none, and has yet to read what became of the money.
  const found = useRef<Refunded | null>(null);
  // The first find is kept: later renders, in which the store may have dropped or changed the
  // contract, do not overwrite it.
  if (isKnown && isRefundable) found.current ??= refunded;
  // A refusal counts only while the running contract is active. Once it has ended, a refundability
  // of false must not push aside the find, or the status would vanish before the rider has read
  // it.
  const isRefused = isRefundable === false && running?.isActive;
  // Null once it is certain that nothing was found, undefined while that is open. With a running
  // contract the refundability must have been answered too; without one there is nothing to wait
  // for.
  const known = isKnown && (isRefundable !== undefined || !running) ? null : undefined;
  // The order decides: a refusal beats the find, and the find beats the state of loading, so a
  // reload that makes the plan unknown for a while does not take the form away.
  return {
    refunded: isRefused ? null : (found.current ?? known),
    onRetry: planState.kind === 'FAILED' ? planState.reload : onRetry,
  };
}

/** The money back for a plan that was bought within the last days and not ridden on. */
export function ApplyContractRefundScreen({ route }: ScreenProps<'APPLY_CONTRACT_REFUND_SCREEN'>) {
  const { refunded, onRetry } = useRefunded();
  const riding = useRentingMachine();
  // Only picks the wording of the absence. Whether the form opens hangs on riding.kind in the next
  // step, so a rental flagged in the user store alone does not close it.
  const isRiding = useUserStore(({ user }) => user.isLatestRentalRenting) || riding.kind === 'RIDING';
  // Only NONE lets the refund through. RIDING makes it null, which stands for nothing to refund,
  // while UNKNOWN and FAILED leave it undefined, so that the form does not open on a guess.
  const subject = { NONE: refunded, RIDING: null, UNKNOWN: undefined, FAILED: undefined }[riding.kind];
  return (
    <SubjectGate
      subject={subject}
      onRetry={riding.kind === 'FAILED' ? riding.reload : onRetry}
      absence={isRiding ? RIDING : NOT_REFUNDABLE}
    >
      {(known) => <RefundApplication refunded={known} screenName={route.name} />}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({
  panel: {
    gap: 12,
    marginTop: -15,
    padding: 20,
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    backgroundColor: Colors.WHITE,
  },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
});
