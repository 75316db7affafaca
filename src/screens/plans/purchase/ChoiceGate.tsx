import { type ReactNode, useEffect, useRef, useState } from 'react';
import { HINT_TWO_OPTIONS_MODAL, WARNING_CONFIRM_MODAL } from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { SubjectGate, useWayOut } from '@/components/SubjectGate';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { PLANS } from '@/hooks/mutations/boughtPlans';
import { paymentTries } from '@/hooks/mutations/paymentTries';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { findRentingMachine } from '@/hooks/queries/machines';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useEffectContract } from '@/hooks/queries/userQueryHooks';
import { useVerifyCheckoutPaymentMethod } from '@/hooks/useVerifyCheckoutPaymentMethod';
import { type ChoiceOutcome, hintValues, outcomeOfChoice } from '@/models/plan/planChoice';
import { isKnownPlan } from '@/models/plan/planState';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMachinesStore } from '@/stores/machinesStore';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { useUserStore } from '@/stores/userStore';
import { PurchaseHintTwoOptionModal } from '../choice/PurchaseHint';
import type { CataloguePlan } from './useCataloguePlan';

const NOT_SOLD = '目前無法購買此方案。';
const DIALOGS: { [Kind in ChoiceOutcome['kind']]?: DialogEntry } = {
  RIDING: { category: WARNING_CONFIRM_MODAL, type: 'IS_RENTING_WHEN_PURCHASE_CONTRACT' },
  LINE_PAY: { category: HINT_TWO_OPTIONS_MODAL, type: 'BLOCK_PURCHASE_NEXT_CONTRACT_WHEN_USING_LINE_PAY' },
};

const selectedOf = ({ ridePlan, contract }: CataloguePlan) => ({ ...ridePlan, contractToBuy: contract });

/** What the rider has by now, read afresh, and does. */
async function readOwn() {
  await useEffectContract.fetch(true);
  const { user } = useUserStore.getState();
  const machine = findRentingMachine(useMachinesStore.getState(), user.auth.accountId);
  return { own: useRidePlanStore.getState(), isRiding: machine !== null || user.isLatestRentalRenting };
}

/** Why the plan isn't simply sold, and what to do about it: as on the page where plans are chosen. */
function NotSold({ sold, outcome }: { sold: CataloguePlan; outcome: ChoiceOutcome }) {
  const { replace, push } = useAppNavigation();
  const leave = useWayOut();
  const own = useRidePlanStore();
  const [dialog, setDialog] = useState<DialogEntry | null>(DIALOGS[outcome.kind] ?? null);
  const { addModal: _, ...host } = useDialogHost({ modal: dialog, onClose: () => setDialog(null) });
  const chosen = { ridePlanId: sold.ridePlan.id, contractId: sold.contract.id };

  const isChange = outcome.kind === 'CHANGE';
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (!isChange) return;
    replace(S.UPGRADE_PURCHASE_CONTRACT_SCREEN, chosen, { ignoreAddCurrentPageToRouteHistory: true });
  }, [isChange]);

  if (outcome.kind === 'HINT') {
    return (
      <PurchaseHintTwoOptionModal
        type={outcome.hint}
        opt={hintValues(outcome.hint, own, selectedOf(sold))}
        navigateToUpgrade={() => push(S.UPGRADE_PURCHASE_CONTRACT_SCREEN, chosen)}
        navigateToTermination={() => push(S.MANAGE_PLAN_QUALIFICATION_SCREEN)}
        onClose={leave}
      />
    );
  }
  return (
    <>
      <SubjectGate subject={isChange ? undefined : null} absence={NOT_SOLD}>
        {() => null}
      </SubjectGate>
      <ModalsRenderer {...host} />
    </>
  );
}

/** Whether a purchase was sent whose end the rider hasn't seen: the checkout tells him. Undefined until that is known. */
function useIsPurchaseOpen() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const [isOpen, setIsOpen] = useState<boolean>();
  useEffect(() => {
    // Before the rider is recognised it would seem to be somebody else's.
    if (accountId === null) return;
    paymentTries.find(accountId).then(
      (tries) => setIsOpen(tries.some(({ group }) => group === PLANS)),
      () => setIsOpen(false),
    );
  }, [accountId]);
  return isOpen;
}

type Props = {
  sold: CataloguePlan;
  /** The checkout. Its press asks `isStillSold` first: where that says no, the rider has been told. */
  children: (isStillSold: () => Promise<boolean>) => ReactNode;
};

/** Links lead to the checkout past the page where plans are chosen: it sells what that page would sell, and no more. */
export function ChoiceGate({ sold, children }: Props) {
  const planState = usePlanState();
  const own = useRidePlanStoreWithEffectContract();
  const riding = useRentingMachine();
  const { isLoading: isMethodLoading, userPaymentMethod } = useVerifyCheckoutPaymentMethod();
  const isPurchaseOpen = useIsPurchaseOpen();
  const isLinePay = userPaymentMethod === PAYMENT_METHODS.LINE_PAY;
  const selected = selectedOf(sold);

  const isPlanKnown = isKnownPlan(planState);
  const isRidingKnown = riding.kind === 'RIDING' || riding.kind === 'NONE';
  // As it was found: once the plan is bought the rider has one, and is still to see the receipt.
  const found = useRef<ChoiceOutcome>(undefined);
  if (isPurchaseOpen) found.current ??= { kind: 'PURCHASE' };
  else if (isPurchaseOpen === false && isPlanKnown && isRidingKnown && !isMethodLoading) {
    found.current ??= outcomeOfChoice({ own, selected, isRiding: riding.kind === 'RIDING', isLinePay });
  }
  const [refusal, setRefusal] = useState<ChoiceOutcome | null>(null);

  const isStillSold = async () => {
    const outcome = outcomeOfChoice({ ...(await readOwn()), selected, isLinePay });
    if (outcome.kind !== 'PURCHASE') setRefusal(outcome);
    return outcome.kind === 'PURCHASE';
  };

  const failed = [planState, riding].filter((read) => read.kind === 'FAILED');
  const retry = () => {
    for (const read of failed) if ('reload' in read) read.reload();
  };
  return (
    <SubjectGate subject={refusal ?? found.current} onRetry={failed.length > 0 && retry}>
      {(outcome) => (outcome.kind === 'PURCHASE' ? children(isStillSold) : <NotSold sold={sold} outcome={outcome} />)}
    </SubjectGate>
  );
}
