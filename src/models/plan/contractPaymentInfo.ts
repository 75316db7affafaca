/*
 * Picks the bill for a contract by its payment type and gives it a title and an amount. Callers go
 * through the factory; the pay-off bill extends the monthly one and falls back on its amount.
 */
import { Contract } from '../contract';
import type { RidePlanRecord } from '../records/plan';

/**
 * Whatever `Contract` accepts in its constructor, except null and undefined.
 */
type PayableContract = NonNullable<ConstructorParameters<typeof Contract>[0]>;

export const CONTRACT_PAYMENT_TYPE = { MONTHLY: 'Monthly', PAY_OFF: 'PayOff' } as const;

/** The bill of a plan's purchase. */
export class MonthlyContractPaymentInfo<C extends PayableContract = PayableContract> {
  /** Coupons tell by this member what kind of bill it is. */
  readonly isPurchaseContract = true;

  constructor(
    readonly contract: C,
    readonly ridePlan: RidePlanRecord,
  ) {}

  get title() {
    return '本期付款';
  }

  /**
   * A plan without a price costs 0.
   */
  get amount() {
    return this.ridePlan.actualPayPrice || 0;
  }
}

export class PayOffContractPaymentInfo<
  C extends PayableContract = PayableContract,
> extends MonthlyContractPaymentInfo<C> {
  override get title() {
    return '一次付清';
  }

  override get amount() {
    // The price in the contract's details goes first. If it is missing or 0, the plan's price is
    // used.
    return new Contract(this.contract).detailsObject.actualPayPrice || super.amount;
  }
}

export function contractPaymentInfoFactory<C extends PayableContract>(contract: C, ridePlan: RidePlanRecord) {
  switch (contract.paymentType) {
    case CONTRACT_PAYMENT_TYPE.MONTHLY:
      return new MonthlyContractPaymentInfo(contract, ridePlan);
    case CONTRACT_PAYMENT_TYPE.PAY_OFF:
      return new PayOffContractPaymentInfo(contract, ridePlan);
    // An unknown or missing payment type throws, so no bill is made with a guessed amount.
    default:
      throw new Error(`Contract have no ${contract.paymentType}!`);
  }
}
