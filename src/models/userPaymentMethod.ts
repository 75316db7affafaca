import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';

/** One way to pay. None is neither; callers take whatever is not LINE Pay for a card. */
export class UserPaymentMethod {
  constructor(readonly value?: PaymentMethod | null) {}

  get isLinePay() {
    return this.value === PAYMENT_METHODS.LINE_PAY;
  }

  get isCreditCard() {
    return this.value === PAYMENT_METHODS.CREDIT_CARD;
  }
}
