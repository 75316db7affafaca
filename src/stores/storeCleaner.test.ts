/*
 * Puts a single cleaner in place of the list; it notes the session number at the moment it runs.
 */
import { getSessionNumber, StoreCleanerInvoker } from './storeCleaner';

test('the old session is over before the first store is emptied, whichever that is', () => {
  const seen: number[] = [];
  StoreCleanerInvoker.storeCleaners = [() => seen.push(getSessionNumber())];
  const before = getSessionNumber();
  StoreCleanerInvoker.clear();
  expect(seen).toEqual([before + 1]);
});
