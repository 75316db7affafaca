/*
 * Sells one of today's plans to a rider on an old monthly rent, in a checkout that also settles
 * the open bills. The conversion tells how far things are: CONVERT while the old plan still
 * stands, BUY once it has ended and only the purchase is left. The screen holds on to the
 * conversion it found, ConvertCheckout picks the coupon and has useCatalogueAmounts price the
 * plan, and useConvertContract gets both the coupon and the price check to build the action behind
 * the button.
 */
import { useMemo, useRef } from 'react';
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { useOldPlanBills } from '@/hooks/plan/useOldPlanBills';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { getCheckoutFields } from '@/models/checkout/contractFields';
import { subjectOf } from '@/models/checkout/subject';
import { contractPaymentInfoFactory } from '@/models/plan/contractPaymentInfo';
import type { OldPlanBills } from '@/models/plan/oldPlanBills';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { OLD_PLAN_HAS_ENDED, OLD_PLAN_UNCONFIRMED } from '../purchase/oldPlanEnded';
import { useCatalogueAmounts } from '../purchase/usePlanAmounts';
import { type Conversion, useConversion } from './useConversion';
import { useConvertContract } from './useConvertContract';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `userCoupon`: the coupon list brings it back; without an id the rider wants none. */
    CONVERT_CONTRACT_CHECKOUT_SCREEN: { userCoupon?: UserCouponInput };
  }
}

const ENDS_OLD_PLAN = '此結帳將會同步終止現在的合約並付清額外騎乘付款';
/**
 * Used for a BUY, where the old plan has ended: the checkout then needn't wait for the bills
 * query.
 */
const NO_BILLS: OldPlanBills = { all: [], unpaidRidePlans: [], unpaidRentalLogs: [] };

/** Without an id: the rider wants none. */
const NO_COUPON: UserCouponInput = {};

/** That of the try before: the new plan is bought as it was agreed to. */
function useKeptCoupon(conversion: Conversion): UserCouponInput {
  const { data: held } = useUserCoupons();
  const kept = conversion.kind === 'BUY' ? conversion.left.opt : undefined;
  // Undefined means that no earlier try is known, NO_COUPON that the earlier try went without one.
  // The memo and the shared NO_COUPON object keep the result identical between renders.
  return useMemo(() => {
    if (!kept) return undefined;
    if (!kept.userCouponId) return NO_COUPON;
    // A coupon that has been applied since is passed over. The result is then undefined, as if
    // nothing had been kept.
    return held.find(({ id, isApplied }) => id === kept.userCouponId && !isApplied);
  }, [held, kept]);
}

type Props = { conversion: Conversion; bills: OldPlanBills; route: CheckoutRoute; chosen: UserCouponInput };

function ConvertCheckout({ conversion, bills, route, chosen }: Props) {
  const { goBack } = useAppNavigation();
  const { ridePlan, contract } = conversion;
  const keptCoupon = useKeptCoupon(conversion);
  // Built again only when the contract or the plan changes, so useCatalogueAmounts gets the same
  // bill between renders.
  const bill = useMemo(() => contractPaymentInfoFactory(contract, ridePlan), [contract, ridePlan]);
  // What the rider brought back from the coupon list goes before the coupon of the earlier try. As
  // ?? passes over null and undefined only, an empty object, the wish for no coupon, wins as well.
  const { userCoupon, isReady, billCost, checkPrice, coupons } = useCatalogueAmounts(
    { ridePlan, contract, bill },
    { chosen: chosen ?? keptCoupon, route },
  );
  const { action, isUnconfirmed, periodEnd, total } = useConvertContract({
    conversion,
    bills,
    userCouponId: userCoupon?.id ?? undefined,
    checkPrice,
  });

  // An unconfirmed end goes first in the callout, whatever the kind of the conversion. The button
  // adds both parts of the price: a billCost of 300 and a total of 120 read 420.
  return (
    <CheckoutFrame
      action={action}
      header={{ title: '轉換方案', faq: 'CONTRACT', goBack }}
      callout={
        isUnconfirmed ? OLD_PLAN_UNCONFIRMED : conversion.kind === 'CONVERT' ? ENDS_OLD_PLAN : OLD_PLAN_HAS_ENDED
      }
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
        // Without a created contract in the answer the success screen gets an empty record, so a
        // paid rider still arrives there.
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
  // Keeps the first conversion that is there. If it later turns undefined, or comes back as
  // another CONVERT, the page goes on with the one the rider saw.
  found.current ??= conversion;
  // It may also end while the page asks.
  if (conversion?.kind === 'BUY') found.current = conversion;
  const known = found.current;
  const openBills = known?.kind === 'BUY' ? NO_BILLS : bills;
  // The subject is falsy until both the conversion and its bills are there. If both can be
  // retried, the conversion goes first.
  return (
    <SubjectGate
      subject={known && openBills && { conversion: known, bills: openBills }}
      onRetry={onRetry || reloadBills}
    >
      {(subject) => (
        <CheckoutEntrance subject={subjectOf.contract(subject.conversion.contract.id)}>
          <ConvertCheckout {...subject} route={{ name, params }} chosen={params?.userCoupon} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
