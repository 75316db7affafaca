import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { storage } from '@/platform/storage';

export type LinePayTrade = { rec_trade_id?: string; payment_url?: string };

/**
 * The rider pays on a page outside the app, opened from `paymentUrl`. The trade's id stays on the device: it is how
 * the app learns, once it is back in front, whether they did.
 */
export async function openLinePayTrade(
  trade: LinePayTrade | null | undefined,
): Promise<{ paymentUrl: string | undefined }> {
  if (trade?.rec_trade_id) await storage.setItem(LINE_PAY_TRADE_ID, String(trade.rec_trade_id));
  return { paymentUrl: typeof trade?.payment_url === 'string' ? trade.payment_url : undefined };
}
