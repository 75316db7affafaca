import { useMemo } from 'react';
import { useUserContracts, useUserCouponsOrNull } from '@/hooks/queries/userQueryHooks';
import type { CouponBill } from '@/models/coupon';
import type { UserCouponRecord } from '@/models/records/coupon';
import { UserContractsFactory } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { endsFirst } from '@/models/userCoupons';

export type UserCouponInput = ConstructorParameters<typeof UserCoupon>[0];
/** `userCoupon`: the service worked the bill out with this coupon. */
type Bill = CouponBill & { userCoupon?: UserCouponInput };

type Choice = { bill: Bill | null | undefined; chosen: UserCouponInput; usable: UserCoupon[]; spent?: UserCoupon[] };

/** The rider's choice, else the bill's own coupon, each unless it's spent by now, else the usable one that ends first. */
export function couponOfCheckout({ bill, chosen, usable, spent = [] }: Choice): UserCoupon | null {
  const coupon = [chosen, bill?.userCoupon].find((known) => known && !spent.some(({ id }) => id === known.id));
  if (!coupon) return endsFirst(usable) ?? null;
  // One without an id says that the rider wants none.
  return coupon.id ? new UserCoupon(coupon) : null;
}

type Options = {
  bill: Bill | null | undefined;
  /** Of the route: what the coupon list has brought back. */
  chosen?: UserCouponInput;
  /** The service takes no other coupon than the bill's own. */
  isFixed?: boolean;
};

/** Some coupons are only for riders with a certain contract. `userContracts` is null until they are read. */
export function useContractsForCoupons() {
  const { data: records, isKnown, isFetching, refetch } = useUserContracts();
  const userContracts = useMemo(
    () => (isKnown ? UserContractsFactory.createUserContracts(records) : null),
    [isKnown, records],
  );
  return { userContracts, isFetching, refetch };
}

/** Whether it can be used. */
export const isStillHeld = ({ id }: { id?: number | null }, held: readonly UserCouponRecord[]) =>
  held.some((record) => record.id === id && new UserCoupon(record).isUsable);

const NO_RECORDS: UserCouponRecord[] = [];

/** The coupon of a checkout, and whether the rider has any that fits. */
export function useCheckoutUserCoupon({ bill, chosen, isFixed = false }: Options) {
  const { data: held, isFetched, isFetching, refetch } = useUserCouponsOrNull();
  const records = held ?? NO_RECORDS;
  const { userContracts, isFetching: isReadingContracts, refetch: reloadContracts } = useContractsForCoupons();

  const { usable, spent, needsContracts } = useMemo(() => {
    const known = records.map((record) => new UserCoupon(record));
    const current = known.filter(({ isUsable }) => isUsable);
    const spent = known.filter(({ isUsable }) => !isUsable);
    if (!userContracts) return { usable: [], spent, needsContracts: current.length > 0 };
    const fitting = current.filter(({ coupon }) => coupon.getIsUsableWhenCheckout(bill, userContracts));
    return { usable: fitting, spent, needsContracts: false };
  }, [records, userContracts, bill]);

  // The same object while nothing has changed: estimates are asked for by it.
  const userCoupon = useMemo(() => {
    if (!isFixed) return couponOfCheckout({ bill, chosen, usable, spent });
    return bill?.userCoupon && (!held || isStillHeld(bill.userCoupon, held)) ? new UserCoupon(bill.userCoupon) : null;
  }, [bill, chosen, usable, spent, isFixed, held]);
  // Whoever pays now would pay without the coupon that comes with the next render.
  const isLoading = !isFetched || (!held && isFetching) || (needsContracts && isReadingContracts);
  const isUnread = (!held || needsContracts) && !isLoading && !bill?.userCoupon && !chosen;
  const reload = () => {
    if (!held) void refetch();
    if (!userContracts) void reloadContracts();
  };
  return {
    userCoupon,
    hasUserCouponCanUse: usable.length > 0,
    isLoading,
    /** Given when the coupons can't be read. Nobody pays the full price for that. */
    onRetry: isUnread ? reload : undefined,
  };
}
