/*
 * Checks who may have a contract refunded and which reason is given otherwise. The clock stands at
 * noon on 15 March 2024, since the answer depends on the calendar days since the purchase.
 */
import { RentalLogsFactory } from '../rentalLog';
import { UserContract } from '../userContract';
import { getRefundableState, isRefundable } from './refundability';

beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 15, 12) }));
afterEach(() => jest.useRealTimers());

/**
 * Id 5 is what a bill must name to count as a ride on this contract.
 */
const boughtAt = (createdAt: Date, details = {}) =>
  new UserContract({ id: 5, createdAt, details: JSON.stringify(details) });
const yesterday = new Date(2024, 2, 14, 22);
const billedTo = (userContractId: number) => ({ id: 1, bill: JSON.stringify({ userContractId }) });

test('not while riding: the ride has no bill yet, and its plan would end', () => {
  expect(isRefundable(boughtAt(yesterday), [], { isRiding: true })).toBe(false);
});

// 9 March is six calendar days back and passes. 8 March at 23:59 is seven, although only six and a
// half days have gone by. A ride without a bill blocks the refund only while it has no end time.
test.each([
  ['the evening before', boughtAt(yesterday), [], true],
  ['early on the sixth day before', boughtAt(new Date(2024, 2, 9, 0, 1)), [], true],
  ['late on the seventh day before', boughtAt(new Date(2024, 2, 8, 23, 59)), [], false],
  ['yesterday, and ridden on', boughtAt(yesterday), [billedTo(5)], false],
  [
    'yesterday, with rides on others or without a bill',
    boughtAt(yesterday),
    [billedTo(4), { id: 2, bill: null, lastRentalEndedAt: '2024-03-14T23:00:00+08:00' }],
    true,
  ],
  ['yesterday, and ridden on at this moment', boughtAt(yesterday), [{ id: 2, bill: null }], false],
  ['yesterday, by conversion', boughtAt(yesterday, { opts: { customStartTimeMillis: 1 } }), [], false],
  ['nobody knows when', new UserContract({ id: 5 }), [], false],
])('refundable when bought %s', (_, userContract, rides, expected) => {
  expect(isRefundable(userContract, RentalLogsFactory.createRentalLogs(rides as never), { isRiding: false })).toBe(
    expected,
  );
});

// When refused, a purchase still within the days counts as ridden; an older one has expired.
test.each([
  [true, new Date(2024, 2, 15), 'REFUNDABLE'],
  [false, new Date(2024, 2, 9, 0, 1), 'ALREADY_RIDDEN'],
  [false, new Date(2024, 2, 8, 23, 59), 'EXPIRED'],
])('refundable: %s, bought at %s: %s', (refundable, date, expected) => {
  expect(getRefundableState(refundable, date)).toBe(expected);
});
