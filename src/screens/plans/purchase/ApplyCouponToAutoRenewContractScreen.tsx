/*
 * Lets a rider put a coupon on the next renewal and confirm it through the ordinary checkout
 * frame. The screen first looks up the plan named by the route and waits until the rider's own
 * plan state is known. Only then is the inner checkout mounted, which works out the amounts,
 * builds the fields and hands the chosen coupon to the action. The outcome leads to the success or
 * the failure screen.
 */
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { subjectOf } from '@/models/checkout/subject';
import { isKnownPlan } from '@/models/plan/planState';
import type { PlanWithContracts } from '@/models/records/contract';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CheckoutViewModel } from '@/screens/checkout/kinds/CheckoutViewModel';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { type CataloguePlan, useCataloguePlan } from './useCataloguePlan';
import { useCatalogueAmounts } from './usePlanAmounts';

/**
 * Adds this screen's parameters to the shared navigation types, so that `ScreenProps` and
 * `routeTo` can check them.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    APPLY_COUPON_TO_AUTO_RENEW_CONTRACT_SCREEN: {
      /** Of the next period. */
      contractId?: number | null;
      ridePlanId?: number | null;
      /** At first the one that is set already, then what the coupon list brings back. */
      userCoupon?: UserCouponInput;
    };
  }
}

/**
 * Created once for the module, so the hook and the class stay the same between renders.
 */
const { Fields, useCheckoutAction } = CheckoutViewModel.create('APPLY_COUPON_TO_NEXT_AUTO_RENEW_CONTRACT_CHECKOUT');

type Props = { sold: CataloguePlan; plans: PlanWithContracts[]; route: CheckoutRoute; chosen: UserCouponInput };

/**
 * Mounted only with a plan that was found, so its hooks need no case for a missing one.
 */
function RenewalCouponCheckout({ sold, plans, route, chosen }: Props) {
  const { goBack } = useAppNavigation();
  const { ridePlan, contract } = sold;
  const { runningUserContract, activatedUserRidePlan } = useRidePlanStoreWithEffectContract();
  const { pausingUserContract: pause } = usePausingUserContract();
  // `chosen` is the coupon from the route, while `userCoupon` is the one that comes back for this
  // plan. The action sends the latter, together with the bill cost the fields show.
  const { userCoupon, isReady, billCost, checkPrice, coupons } = useCatalogueAmounts(sold, { chosen, route });
  const action = useCheckoutAction({
    plans,
    contract,
    checkPrice,
    paymentInfo: { opt: { userCouponId: userCoupon?.id ?? undefined, billCost } },
  });
  // The `current` fields come from the rider's contract and the `reserve` fields from the plan
  // looked up for the next period; mixing them up would show the coupon against the wrong period.
  const fields = new Fields({
    currentUserContract: runningUserContract,
    currentUserRidePlan: activatedUserRidePlan,
    reserveContract: contract,
    reserveRidePlan: ridePlan,
    resumesAt: pause.ts,
    billCost,
    ...coupons,
  });

  return (
    <CheckoutFrame
      action={action}
      header={{ title: '套用方案優惠券', faq: 'CONTRACT', goBack }}
      fields={fields.value}
      confirm={{ text: '確認變更', payload: {}, isReady }}
      next={{
        // The contract travels as JSON text. If the reply has none, the text is an empty object,
        // so the next screen can still parse it.
        paid: ({ createdUserContract }) =>
          routeTo(S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN, {
            userContract: JSON.stringify(createdUserContract ?? {}),
          }),
        // `isFree` goes along because no payment was attempted.
        refused: (error) => routeTo(S.FAIL_PURCHASE_CONTRACT_SCREEN, { error, isFree: true }),
      }}
    />
  );
}

/** The coupon of the next renewal, or of the period after a pause. Nothing is charged here. */
export function ApplyCouponToAutoRenewContractScreen({
  route: { name, params = {} },
}: ScreenProps<'APPLY_COUPON_TO_AUTO_RENEW_CONTRACT_SCREEN'>) {
  // A plan that was found is held back as undefined until the plan state is known; a subject that
  // is missing passes through as it is. The retry of the catalogue comes first, and reloading the
  // plan state is offered only after that state has failed.
  const { subject, plans, onRetry } = useCataloguePlan(params);
  const planState = usePlanState();
  const isKnown = isKnownPlan(planState);
  return (
    <SubjectGate
      // A paused rider looks unpaused until then, and the coupon would be set for a renewal that doesn't come.
      subject={subject && !isKnown ? undefined : subject}
      onRetry={onRetry || (planState.kind === 'FAILED' && planState.reload)}
    >
      {(sold) => (
        <CheckoutEntrance subject={subjectOf.renewalCoupon}>
          <RenewalCouponCheckout sold={sold} plans={plans} route={{ name, params }} chosen={params.userCoupon} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
