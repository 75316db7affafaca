import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { useSelfPaymentRecord } from '@/hooks/queries/userQueryHooks';
import type { PaymentRecordRecord } from '@/models/records/payment';
import { storage } from '@/platform/storage';
import { wait } from '@/utils/wait';

/** Whoever has given up there doesn't wait long: the checkout asks on. */
const BOOKED_WITHIN_MS = 3000;
const ASK_AGAIN_MS = 1000;

/**
 * The payment of the trade that the device keeps, or null. The rider is often back before it is booked: until it is
 * paid, or the time is up, it is asked for again.
 */
export async function readLinePayPayment(): Promise<PaymentRecordRecord | null> {
  if (!(await storage.getItem(LINE_PAY_TRADE_ID))) return null;
  const end = Date.now() + BOOKED_WITHIN_MS;
  for (;;) {
    // A read that fails says nothing about the payment.
    const record = await useSelfPaymentRecord.fetchQuietly(LINE_PAY_TRADE_ID).catch(() => null);
    if (record?.isSuccess || Date.now() >= end) return record;
    await wait(ASK_AGAIN_MS);
  }
}
