import { defineNotes } from '../notes';

/**
 * A payment that was sent and whose end the rider hasn't seen: what to ask the service for. One for each try, so that a
 * page of LINE Pay that was left unpaid stays known beside the card that was charged after it.
 */
export type PaymentTry = {
  id: string;
  subject: string;
  /** Among these nothing else is sold while one may have been paid. */
  group: string;
  /** To the checkout, whose receipt this may become. */
  visit: string;
  sentAt: number;
  /** The newest booking of the subject before the try; null where it is paid once, or there was none. */
  bookedBefore: string | number | null;
  /** With LINE Pay, once its page is there. Nothing is taken before the rider pays on it. */
  tradeId?: string;
  /** What the press has found and the payment ends, such as a pause. */
  ends?: string | null;
  /** The rider has read of it: only what it ends is left. */
  isSeen?: true;
};

const DAY_MS = 86_400_000;
/** After a day the history has told how each of them ended. */
const isOld = ({ sentAt }: PaymentTry) => Date.now() - sentAt > DAY_MS;

// What a payment ends is still to be ended on whichever day the app is opened again.
const notes = defineNotes<PaymentTry>('payment', (one) => (isOld(one) || one.isSeen === true) && !one.ends);

export const paymentTries = {
  ...notes,
  find: async (accountId?: number | null) => (await notes.find(accountId)).filter((one) => !isOld(one) && !one.isSeen),
  /** The rider has seen its end. */
  endWith: (id: string, accountId?: number | null) =>
    notes.change(id, (known) => (known?.ends ? { ...known, isSeen: true } : null), accountId),
};

/** Its page of LINE Pay may still be paid. */
export const isPayable = (one: PaymentTry) => one.tradeId !== undefined && !isOld(one);

/** The payments that may have something left to end. `settle`: nothing of the kind is left of this one. */
export const findUnsettled = async (accountId?: number | null) =>
  (await notes.find(accountId)).filter(({ ends }) => ends);
export const settle = (one: PaymentTry, accountId?: number | null) => notes.keep({ ...one, ends: null }, accountId);

export const findTrade = async (tradeId: string) => (await paymentTries.find()).find((one) => one.tradeId === tradeId);

/** Once its receipt shows. */
export async function forgetTrade(tradeId: string) {
  const noted = await findTrade(tradeId);
  if (noted) await paymentTries.endWith(noted.id);
}
