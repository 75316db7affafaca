/*
 * Lets the rider pick an hourly plan and turns the choice into the purchase screen, a warning
 * dialog or a hint that takes the place of the page. RidePlanOptions sets `selectedId`; the footer
 * and `confirm` read the plan found by it. The purchase button waits for a selection and for known
 * plan and riding states, and a card on the page retries what failed. The link below it opens a
 * reminder, whose button goes on to the dashboard.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ConfirmModal } from '@/components/dialogs/ConfirmModal';
import { WARNING_CONFIRM_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { WarningType } from '@/constants/warnings';
import { useNextRunOrAutoRenewUserContract } from '@/hooks/plan/useNextRunOrAutoRenewUserContract';
import { useOfferedPlans } from '@/hooks/plan/useOfferedPlans';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { hintValues, outcomeOfChoice, type PurchaseHintKind } from '@/models/plan/planChoice';
import { isKnownPlan } from '@/models/plan/planState';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import reminderBanner from '@/styles/images/RidePlan/hourly_pass_reminder_banner.png';
import { Typography } from '@/styles/typography';
import { PauseNotice } from '../PauseNotice';
import { PlanTypePage } from './PlanTypePage';
import { PurchaseHintTwoOptionModal } from './PurchaseHint';
import { HourlyRidePlanUsageTips } from './planTips';
import { RidePlanOptions } from './RidePlanOptions';

/**
 * Merges this route into the shared ScreenParams interface, so types built on it know the screen
 * and that it takes no params.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    INTRO_HOURLY_RIDE_PLAN_SCREEN: NoParams;
  }
}

/**
 * One string for each line of the reminder. They serve as React keys too, so they must differ.
 */
const REMINDER = ['購買『悠遊券』將自動套入優惠', '記得要在騎乘前購買'];

/** Day passes, for riders who have just registered. */
export function HourlyRidePlanScreen() {
  const { push } = useAppNavigation();
  const { data: plans, isLoading, onRetry } = useOfferedPlans('HOURLY');
  const { addModal, ...dialogs } = useDialogHost();
  const planState = usePlanState();
  const own = useRidePlanStoreWithEffectContract();
  const riding = useRentingMachine();
  // Set by `confirm` and back to null when the hint closes. The page then returns with the
  // selection still in place, as both states live in this component.
  const [hint, setHint] = useState<PurchaseHintKind | null>(null);
  const next = useNextRunOrAutoRenewUserContract();
  const { pausingUserContract: pause } = usePausingUserContract();
  const [selectedId, setSelectedId] = useState<number | null>(null);
  const [isReminded, setIsReminded] = useState(false);
  useLoadingWhile(isLoading);
  // Only the id is state; the plan is looked up on each render. If a reload no longer offers it,
  // `selected` becomes undefined and the purchase button is disabled again.
  const selected = plans.find(({ id }) => id === selectedId);

  // A link leads here too: nobody is sold a pass before it is known which plan they have, and whether they ride.
  const isPlanKnown = isKnownPlan(planState);
  // RIDING and NONE are both answers; any other kind keeps the button disabled. Otherwise
  // `confirm`, which only compares with RIDING, would take an unknown state for not riding.
  const isKnown = isPlanKnown && (riding.kind === 'RIDING' || riding.kind === 'NONE');
  // Holds just the reloads that are due, so its length also decides whether the failure card
  // shows. If the plans give no `onRetry` and only the riding query failed, one entry is left and
  // a press leaves the other queries alone.
  const retries = [
    onRetry,
    planState.kind === 'FAILED' ? planState.reload : undefined,
    riding.kind === 'FAILED' ? riding.reload : undefined,
  ].filter((retry) => retry !== undefined);

  const confirm = () => {
    // The button is disabled without a selection; this check also narrows the type for the lines
    // below.
    if (!selected) return;
    // Passes are paid either way.
    const outcome = outcomeOfChoice({ own, selected, isRiding: riding.kind === 'RIDING', isLinePay: false });
    if (outcome.kind === 'RIDING') {
      // Only queues the warning: ModalsRenderer at the end of the page draws it from the same
      // dialog host, and the rider stays here.
      addModal({ category: WARNING_CONFIRM_MODAL, type: WarningType.IS_RENTING_WHEN_PURCHASE_CONTRACT });
    } else if (outcome.kind === 'HINT') {
      setHint(outcome.hint);
    } else if (outcome.kind === 'PURCHASE') {
      // Passes ids and not the plan itself: one for the plan, one for the contract to buy under
      // it.
      push(ScreenNames.PURCHASE_CONTRACT_SCREEN, { ridePlanId: selected.id, contractId: selected.contractToBuy.id });
    }
  };

  // The plan state counts as known, yet a contract is said to run with no activated plan to show
  // for it. The choice is held back then, since `own` could not name the rider's current plan.
  const isUnclear = isPlanKnown && own.status === 'ONLY_RUNNING_CONTRACT' && !own.activatedUserRidePlan;
  if (isUnclear) return <SubjectGate subject={null}>{() => null}</SubjectGate>;
  // The early returns stand below the hooks, which React needs to run in the same order on every
  // render.
  if (hint) {
    return (
      <PurchaseHintTwoOptionModal type={hint} opt={hintValues(hint, own, selected)} onClose={() => setHint(null)} />
    );
  }

  // The purchase button depends on the selection and on `isKnown`. The link under it has no such
  // condition, so riding at the single price needs neither a choice nor a known plan.
  const footer = (
    <>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={{ contractId: selected?.contractToBuy.id }}
        title="購買並套用 9 折"
        width="90%"
        disabled={!selected || !isKnown}
        onPress={confirm}
      />
      <TrackedButton id={BUTTON_ID.MAIN.CANCEL} hitSlop={12} onPress={() => setIsReminded(true)}>
        <Text style={styles.link}>使用原價單次租借</Text>
      </TrackedButton>
    </>
  );
  return (
    <>
      <PlanTypePage ridePlanType="HOURLY" footer={footer}>
        <PauseNotice style={styles.block} />
        <HourlyRidePlanUsageTips />
        {retries.length > 0 && (
          <View style={styles.block}>
            <LoadFailed
              fit="card"
              what="方案資訊"
              onRetry={() => {
                // Starts every due reload in turn without waiting for the one before it.
                for (const retry of retries) retry();
              }}
            />
          </View>
        )}
        <RidePlanOptions
          plans={plans}
          ridePlanType="HOURLY"
          own={{
            activatedId: own.activatedUserRidePlan?.ridePlan.id,
            nextId: next?.ridePlan?.id,
            pausedContractId: pause.contractId,
          }}
          selectedId={selectedId}
          onSelect={setSelectedId}
        />
      </PlanTypePage>
      <ConfirmModal
        type="PURCHASE_HOURLY_CONTRACT_HINT"
        visible={isReminded}
        bannerConfig={{ bannerImage: reminderBanner }}
        noticeContent={
          <View style={styles.reminder}>
            {REMINDER.map((line) => (
              <Text key={line} style={styles.line}>
                {line}
              </Text>
            ))}
          </View>
        }
        buttonContent="我了解"
        onPress={() => push(ScreenNames.DASHBOARD_SCREEN)}
      />
      <ModalsRenderer {...dialogs} />
    </>
  );
}

/**
 * `block` gives the pause notice and the failure card the same share of the width as the purchase
 * button.
 */
const styles = StyleSheet.create({
  link: { ...Typography.text, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
  block: { width: '90%', alignSelf: 'center' },
  reminder: { marginBottom: 30 },
  line: { ...Typography.text, color: Colors.PRIMARY_2, textAlign: 'center' },
});
