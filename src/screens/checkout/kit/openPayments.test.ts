/*
 * Accounts 7 and 8 keep a note for the same subject: 8 must not find the one of 7, and forgetting
 * its own must leave that one in place.
 */
import '@/testing/cleanUp';
import { findOpenPayment, forgetOpenPayment, keepOpenPayment } from './openPayments';

test('a payment is remembered for the rider who made it, and for no other one on the phone', async () => {
  await keepOpenPayment({ subject: 'contract/112', bookedBefore: 1 }, 7);
  expect(await findOpenPayment('contract/112', 8)).toBeUndefined();

  await keepOpenPayment({ subject: 'contract/112', bookedBefore: 2 }, 8);
  await forgetOpenPayment('contract/112', 8);
  expect(await findOpenPayment('contract/112', 7)).toMatchObject({ bookedBefore: 1 });
});
