import { Coupon, type CouponUsableType } from './coupon';
import { instantOf } from './period';
import type { UserCoupon } from './userCoupon';

/** A coupon without an end comes first. */
const endOf = ({ usableEnd }: UserCoupon) => (usableEnd ? instantOf(usableEnd) : 0);

/** Those that end first come first, and of these the oldest. */
export const byEnd = (userCoupons: readonly UserCoupon[]): UserCoupon[] =>
  [...userCoupons].sort((a, b) => endOf(a) - endOf(b) || instantOf(a.createdAt) - instantOf(b.createdAt));

export const endsFirst = (userCoupons: readonly UserCoupon[]): UserCoupon | undefined => byEnd(userCoupons)[0];

const PLAIN_CONDITIONS: readonly string[] = ['forScooterRental', 'forContractPurchase', 'forTopUp'];

/** Its only condition is the kind of bill: it fits every bill of that kind. */
function isForEveryBill({ coupon }: UserCoupon) {
  const [group, ...otherGroups] = coupon.usableConditionsObject;
  if (!group || otherGroups.length > 0 || group.length !== 1) return false;
  const [type = '', value] = Object.entries(group[0] ?? {})[0] ?? [];
  return PLAIN_CONDITIONS.includes(type) && !!value;
}

/** The coupons in the rider's hands, in the order given. Every filter answers a new collection. */
export class UserCoupons {
  constructor(readonly value: readonly UserCoupon[] = []) {}

  private filter(isKept: (userCoupon: UserCoupon) => boolean) {
    return new UserCoupons(this.value.filter(isKept));
  }

  private countOf = (couponId: number | null) => this.filterUserCouponsByCouponId(couponId).value.length;

  getUserCouponsByCouponUsableTypes(types: readonly CouponUsableType[]) {
    return this.filter(({ coupon }) => coupon.usableType !== null && types.includes(coupon.usableType));
  }

  getUserCouponsWithoutAnyPriceOrMinutesConditions() {
    return this.filter(isForEveryBill);
  }

  filterUserCouponsByCouponId(couponId: number | null) {
    return this.filter(({ coupon }) => coupon.id === couponId);
  }

  /** Used and expired ones count too. A coupon without a limit can't be had at all. */
  getCouponIsAlreadyAcquiredOverLimit({ id, perUserAmountLimitation, detailsObject }: Coupon) {
    if (this.countOf(id) >= (perUserAmountLimitation ?? 0)) return true;
    return (detailsObject.packageRestrictions ?? []).some(
      ({ couponIds = [], limit }) => couponIds.reduce((sum, couponId) => sum + this.countOf(couponId), 0) >= limit,
    );
  }
}

/** The usable coupons for rides, and the one to name first: of those that fit every ride, the one that ends first. */
export function rideUserCouponsInfoOf(userCoupons: readonly UserCoupon[]) {
  const { RIDE } = Coupon.getUsableTypes();
  const usable = new UserCoupons(userCoupons.filter(({ isUsable }) => isUsable));
  const plain = usable.getUserCouponsWithoutAnyPriceOrMinutesConditions().getUserCouponsByCouponUsableTypes([RIDE]);
  return {
    rideUserCoupons: [...usable.getUserCouponsByCouponUsableTypes([RIDE]).value],
    mostExpiredRideUserCoupon: endsFirst(plain.value),
  };
}

/** The "折" of a discount. 0.69 × 10 is 6.8999999999999995 to a computer. */
export const tenfold = (fraction: unknown) => Number((Number(fraction) * 10).toPrecision(12));

/** A ride coupon in one line. */
export function getRideCouponDiscountText(coupon?: Coupon | null) {
  if (!coupon) return '';
  if (coupon.description) return coupon.description;
  const [type, amount] = Object.entries(coupon.discountObject)[0] ?? [];
  switch (type) {
    case 'totalPriceDiscount':
      return `有 ${tenfold(amount)} 折優惠券可用`;
    case 'reducedPrice':
      return `有 ${amount} 元折價券可用`;
    case 'reducedMinutes':
      return `有折抵 ${amount} 分鐘券可用`;
    case 'ridePlanId':
    case 'ridePlanProps':
      return '有優惠費率折價券可用';
    default:
      return '';
  }
}
