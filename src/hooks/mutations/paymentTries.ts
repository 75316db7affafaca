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
  /** That page, as long as it may be opened once more. */
  paymentUrl?: string;
};

const DAY_MS = 86_400_000;

/** After a day the history has told how each of them ended. */
export const paymentTries = defineNotes<PaymentTry>('payment', ({ sentAt }) => Date.now() - sentAt > DAY_MS);

/** Once its receipt shows. */
export async function forgetTrade(tradeId: string) {
  const noted = (await paymentTries.find()).find((one) => one.tradeId === tradeId);
  if (noted) await paymentTries.forget(noted.id);
}
