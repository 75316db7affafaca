import type { DiscountInfo } from '../coupon';
import type { ContractRecord, PurchaseOptions, TopUpOption } from '../records/contract';
import type { BillQuery, RideBill } from '../records/rideBill';
import type { UserCoupon } from '../userCoupon';

type Options<Bill> = { originalBill?: Bill | null; userCoupon?: UserCoupon | null };

/**
 * What a checkout costs with the rider's coupon. The service estimates; the app only compares the costs before and
 * after. `Estimate` is what its answer and the bill have in common.
 */
export abstract class CheckoutEstimateBill<Bill extends object, Estimate extends object = Bill> {
  readonly originalBill: Bill;
  readonly userCoupon: UserCoupon | null;

  constructor({ originalBill, userCoupon }: Options<Bill> = {}) {
    this.originalBill = originalBill ?? ({} as Bill);
    this.userCoupon = userCoupon ?? null;
  }

  abstract getCost(bill: Estimate | Bill | null | undefined): number;
  abstract getEstimateBillParams(): object;

  getUsedRavoCoinCost(_bill: Estimate | Bill | null | undefined) {
    return 0;
  }

  /** What is to pay. */
  getEstimateBillCost(bill: Estimate | Bill | null | undefined) {
    return this.getCost(bill);
  }

  /** The service has worked the bill out with a coupon already. */
  get isOriginalBillExistUserCoupon() {
    return !!(this.originalBill as { userCoupon?: unknown }).userCoupon;
  }

  /** The bill before any coupon. */
  getOriginalBillIfEstimated(): Bill {
    return this.originalBill;
  }

  /** The bill after the coupon, as far as it is known. */
  getExistEstimatedBill(estimate: Estimate | null | undefined): Estimate | Bill | null | undefined {
    return this.isOriginalBillExistUserCoupon ? { ...estimate, ...this.originalBill } : estimate;
  }

  /** Nothing before the service has told what the coupon takes off. */
  getCouponDiscount(estimate: Estimate | null | undefined): DiscountInfo | null {
    const after = this.getExistEstimatedBill(estimate);
    if (!this.userCoupon || !after) return null;
    const costBefore = this.getCost(this.getOriginalBillIfEstimated());
    return this.userCoupon.coupon.getDiscountInfoWhenCheckout(costBefore, this.getCost(after));
  }

  getCouponDiscountCost(estimate: Estimate | null | undefined) {
    const discount = this.getCouponDiscount(estimate);
    return discount?.type === 'cost' ? discount.discount : 0;
  }
}

/** The bill with the costs that it had before its coupon. */
export function billBeforeCoupon(bill: RideBill): RideBill {
  const before = bill.userCoupon?.propsToDetectUsable;
  if (!before) return bill;
  const { rentalCost, onCost, offCost, rentalDurationCeilMin } = before;
  return {
    ...bill,
    rentalCost,
    onCost,
    offCost,
    rentalDurationCeilMin,
    remainingMinutesToBeAppliedToTotalTime: rentalDurationCeilMin,
  };
}

type RideEstimateParams = RideBill & Pick<BillQuery, 'userCouponId'>;

/** Rides: the only ones that take the rider's coins, or have the rider pay those owed. */
export class RideCheckoutEstimateBill extends CheckoutEstimateBill<RideBill> {
  /** Below 0 they are owed. */
  readonly userRavoCoin: number;

  constructor({ userRavoCoin, ...options }: Options<RideBill> & { userRavoCoin?: number | null } = {}) {
    super(options);
    this.userRavoCoin = userRavoCoin ?? 0;
  }

  override getOriginalBillIfEstimated(): RideBill {
    return billBeforeCoupon(this.originalBill);
  }

  override getCost(bill: RideBill | null | undefined) {
    return bill?.rentalCost || 0;
  }

  override getUsedRavoCoinCost(bill: RideBill | null | undefined) {
    return Math.min(Math.max(this.userRavoCoin, 0), this.getCost(bill));
  }

  override getEstimateBillCost(bill: RideBill | null | undefined) {
    const owed = Math.max(-this.userRavoCoin, 0);
    return this.getCost(bill) - this.getUsedRavoCoinCost(bill) + owed;
  }

  override getEstimateBillParams(): RideEstimateParams {
    return { ...this.originalBill, userCouponId: this.userCoupon?.id ?? undefined };
  }
}

/** The record of a plan's purchase, as `contractPaymentInfoFactory` makes it. */
export type PurchaseBill = { contract?: Partial<ContractRecord> | { id?: number | null }; amount?: number };
type PurchaseEstimate = { amount?: number };

const couponOption = (userCoupon: UserCoupon | null): PurchaseOptions => ({
  userCouponId: userCoupon?.id ?? undefined,
});

/** Buying a plan, reserving the next period, and the coupon of the next renewal. */
export class PurchaseContractCheckoutEstimateBill extends CheckoutEstimateBill<PurchaseBill, PurchaseEstimate> {
  override getCost(bill: PurchaseEstimate | null | undefined) {
    return bill?.amount || 0;
  }

  override getEstimateBillParams() {
    return { contractId: this.originalBill.contract?.id as number, opt: couponOption(this.userCoupon) };
  }
}

export type TopUpBill = { userContractId?: number | null; topUpMinutes?: TopUpOption };
type TopUpEstimate = { topUpMinutes?: Partial<TopUpOption> };

export class PurchaseContractTopUpMinutesCheckoutEstimateBill extends CheckoutEstimateBill<TopUpBill, TopUpEstimate> {
  override getCost(bill: TopUpEstimate | null | undefined) {
    // Without an entry there is no price, and 0 would be one.
    return bill?.topUpMinutes?.price as number;
  }

  override getEstimateBillParams() {
    const { userContractId, topUpMinutes } = this.originalBill;
    return {
      userContractId: userContractId as number,
      topUpMinutesId: topUpMinutes?.id as number,
      opt: couponOption(this.userCoupon),
    };
  }
}
