import { refusalCode, requestOf } from '@/api/errorRecord';
import type { LinePayTrade } from './linePay';

/** How a payment ended, whatever was paid and by which means. */
export type Payment<Receipt> =
  | { kind: 'paid'; receipt: Receipt }
  /** LINE Pay's page, still to be opened. */
  | { kind: 'opened'; tradeId: string; paymentUrl: string }
  /** What the service said, for the failure screen. */
  | { kind: 'refused'; reason: unknown }
  /** No answer, a page, a status from 500 on, an empty reply, a trade without a page: perhaps paid. */
  | { kind: 'unknown' };

/** What the replies of the paying writes have in common. */
type Reply = LinePayTrade & {
  success?: boolean;
  /** Every write by LINE Pay has this member; it is empty when there is no page. */
  paymentUrl?: string;
  /** The trade of a ride. */
  result?: LinePayTrade | null;
  /** Old bills are charged one by one. */
  payUnpaidActivateDataResult?: { paymentSuccess?: boolean }[] | null;
};

const isEmpty = (reply: unknown) => !reply || (typeof reply === 'object' && Object.keys(reply).length === 0);

function paymentOfReply<Receipt>(receipt: Receipt): Payment<Receipt> {
  // Some writes answer the whole response.
  const reply = ('config' in Object(receipt) ? (receipt as { data?: unknown }).data : receipt) as Reply;
  if (isEmpty(reply)) return { kind: 'unknown' };

  if ('paymentUrl' in Object(reply)) {
    const tradeId = reply.rec_trade_id ?? reply.result?.rec_trade_id;
    if (reply.paymentUrl) return { kind: 'opened', tradeId: String(tradeId ?? ''), paymentUrl: reply.paymentUrl };
    if (tradeId) return { kind: 'unknown' };
  }
  const isLeftOpen = reply.payUnpaidActivateDataResult?.some((bill) => bill?.paymentSuccess === false);
  if (reply.success === false || isLeftOpen) return { kind: 'refused', reason: reply };
  return { kind: 'paid', receipt };
}

function paymentOfError(error: unknown): Payment<never> {
  const code = refusalCode(error);
  // An error of our own says nothing of a payment that may be on its way.
  if (code === null) return { kind: 'unknown' };
  const { data } = requestOf(error) as { data?: unknown };
  return { kind: 'refused', reason: typeof data === 'object' && data !== null ? data : { error: code } };
}

/**
 * How a paying write ended. It never throws, and checkouts go by it alone: a write's own `isSuccess` is also true for
 * an empty reply, and its `isError` for a payment that went through without a word.
 *
 *     const payment = await paymentOf(checkout.mutateAsync({ type, payload }));
 */
export async function paymentOf<Receipt>(write: Promise<Receipt>): Promise<Payment<Receipt>> {
  return write.then(paymentOfReply, paymentOfError);
}
