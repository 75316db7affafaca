import type { ReactElement } from 'react';
import type { PaymentMethod } from '@/constants/app';
import type { Payment } from '@/hooks/mutations/payment';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import type { ScreenRoute } from '@/navigation/screenParams';

/** What the service has booked. Only a new `id` is a new payment: the rest of a contract's record changes by itself. */
export type Booking<Receipt> = { id: string | number; receipt: Receipt };

/** What `usePaymentRun` makes a `CheckoutAction` of. */
export type Purchase<Receipt> = {
  /** What is paid for, the same text at each visit: 'ride/SCOOTER/57', 'contract/112', 'fine/9'. */
  subject: string;
  /** 'card': LINE Pay neither counts nor shows. 'none': nothing is charged here. */
  paidBy: 'any' | 'card' | 'none';
  /**
   * A receipt: paid already. 'ask again': the price has risen, another press decides. Throws: nothing is sent, and
   * `next.refused` gets the reason.
   */
  prepare?: () => Promise<Receipt | 'ask again' | undefined>;
  /**
   * `paymentOf` one of the paying writes. Paid, but the answer lacks the receipt (a plan for 0 dollars by LINE Pay):
   * 'unknown', and `lastBooked` brings it.
   */
  send: (method: PaymentMethod) => Promise<Payment<Receipt>>;
  /**
   * The newest booking of the subject at the service, read afresh: a ride's log once it is paid, a fine's penalty once
   * it is satisfied. Left out where a repeat does no harm.
   */
  lastBooked?: () => Promise<Booking<Receipt> | null>;
  /**
   * Its id before the first try, from loaded data, never from a placeholder; undefined while that isn't there. The
   * context keeps it for later visits. Rides and fines are paid once and don't have the member.
   */
  bookedBefore?: Booking<Receipt>['id'] | null;
  /** Tried after the payment; decides nothing. */
  afterwards?: () => Promise<unknown>;
};

export type CheckoutStatus<Receipt> = {
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  /** Perhaps paid, and the service can't be asked: `onConfirm` looks again and sends nothing. */
  isUnknown: boolean;
  /** Its page has been asked for, and nothing is paid yet: the rider may still want another method. */
  isAtLinePay?: boolean;
  /** Paid on LINE Pay's page: its landing has the receipt. */
  paidTradeId?: string;
  /** Why it was refused, for the failure screen. */
  error?: unknown;
  data?: Receipt;
};

/** The paying half of a checkout. `usePaymentRun` makes it; one that only leads on is written by hand. */
export type CheckoutAction<Receipt> = Pick<Purchase<Receipt>, 'subject' | 'paidBy'> & {
  onConfirm: () => void;
  isConfirmable: boolean;
  checkoutStatus: CheckoutStatus<Receipt>;
  /** The method in force. */
  userPaymentMethod?: PaymentMethod;
  /** Asks whether an earlier payment has gone through meanwhile. */
  look?: () => void;
};

/** LINE Pay's one-time text for a payment. */
export type PrimeState = { prime: string | null; isWaitingPrime: boolean; setPrime: (prime: string | null) => void };

/** All else in which two paying screens differ. `CheckoutFrame` does the rest. */
export type Checkout<Receipt> = {
  action: CheckoutAction<Receipt>;
  /** Without `goBack` there is no way back, as right after a return. */
  header: { title: string; faq: 'RIDE' | 'CONTRACT' | 'MEMBER'; goBack?: () => void };
  callout?: string;
  photoCard?: ReactElement;
  fields: CheckoutFieldGroup[];
  /**
   * `onPress`: a gate before `action.onConfirm`, such as the photo. `isReady`: false while nobody knows what is to pay,
   * such as without the rider's coupons.
   */
  confirm: { text: string; payload: object; onPress?: () => void; isReady?: boolean };
  /** A ride for 0 dollars or under an old plan: no method row while the method is verified. 'none' never has one. */
  hidesMethod?: boolean;
  /** Of `useTappayPrimeStore`, where LINE Pay can pay. */
  prime?: PrimeState;
  next: { paid: (receipt: Receipt) => ScreenRoute; refused: (reason: unknown) => ScreenRoute };
};
