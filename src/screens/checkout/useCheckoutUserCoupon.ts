import { useRoute } from '@react-navigation/native';
import { useMemo } from 'react';
import { useUserContracts, useUserCoupons } from '@/hooks/queries/userQueryHooks';
import type { CouponBill } from '@/models/coupon';
import { instantOf } from '@/models/period';
import { UserContractsFactory } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';

type UserCouponInput = ConstructorParameters<typeof UserCoupon>[0];
/** `userCoupon`: the service worked the bill out with this coupon. */
type Bill = CouponBill & { userCoupon?: UserCouponInput };

/** A coupon without an end comes first. */
const endOf = ({ usableEnd }: UserCoupon) => (usableEnd ? instantOf(usableEnd) : 0);

function endsFirst(coupons: UserCoupon[]): UserCoupon | null {
  const [first = null] = [...coupons].sort(
    (a, b) => endOf(a) - endOf(b) || instantOf(a.createdAt) - instantOf(b.createdAt),
  );
  return first;
}

type Choice = { bill: Bill | null | undefined; chosen: UserCouponInput; usable: UserCoupon[] };

/** The bill's own coupon, else the rider's choice, else the usable one that ends first. */
export function couponOfCheckout({ bill, chosen, usable }: Choice): UserCoupon | null {
  if (bill?.userCoupon) return new UserCoupon(bill.userCoupon);
  // One without an id says that the rider wants none.
  if (chosen) return chosen.id ? new UserCoupon(chosen) : null;
  return endsFirst(usable);
}

/** The coupon of a checkout, and whether the rider has any that fits. */
export function useCheckoutUserCoupon({ bill }: { bill: Bill | null | undefined }) {
  const chosen = (useRoute().params as { userCoupon?: UserCouponInput } | undefined)?.userCoupon;
  const { data: records } = useUserCoupons();
  const { data: userContracts } = useUserContracts();

  const usable = useMemo(() => {
    const held = UserContractsFactory.createUserContracts(userContracts);
    return records
      .map((record) => new UserCoupon(record))
      .filter(({ isUsable, coupon }) => isUsable && coupon.getIsUsableWhenCheckout(bill, held));
  }, [records, userContracts, bill]);

  return { userCoupon: couponOfCheckout({ bill, chosen, usable }), hasUserCouponCanUse: usable.length > 0 };
}
