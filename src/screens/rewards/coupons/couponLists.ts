import { Coupon, type CouponBill, type CouponUsableType } from '@/models/coupon';
import { newestFirst } from '@/models/period';
import type { UserContract } from '@/models/userContract';
import type { UserCoupon } from '@/models/userCoupon';
import { byEnd, UserCoupons } from '@/models/userCoupons';

/** How many coupons show at first, and how many each scroll to the end adds. */
export const USER_COUPON_PAGE_SIZE = 10;

/** What shows of a list, and whether that is all. */
export const shownOf = (userCoupons: readonly UserCoupon[], showCount: number) => ({
  shown: userCoupons.slice(0, showCount),
  isWhole: showCount >= userCoupons.length,
});

const { TOP_UP, RIDE, CONTRACT } = Coupon.getUsableTypes();
export const COUPON_USABLE_TYPE_FILTER = { ALL: 'all', TOP_UP, RIDE, CONTRACT } as const;
type UsableTypeFilter = readonly ('all' | CouponUsableType)[];

const ALL: UsableTypeFilter = [COUPON_USABLE_TYPE_FILTER.ALL];
export const USABLE_TYPE_FILTERS: readonly { text: string; filter: UsableTypeFilter }[] = [
  { text: '全部', filter: ALL },
  { text: '騎乘', filter: [RIDE] },
  { text: '方案/加值', filter: [CONTRACT, TOP_UP] },
];

/** A coupon that is for no kind of purchase in particular belongs to "all" only. */
export function filterUserCouponsByCouponUsableTypes(
  userCoupons: readonly UserCoupon[],
  filter: UsableTypeFilter,
): readonly UserCoupon[] {
  if (filter.includes('all')) return userCoupons;
  return new UserCoupons(userCoupons).getUserCouponsByCouponUsableTypes(filter as CouponUsableType[]).value;
}

/** The wallet holds what can still be used, now or later; the history holds the rest. */
export const walletOf = (userCoupons: readonly UserCoupon[], filter = ALL) =>
  newestFirst(
    filterUserCouponsByCouponUsableTypes(
      userCoupons.filter(({ isHistories }) => !isHistories),
      filter,
    ),
  );
export const historyOf = (userCoupons: readonly UserCoupon[], filter = ALL) =>
  newestFirst(
    filterUserCouponsByCouponUsableTypes(
      userCoupons.filter(({ isHistories }) => isHistories),
      filter,
    ),
  );

/** Of what could be used today: what fits the bill, and what doesn't. The checkout's own choice stands on top. */
export function couponsForBill(
  userCoupons: readonly UserCoupon[],
  bill: CouponBill | null | undefined,
  userContracts: readonly UserContract[],
) {
  const fits = ({ coupon }: UserCoupon) => coupon.getIsUsableWhenCheckout(bill, [...userContracts]);
  const available = byEnd(userCoupons.filter(({ isUsable }) => isUsable));
  return { usable: available.filter(fits), unusable: available.filter((userCoupon) => !fits(userCoupon)) };
}
