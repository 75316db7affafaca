/*
 * Sells one top-up option for the plan that is running now. The screen looks up the option by the
 * route's id in the plan state and keeps the last one found, so that a reload during payment
 * doesn't take the checkout away. `TopUpCheckout` turns it into a bill, has `usePlanAmounts` work
 * out the cost, and sends the purchase. Before that, `readBill` can compare the option with a
 * renewed catalogue.
 */
import { useMemo, useRef } from 'react';
import { SubjectGate } from '@/components/SubjectGate';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useEffectContract } from '@/hooks/queries/userQueryHooks';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { PurchaseContractTopUpMinutesCheckoutEstimateBill, type TopUpBill } from '@/models/checkout/estimateBill';
import { getLinePayResultRedirectUrl } from '@/models/checkout/paymentInfo';
import { PurchaseContractTopUpMinutesCheckoutFields } from '@/models/checkout/planFields';
import { subjectOf } from '@/models/checkout/subject';
import { Contract } from '@/models/contract';
import type { KnownPlanState } from '@/models/plan/planState';
import type { TopUpOption } from '@/models/records/contract';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { usePurchaseContractTopUpMinutesCheckoutAction } from '@/screens/checkout/kinds/planActions';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import { useCheckoutMethod } from '@/screens/checkout/kit/useCheckoutMethod';
import { useTappayPrimeStore } from '@/screens/checkout/payment/useTappayPrimeStore';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { useGetEstimatePurchaseContractTopUpMinutesBill } from './estimates';
import { renewedCatalogue } from './useCataloguePlan';
import { usePlanAmounts } from './usePlanAmounts';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `userCoupon`: the coupon list brings it back; without an id the rider wants none. */
    PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN: { topUpMinutesId: number; userCoupon?: UserCouponInput };
  }
}

/**
 * Picks the members of the plan state that carry a `userContract`. Code that takes this type can
 * read the contract without asking for the kind again.
 */
type RunningPlan = Extract<KnownPlanState, { userContract: unknown }>;
type Props = {
  plan: RunningPlan;
  userContractId: number;
  option: TopUpOption;
  route: CheckoutRoute;
  chosen: UserCouponInput;
};

/**
 * `plan`, `userContractId` and `option` are spread in from one lookup, so they belong to the same
 * plan state.
 */
function TopUpCheckout({ plan, userContractId, option, route, chosen }: Props) {
  const { goBack } = useAppNavigation();
  const { method } = useCheckoutMethod('any');
  const prime = useTappayPrimeStore({ enabled: method === PAYMENT_METHODS.LINE_PAY });
  // Memoised so that the bill stays the same object between renders until the contract or the
  // option changes; a new object each time would look like a new bill to hooks that depend on it.
  const bill: TopUpBill = useMemo(() => ({ userContractId, topUpMinutes: option }), [userContractId, option]);
  const { userCoupon, isReady, billCost, checkPrice, currentBill, coupons } = usePlanAmounts({
    bill,
    chosen,
    route,
    EstimateBill: PurchaseContractTopUpMinutesCheckoutEstimateBill,
    useEstimator: useGetEstimatePurchaseContractTopUpMinutesBill,
    // Reads the same option again from the catalogue, going first by contract id and then by
    // option id. The route's id alone would not do, since options are listed under their contract.
    readBill: async () => {
      const [contracts] = await renewedCatalogue();
      const sold = contracts.find(({ id }) => id === plan.userContract.contractId);
      // Undefined if either the contract or the option is gone. An option held here at 100 but now
      // listed at 120 differs in price, so the rider's contract is fetched afresh and the bill
      // returned carries 120. A vanished option has no price, which differs too and causes the
      // same fetch.
      const topUpMinutes = sold && new Contract(sold).topUp.find(({ id }) => id === option.id);
      // The page draws its options from the running plan.
      if (topUpMinutes?.price !== option.price) await useEffectContract.fetchAfresh(true);
      // Null means that the option is no longer on offer, as opposed to being offered at another
      // price.
      return topUpMinutes ? { userContractId, topUpMinutes } : null;
    },
  });
  // The price check is the whole `check` here, unlike the plan checkout, which also asks whether
  // the plan is still sold.
  const action = usePurchaseContractTopUpMinutesCheckoutAction({
    userContractId,
    topUpMinutesId: option.id,
    check: checkPrice,
    opt: {
      userCouponId: userCoupon?.id ?? undefined,
      prime: prime.prime,
      frontendRedirectUrl: getLinePayResultRedirectUrl(),
    },
  });
  // Takes `currentBill` from `usePlanAmounts` and not the memoised `bill`, so rows and cost come
  // from the same source. The running contract and ride plan are passed along for the rows that
  // describe them.
  const fields = new PurchaseContractTopUpMinutesCheckoutFields({
    bill: currentBill,
    billCost,
    currentUserContract: plan.userContract,
    currentUserRidePlan: plan.userRidePlan,
    ...coupons,
  });

  return (
    <CheckoutFrame
      action={action}
      header={{ title: '加值時數', faq: 'CONTRACT', goBack }}
      fields={fields.value}
      confirm={{
        isReady,
        text: `付款 ${billCost} 元`,
        payload: { couponId: userCoupon?.coupon.id, minutes: option.minutes, cost: billCost },
      }}
      prime={prime}
      next={{
        paid: (purchaseContractTopUpMinutes) =>
          routeTo(S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN, { purchaseContractTopUpMinutes }),
        // Shares the failure screen with plan purchases; as `isFree` is left out, the failure is
        // told as one of payment.
        refused: (error) => routeTo(S.FAIL_PURCHASE_CONTRACT_SCREEN, { error }),
      }}
    />
  );
}

/** Sells more minutes for the running period. */
export function PurchaseContractTopUpMinutesCheckoutScreen({
  route: { name, params },
}: ScreenProps<'PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN'>) {
  const planState = usePlanState();

  // Undefined while the plan state is unknown or has failed. A lookup succeeds when there is a
  // running contract with an id and one of its options bears the route's `topUpMinutesId`; the
  // three values are returned together.
  const toTopUp = () => {
    if (planState.kind === 'UNKNOWN' || planState.kind === 'FAILED') return undefined;
    if (!('userContract' in planState)) return null;
    const { id: userContractId, contract } = planState.userContract;
    const option = contract.topUp.find(({ id }) => id === params.topUpMinutesId);
    return option && userContractId !== null ? { plan: planState, userContractId, option } : null;
  };
  // The plan loads again while the rider pays: until it has, the page shows what it knew.
  const found = useRef(toTopUp());
  // Assigned during render, so a new find reaches the gate in the same pass without a second
  // render.
  found.current = toTopUp() ?? found.current;

  return (
    <SubjectGate subject={found.current} onRetry={planState.kind === 'FAILED' && planState.reload}>
      {(known) => (
        <CheckoutEntrance subject={subjectOf.topUp(known.userContractId, known.option.id)}>
          <TopUpCheckout {...known} route={{ name, params }} chosen={params.userCoupon} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
