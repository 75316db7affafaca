import { useMemo, useRef } from 'react';
import { CheckoutGate } from '@/components/CheckoutGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { usePurchaseContract } from '@/hooks/mutations/machineContractMutationHooks';
import { readOldPlanBills } from '@/hooks/mutations/oldPlanBills';
import { paymentOf } from '@/hooks/mutations/payment';
import { useOldPlanBills } from '@/hooks/plan/useOldPlanBills';
import { useOldPlanEnd } from '@/hooks/plan/useOldPlanEnd';
import { forgetPlanLeftToBuy } from '@/hooks/queries/planLeftToBuy';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { computeTotalAmount, getCheckoutFields } from '@/models/checkout/contractFields';
import { subjectOf } from '@/models/checkout/subject';
import { instantOf } from '@/models/period';
import { contractPaymentInfoFactory } from '@/models/plan/contractPaymentInfo';
import type { OldPlanBills } from '@/models/plan/oldPlanBills';
import type { PurchaseContractReply } from '@/models/records/contract';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { assertMayPurchase, planPurchase, withReceipt } from '@/screens/checkout/kinds/planActions';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import { usePaymentRun } from '@/screens/checkout/kit/usePaymentRun';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { OLD_PLAN_HAS_ENDED, OLD_PLAN_UNCONFIRMED } from '../purchase/oldPlanEnded';
import { useCatalogueAmounts } from '../purchase/usePlanAmounts';
import { type Conversion, useConversion } from './useConversion';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `userCoupon`: the coupon list brings it back; without an id the rider wants none. */
    CONVERT_CONTRACT_CHECKOUT_SCREEN: { userCoupon?: UserCouponInput };
  }
}

const ENDS_OLD_PLAN = '此結帳將會同步終止現在的合約並付清額外騎乘付款';
const NO_BILLS: OldPlanBills = { all: [], unpaidRidePlans: [], unpaidRentalLogs: [] };

const totalOf = ({ unpaidRidePlans, unpaidRentalLogs }: OldPlanBills) =>
  computeTotalAmount([...unpaidRidePlans, ...unpaidRentalLogs]);

/** Without an id: the rider wants none. */
const NO_COUPON: UserCouponInput = {};

/** That of the try before: the new plan is bought as it was agreed to. */
function useKeptCoupon(conversion: Conversion): UserCouponInput {
  const { data: held } = useUserCoupons();
  const kept = conversion.kind === 'BUY' ? conversion.left.opt : undefined;
  return useMemo(() => {
    if (!kept) return undefined;
    if (!kept.userCouponId) return NO_COUPON;
    return held.find(({ id, isApplied }) => id === kept.userCouponId && !isApplied);
  }, [held, kept]);
}

type Props = { conversion: Conversion; bills: OldPlanBills; route: CheckoutRoute; chosen: UserCouponInput };

function ConvertCheckout({ conversion, bills, route, chosen }: Props) {
  const { goBack } = useAppNavigation();
  const { ridePlan, contract } = conversion;
  const isOldPlanThere = conversion.kind === 'CONVERT';
  const periodEnd = isOldPlanThere ? conversion.activated.endDate : conversion.left.periodEnd;
  const keptCoupon = useKeptCoupon(conversion);
  const bill = useMemo(() => contractPaymentInfoFactory(contract, ridePlan), [contract, ridePlan]);
  const { userCoupon, isReady, billCost, checkPrice, coupons } = useCatalogueAmounts(
    { ridePlan, contract, bill },
    { chosen: chosen ?? keptCoupon, route },
  );
  const { endOldPlan, isUnconfirmed } = useOldPlanEnd();
  const { mutateAsync: buy } = usePurchaseContract();
  const total = totalOf(bills);
  const opt = {
    userCouponId: userCoupon?.id ?? undefined,
    startTimeMillis: (!isOldPlanThere && conversion.left.opt?.startTimeMillis) || instantOf(periodEnd),
  };

  const action = usePaymentRun<PurchaseContractReply>({
    ...planPurchase(contract.id),
    paidBy: 'card',
    check: async () => {
      const [now, price] = await Promise.all([isOldPlanThere ? readOldPlanBills() : bills, checkPrice()]);
      return totalOf(now) > total ? 'ask again' : price;
    },
    prepare: async () => {
      // Before anything ends: whoever may not buy the new plan keeps the old one.
      await assertMayPurchase(contract.id);
      await endOldPlan({
        endedUserContractId: isOldPlanThere ? conversion.running.id : conversion.left.endedUserContractId,
        contractId: contract.id,
        ridePlanId: ridePlan.id,
        periodEnd,
        opt,
        isConversion: true,
      });
    },
    send: async () => {
      const converted = { ...opt, customStartTimeMillis: Date.now(), retriveLatestRemainingMinutes: true };
      return withReceipt(
        await paymentOf(buy({ contractId: contract.id, opt: converted })),
        ({ createdUserContract }) => createdUserContract,
      );
    },
    // Also of a purchase that went through without an answer.
    afterwards: forgetPlanLeftToBuy,
  });

  return (
    <CheckoutFrame
      action={action}
      header={{ title: '轉換方案', faq: 'CONTRACT', goBack }}
      callout={isUnconfirmed ? OLD_PLAN_UNCONFIRMED : isOldPlanThere ? ENDS_OLD_PLAN : OLD_PLAN_HAS_ENDED}
      fields={
        getCheckoutFields('CONVERT_CONTRACT_CHECKOUT', {
          ...bills,
          ...coupons,
          bill,
          billCost,
          userRidePlan: { endDate: periodEnd },
        }).value
      }
      confirm={{
        isReady,
        text: `付款 $ ${billCost + total} 元`,
        payload: {
          source: 'transfer',
          type: RIDE_PLAN_TYPE_MAP.MONTHLY,
          contractId: contract.id,
          couponId: userCoupon?.coupon.id,
        },
      }}
      next={{
        paid: ({ createdUserContract }) =>
          routeTo(S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN, { purchaseContract: createdUserContract ?? {} }),
        refused: (reason) => routeTo(S.FAILED_CHECKOUT_SCREEN, { reason }),
      }}
    />
  );
}

/** Converts an old monthly rent into one of today's plans: its bills are paid, it ends, the new one is bought. */
export function ConvertContractCheckoutScreen({
  route: { name, params },
}: ScreenProps<'CONVERT_CONTRACT_CHECKOUT_SCREEN'>) {
  const { conversion, onRetry } = useConversion();
  const { bills, onRetry: reloadBills } = useOldPlanBills();
  // As it was found: on the way the old plan ends, and the rider has yet to see the receipt.
  const found = useRef(conversion);
  found.current ??= conversion;
  // It may also end while the page asks.
  if (conversion?.kind === 'BUY') found.current = conversion;
  const known = found.current;
  const openBills = known?.kind === 'BUY' ? NO_BILLS : bills;
  return (
    <CheckoutGate
      subject={known && openBills && { conversion: known, bills: openBills }}
      onRetry={onRetry || reloadBills}
    >
      {(subject) => (
        <CheckoutEntrance subject={subjectOf.contract(subject.conversion.contract.id)}>
          <ConvertCheckout {...subject} route={{ name, params }} chosen={params?.userCoupon} />
        </CheckoutEntrance>
      )}
    </CheckoutGate>
  );
}
