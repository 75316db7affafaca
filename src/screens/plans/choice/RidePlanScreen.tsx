/*
 * Lets the rider choose a plan of one kind and takes them to the next step. The screen checks the
 * kind in its parameters, then `PlanChoice` gathers the plans on offer, the rider's own plan and
 * contracts, the payment method and whether they are riding. Once the plans and contracts are
 * known it chooses a plan by itself, which the rider can change. Confirming passes the facts to
 * `outcomeOfChoice`, and its answer becomes a dialog, a hint or a move to another screen. Whatever
 * failed to load can be tried again from a card on the page.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { HINT_TWO_OPTIONS_MODAL, WARNING_CONFIRM_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SubjectGate } from '@/components/SubjectGate';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS } from '@/constants/app';
import { HintType } from '@/constants/hints';
import { ScreenNames } from '@/constants/screenNames';
import { WarningType } from '@/constants/warnings';
import { useNextRunOrAutoRenewUserContract } from '@/hooks/plan/useNextRunOrAutoRenewUserContract';
import { useOfferedPlans } from '@/hooks/plan/useOfferedPlans';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import { useVerifyCheckoutPaymentMethod } from '@/hooks/useVerifyCheckoutPaymentMethod';
import { defaultRidePlanId, hintValues, outcomeOfChoice, type PurchaseHintKind } from '@/models/plan/planChoice';
import { isKnownPlan } from '@/models/plan/planState';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { PauseNotice } from '../PauseNotice';
import { PlanTypePage } from './PlanTypePage';
import { PurchaseHintTwoOptionModal } from './PurchaseHint';
import { HourlyRidePlanUsageTips, TipsForRidePlanUser } from './planTips';
import { RidePlanOptions } from './RidePlanOptions';
import { isPlanTypeOnSale, type PlanTypeOnSale, RIDE_PLAN_TYPES } from './ridePlanTypes';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    PLAN_SCREEN: {
      ridePlanType: PlanTypeOnSale;
      /** Chosen at first by a rider without a plan. */
      defaultSelectedRidePlanId?: number | null;
    };
  }
}

/**
 * The wanted id is `unknown` because it comes straight from the route's parameters; it goes to
 * `defaultRidePlanId` without being checked here.
 */
type Props = { ridePlanType: PlanTypeOnSale; wantedRidePlanId: unknown };

