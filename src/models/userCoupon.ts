/*
 * Wraps a held coupon and works out its state from the clock each time it is asked, so an answer
 * can change while the object stays the same. Being applied or expired makes it history, and what
 * is neither history nor still ahead is usable.
 */
import { Coupon } from './coupon';
import { instantOf } from './period';
import type { UserCouponRecord } from './records/coupon';

const ALMOST_EXPIRED_MS = 7 * 86_400_000;

type UserCouponInput = { [Field in keyof Omit<UserCouponRecord, 'coupon'>]?: UserCouponRecord[Field] | null } & {
  coupon?: ConstructorParameters<typeof Coupon>[0];
};

/** A coupon that the rider holds. */
export class UserCoupon {
  readonly id: number | null;
  readonly isApplied: boolean;
  readonly coupon: Coupon;
  readonly usableStart: string | null;
  readonly usableEnd: string | null;
  readonly createdAt: string | null;

  constructor(record?: UserCouponInput | null) {
    this.id = record?.id || null;
    this.isApplied = record?.isApplied || false;
    this.coupon = record?.coupon instanceof Coupon ? record.coupon : new Coupon(record?.coupon);
    this.usableStart = record?.usableStart || null;
    this.usableEnd = record?.usableEnd || null;
    this.createdAt = record?.createdAt || null;
  }

  get isFuture() {
    return Date.now() < instantOf(this.usableStart);
  }

  get isExpired() {
    return Date.now() > instantOf(this.usableEnd);
  }

  get isAlmostExpired() {
    // This also holds once the coupon has expired, so ask isExpired first.
    return Date.now() + ALMOST_EXPIRED_MS > instantOf(this.usableEnd);
  }

  get isHistories() {
    return this.isApplied || this.isExpired;
  }

  get isUsable() {
    return !this.isHistories && !this.isFuture;
  }

  /**
   * The order matters: a used coupon stays "已兌換" after its end, and an expired one never reads as
   * about to expire.
   */
  get statusString() {
    if (this.isApplied) return '已兌換';
    if (this.isExpired) return '已過期';
    if (this.isFuture) return '尚未生效';
    return this.isAlmostExpired ? '即將到期' : '';
  }
}
