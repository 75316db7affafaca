/*
 * Only null or undefined passes; an empty object still counts as waiting.
 */
import { UserUnCheckoutChecker } from './userUnCheckoutChecker';

test('any returned machine left in the metadata waits for its payment', () => {
  expect([undefined, null, {}].map((meta) => new UserUnCheckoutChecker(meta).isValid)).toEqual([true, true, false]);
});