function PlanChoice({ ridePlanType, wantedRidePlanId }: Props) {
  const { push, goBack } = useAppNavigation();
  const { addModal, ...dialogs } = useDialogHost();
  const { data: plans, isLoading: arePlansLoading, onRetry: reloadPlans } = useOfferedPlans(ridePlanType);
  const planState = usePlanState();
  const own = useRidePlanStoreWithEffectContract();
  const contracts = useUserContracts();
  const next = useNextRunOrAutoRenewUserContract();
  const { isPausingUserContract: isPausing, pausingUserContract: pause } = usePausingUserContract();
  const { isLoading: isMethodLoading, userPaymentMethod } = useVerifyCheckoutPaymentMethod();
  const riding = useRentingMachine();
  // Undefined until the rider or the page has chosen.
  const [selectedId, setSelectedId] = useState<number | null>();
  // While this is set, the hint is shown in place of the page. Closing the hint sets it back to
  // `null`.
  const [hint, setHint] = useState<PurchaseHintKind | null>(null);

  const isPlanKnown = isKnownPlan(planState);
  // An error matters only as long as there are no contracts to work with. If some are known, a
  // later error doesn't bring up the retry card.
  const areContractsUnread = !contracts.isKnown && contracts.isError;
  const isReady = isPlanKnown && contracts.isKnown && !arePlansLoading;
  // The wait ends on a failure of the plan state or the contracts too; otherwise the loading state
  // would go on while the rider needs the retry card.
  useLoadingWhile(!isReady && planState.kind !== 'FAILED' && !areContractsUnread);

  // biome-ignore lint/correctness/useExhaustiveDependencies: chosen once, as soon as all is known
  useEffect(() => {
    // An empty list has no default to offer. The effect runs again when the first plan arrives, as
    // its dependency is whether there are plans, not how many.
    if (!isReady || plans.length === 0) return;
    const usual = defaultRidePlanId({ own, plans, nextRidePlanId: next?.ridePlan?.id, wantedRidePlanId });
    // Fills in the default only while nothing is chosen, so a card pressed before everything was
    // known keeps its place. `null` counts as chosen and isn't overwritten.
    setSelectedId((chosen) => (chosen === undefined ? usual : chosen));
  }, [isReady, plans.length > 0]);

  // Looked up afresh on each render. If the chosen plan leaves the list, this is `undefined`, and
  // the button goes back to 請選擇 and is disabled.
  const selected = plans.find(({ id }) => id === selectedId);
  // A contract is running but no activated plan belongs to it, so what the rider has can't be told
  // and no choice is offered. The return has to stay below the hooks, which must run in the same
  // order on every render.
  const isUnclear = isPlanKnown && own.status === 'ONLY_RUNNING_CONTRACT' && !own.activatedUserRidePlan;
  if (isUnclear) return <SubjectGate subject={null}>{() => null}</SubjectGate>;

  // The pair of ids that the purchase and change screens both take. The contract is the one on
  // offer for the plan, such as 21 for plan 2 in the tests.
  const chosen = selected && { ridePlanId: selected.id, contractId: selected.contractToBuy.id };
  const goToChange = () => chosen && push(ScreenNames.UPGRADE_PURCHASE_CONTRACT_SCREEN, chosen);

  // The rules live in `outcomeOfChoice`; this only carries out its answer. The button is disabled
  // without a choice, and the check at the top also narrows the types for what follows.
  const confirm = () => {
    if (!selected || !chosen) return;
    const isLinePay = userPaymentMethod === PAYMENT_METHODS.LINE_PAY;
    const outcome = outcomeOfChoice({ own, selected, isRiding: riding.kind === 'RIDING', isLinePay });
    switch (outcome.kind) {
      case 'RIDING':
        return addModal({ category: WARNING_CONFIRM_MODAL, type: WarningType.IS_RENTING_WHEN_PURCHASE_CONTRACT });
      case 'LINE_PAY':
        return addModal({
          category: HINT_TWO_OPTIONS_MODAL,
          type: HintType.BLOCK_PURCHASE_NEXT_CONTRACT_WHEN_USING_LINE_PAY,
        });
      case 'HINT':
        // The way on from here lies in the hint: its main button may call `goToChange`, which
        // still has the same choice.
        return setHint(outcome.hint);
      case 'PURCHASE':
        return push(ScreenNames.PURCHASE_CONTRACT_SCREEN, chosen);
      case 'CHANGE':
        return goToChange();
      // Ends without a dialog or a move.
      case 'UNCLEAR':
    }
  };

  // Replaces the page, but `selectedId` belongs to this component and not to the page, so the
  // rider finds the same plan chosen after closing the hint.
  if (hint) {
    return (
      <PurchaseHintTwoOptionModal
        type={hint}
        opt={hintValues(hint, own, selected)}
        navigateToUpgrade={goToChange}
        navigateToTermination={() => push(ScreenNames.MANAGE_PLAN_QUALIFICATION_SCREEN)}
        onClose={() => setHint(null)}
      />
    );
  }

  // Nobody is sold a plan before it is known which one they have, and whether they ride.
  const isKnown = isReady && !isMethodLoading && (riding.kind === 'RIDING' || riding.kind === 'NONE');
  // Holds the reloads of what has failed and drops the rest, so its length also tells whether the
  // failure card is shown. One failure is enough to stop the button's loading animation, as
  // waiting alone won't help then.
  const retries = [
    reloadPlans,
    planState.kind === 'FAILED' ? planState.reload : undefined,
    areContractsUnread ? contracts.refetch : undefined,
    riding.kind === 'FAILED' ? riding.reload : undefined,
  ].filter((retry) => retry !== undefined);

  // The button has three states. Without a choice it is disabled and asks for one; with a choice
  // but facts still loading it is disabled and animated; with everything known it can be pressed.
  // While a contract is paused its title also says that choosing ends the pause.
  return (
    <>
      <PlanTypePage
        ridePlanType={ridePlanType}
        onGoBack={goBack}
        footer={
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.CONFIRM}
            payload={{ contractId: chosen?.contractId }}
            title={
              selected
                ? `${isPausing ? '終止暫停，立即' : ''}選擇 ${RIDE_PLAN_TYPES[ridePlanType].lengthOf(selected)}`
                : '請選擇'
            }
            width="90%"
            disabled={!selected || !isKnown}
            isPlayLoadingAnimation={Boolean(selected) && !isKnown && retries.length === 0}
            onPress={confirm}
          />
        }
      >
        <PauseNotice style={styles.block} />
        {ridePlanType === 'HOURLY' && <HourlyRidePlanUsageTips />}
        {ridePlanType === 'MONTHLY' && planState.kind === 'MONTHLY' && <TipsForRidePlanUser />}
        {retries.length > 0 && (
          <View style={styles.block}>
            <LoadFailed
              fit="card"
              what="方案資訊"
              onRetry={() => {
                // Starts them one after another without waiting, so a slow reload doesn't hold up
                // the others.
                for (const retry of retries) void retry();
              }}
            />
          </View>
        )}
        <RidePlanOptions
          plans={plans}
          ridePlanType={ridePlanType}
          own={{
            activatedId: own.activatedUserRidePlan?.ridePlan.id,
            nextId: next?.ridePlan?.id,
            pausedContractId: pause.contractId,
          }}
          selectedId={selectedId}
          onSelect={setSelectedId}
        />
      </PlanTypePage>
      <ModalsRenderer {...dialogs} />
    </>
  );
}

/** The plans of one kind: the rider chooses one, and hears how to get it. */
export function RidePlanScreen({ route: { params } }: ScreenProps<'PLAN_SCREEN'>) {
  // The parameters may be missing at run time despite their type, as the optional access allows
  // for. A kind that isn't on sale becomes `null`, so `PlanChoice` gets a checked one.
  const ridePlanType = params?.ridePlanType;
  return (
    <SubjectGate subject={isPlanTypeOnSale(ridePlanType) ? ridePlanType : null}>
      {(known) => <PlanChoice ridePlanType={known} wantedRidePlanId={params?.defaultSelectedRidePlanId} />}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({ block: { width: '90%', alignSelf: 'center' } });
