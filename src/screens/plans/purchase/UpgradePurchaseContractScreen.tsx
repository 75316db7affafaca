/*
 * Takes a rider from the running plan to another catalogue plan, either reserved for the next
 * period or bought at once. The screen resolves two things, the plan named by the route and the
 * way the change begins, and the gate shows the checkout only when both are known. The resulting
 * kind then decides the callout, the checkout subject and the failure route, and helps choose the
 * field rows. Prices and the coupon come from one hook, whose results go to the action as well as
 * to the rows, so both work with the same amount.
 */
import { useRef } from 'react';
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { useOldPlanEnd } from '@/hooks/plan/useOldPlanEnd';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { usePlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import {
  PurchaseMonthlyContractCheckoutFields,
  ReserveNextMonthlyContractCheckoutFields,
  ReserveNextMonthlyContractFromDeprecatedContractCheckoutFields,
} from '@/models/checkout/planFields';
import { subjectOf } from '@/models/checkout/subject';
import { type NextPeriod, nextPeriodOf } from '@/models/plan/nextPeriod';
import { isKnownPlan } from '@/models/plan/planState';
import type { PlanWithContracts } from '@/models/records/contract';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUpgradeContractAction } from '@/screens/checkout/kinds/planActions';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { OLD_PLAN_HAS_ENDED, OLD_PLAN_UNCONFIRMED } from './oldPlanEnded';
import { type CataloguePlan, type PlanRoute, useCataloguePlan } from './useCataloguePlan';
import { useCatalogueAmounts } from './usePlanAmounts';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `userCoupon`: the coupon list brings it back; without an id the rider wants none. */
    UPGRADE_PURCHASE_CONTRACT_SCREEN: PlanRoute & { userCoupon?: UserCouponInput };
  }
}

/**
 * Keyed by the kind, so a new kind of next period won't compile until it has its text. An
 * unconfirmed end of the old plan takes precedence over all three.
 */
const CALLOUTS: Record<NextPeriod['kind'], string> = {
  RESERVE: '提醒您！如欲取消下一期訂閱，請於目前方案到期前 48 小時取消訂閱。',
  REPLACE: '提醒您！可以至個人檔案中提前轉換新版方案，即可享轉換優惠！',
  BUY: OLD_PLAN_HAS_ENDED,
};

type Props = {
  next: NextPeriod;
  sold: CataloguePlan;
  plans: PlanWithContracts[];
  route: CheckoutRoute;
  chosen: UserCouponInput;
};

function NextPeriodCheckout({ next, sold, plans, route, chosen }: Props) {
  const { goBack } = useAppNavigation();
  const { ridePlan, contract, bill } = sold;
  const { userCoupon, isReady, billCost, checkPrice, coupons } = useCatalogueAmounts(sold, { chosen, route });
  const { runningUserContract: currentUserContract, activatedUserRidePlan } = next;
  const oldPlan = useOldPlanEnd();
  const action = useUpgradeContractAction({
    activatedUserRidePlan,
    plans,
    checkPrice,
    oldPlan,
    paymentInfo: {
      currentUserContract,
      upcomingContract: contract,
      opt: { userCouponId: userCoupon?.id ?? undefined, billCost },
    },
  });

  // Without a running contract and its ride plan there is nothing to change from, so the rows are
  // those of a plain purchase made from the bill. With both, a RESERVE also gets the cost and the
  // coupons, while the other branch gets the two plans alone.
  const fields = () => {
    if (!currentUserContract || !activatedUserRidePlan) {
      return new PurchaseMonthlyContractCheckoutFields({ bill, billCost, ...coupons });
    }
    const change = {
      currentUserContract,
      currentUserRidePlan: activatedUserRidePlan,
      reserveContract: contract,
      reserveRidePlan: ridePlan,
    };
    return next.kind === 'RESERVE'
      ? new ReserveNextMonthlyContractCheckoutFields({ ...change, billCost, ...coupons })
      : new ReserveNextMonthlyContractFromDeprecatedContractCheckoutFields(change);
  };

  const isFree = next.kind === 'RESERVE';
  return (
    <CheckoutFrame
      action={action}
      header={{ title: '下一期方案變更', faq: 'CONTRACT', goBack }}
      callout={oldPlan.isUnconfirmed ? OLD_PLAN_UNCONFIRMED : CALLOUTS[next.kind]}
      fields={fields().value}
      confirm={{
        isReady,
        text: '確認變更',
        payload: { source: 'transfer', type: RIDE_PLAN_TYPE_MAP.MONTHLY, contractId: contract.id },
      }}
      hidesMethod
      next={{
        // The receipt screen takes the contract as JSON text. JSON.stringify(undefined) gives no
        // string at all, so a reply without a contract is sent as "{}".
        paid: ({ createdUserContract }) =>
          routeTo(S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN, {
            userContract: JSON.stringify(createdUserContract ?? {}),
          }),
        refused: (error) => routeTo(S.FAIL_PURCHASE_CONTRACT_SCREEN, { error, isFree }),
      }}
    />
  );
}

/** What the change begins with; undefined while it is not known. */
function useNextPeriod() {
  const planState = usePlanState();
  const { runningUserContract, activatedUserRidePlan } = useRidePlanStoreWithEffectContract();
  const { data: left, isError: isLeftUnread, refetch: readLeft } = usePlanLeftToBuy();
  // Both reads are needed. A failed reload of what is left to buy keeps the page usable as long as
  // an earlier answer is still held.
  const isKnown = isKnownPlan(planState) && left !== undefined;
  const current = isKnown ? nextPeriodOf({ runningUserContract, activatedUserRidePlan, left }) : undefined;
  // As it was found: the chain ends an old plan, and the store is empty before the rider has seen the receipt.
  const found = useRef(current);
  // The first known value stays for the life of the page, so a REPLACE remains one even when the
  // store empties during the payment. A null is not kept: the next render tries again.
  found.current ??= current;
  // It may also end while the page asks.
  if (current?.kind === 'BUY') found.current = current;
  // Only the reads that failed are repeated. A plan state that loaded well stays untouched when
  // just the other query broke.
  const retry = () => {
    if (planState.kind === 'FAILED') planState.reload();
    if (isLeftUnread) void readLeft();
  };
  // False when there is nothing to retry, which lets the screen choose between two handlers with a
  // plain `||`. An error beside an older answer doesn't count.
  return {
    next: found.current,
    onRetry: (planState.kind === 'FAILED' || (isLeftUnread && left === undefined)) && retry,
  };
}

/** Another plan for the next period. From one of the old monthly rents it is bought at once. */
export function UpgradePurchaseContractScreen({
  route: { name, params },
}: ScreenProps<'UPGRADE_PURCHASE_CONTRACT_SCREEN'>) {
  const { subject: sold, plans, onRetry } = useCataloguePlan(params);
  const { next, onRetry: reloadPlan } = useNextPeriod();
  // A null on either side settles the matter at once, even while the other is still loading.
  // Undefined stands for still loading: with `sold` found and `next` undefined, the gate goes on
  // waiting.
  const subject = sold && next ? { sold, next } : sold === null || next === null ? null : undefined;
  // The catalogue's retry goes first. If both sides failed, the one for the plan state is offered
  // once the catalogue has recovered.
  return (
    <SubjectGate subject={subject} onRetry={onRetry || reloadPlan}>
      {(known) => (
        <CheckoutEntrance
          subject={subjectOf[known.next.kind === 'RESERVE' ? 'renewal' : 'contract'](known.sold.contract.id)}
        >
          <NextPeriodCheckout {...known} plans={plans} route={{ name, params }} chosen={params.userCoupon} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
