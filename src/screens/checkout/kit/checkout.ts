import type { ReactElement } from 'react';
import type { PaymentMethod } from '@/constants/app';
import type { Payment } from '@/hooks/mutations/payment';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import type { ScreenRoute } from '@/navigation/screenParams';

/** What the service has booked. Only a new `id` is a new payment: the rest of a contract's record changes by itself. */
export type Booking<Receipt> = {
  id: string | number;
  receipt: Receipt;
};

/** What `usePaymentRun` makes a `CheckoutAction` of. */
export type Purchase<Receipt> = {
  /** What is paid for, the same text at each visit: 'ride/SCOOTER/57', 'contract/112', 'fine/9'. */
  subject: string;
  /** For things of which only one is sold at a time, such as plans: none while another one may have been bought. */
  group?: string;
  /** 'card': LINE Pay neither counts nor shows. 'none': nothing is charged here. */
  paidBy: 'any' | 'card' | 'none';
  /**
   * It can be bought again: what an earlier visit has paid is no receipt for a new press. Left out for what is paid
   * once, such as a ride: any booking is the receipt there.
   */
  isRepeatable?: boolean;
  /** The payment says which card it charges. Others take the one that the account has chosen by then. */
  namesCard?: boolean;
  /**
   * Reads afresh what the page has rendered its price from. A receipt: paid already. 'ask again': the price has risen,
   * another press decides. 'told': the rider knows why nothing is sent. Where it can't be read the rider is told, and stays.
   */
  check?: () => Promise<Receipt | 'ask again' | 'told' | undefined>;
  /** What has to be done or allowed before the payment. `next.refused` gets the reason of a refusal. */
  prepare?: () => Promise<unknown>;
  /**
   * `paymentOf` one of the paying writes. Paid, but the answer lacks the receipt (a plan for 0 dollars by LINE Pay):
   * 'unknown', and `lastBooked` brings it.
   */
  send: (method: PaymentMethod) => Promise<Payment<Receipt>>;
  /**
   * The newest booking of the subject at the service, read afresh: a ride's log once it is paid, a fine's penalty once
   * it is satisfied. It is asked for others of the group too. Left out where a repeat does no harm.
   */
  lastBooked?: (subject: string) => Promise<Booking<Receipt> | null>;
  /** Tried after the payment, again where that is found later. The receipt doesn't wait for it. */
  afterwards?: () => Promise<unknown>;
};

export type CheckoutStatus<Receipt> = {
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  /** Perhaps paid, and the service hasn't said so yet: `onConfirm` looks again and sends nothing. */
  isUnknown: boolean;
  /** Of a change: its last press got no answer, and another one ends it. */
  isUnfinished?: boolean;
  /** Its page has been opened, and nothing is booked yet: the rider may go there again, or want another method. */
  isAtLinePay?: boolean;
  /** `onConfirm` opens that page once more, and asks for no other. */
  isPageLeft?: boolean;
  /** From the press on what the page shows is what the rider has agreed to. */
  isAgreed?: boolean;
  /** Paid on LINE Pay's page: its landing has the receipt. */
  paidTradeId?: string;
  /** An earlier visit has bought it. The rider is told; then the next press buys. */
  isBoughtEarlier?: boolean;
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
  /** The rider has read of the earlier purchase. */
  onToldEarlier?: () => void;
};

/** LINE Pay's one-time text for a payment. */
export type PrimeState = { prime: string | null; isWaitingPrime: boolean; setPrime: (prime: string | null) => void };

/** All else in which two paying screens differ. `CheckoutFrame` does the rest. */
export type Checkout<Receipt> = {
  action: CheckoutAction<Receipt>;
  /** Without `goBack` there is no way back, as right after a return. */
  header: { title: string; faq: 'RIDE' | 'CONTRACT' | 'MEMBER'; goBack?: () => void };
  callout?: string;
  /** Below the callout. */
  notice?: ReactElement;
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
