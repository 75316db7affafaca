/*
 * Checks which coin changes pass each filter and what a row says about them, with one set of
 * records and two rides shared by the tests.
 */
import type { TransactionLogRecord } from '@/models/records/payment';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { RentalLogsFactory } from '@/models/rentalLog';
import { coinRecords } from './coinRecords';

/**
 * Months count from 0, so 2 is March; the hour is local time.
 */
const at = (hour: number) => new Date(2026, 2, 5, hour).toISOString();
const record = (id: number, type: string, points: number | null, description: string | null = null) =>
  ({ id, type, points, description, createdAt: at(8) }) as TransactionLogRecord;

/**
 * Records 3 and 4 have no points and drop out of every filter. Refund is neither used nor got, so
 * record 5 shows under "all" alone.
 */
const records = [
  record(1, 'Deduct', 15),
  record(2, 'Mission', 10, '每日任務'),
  record(3, 'Mission', 0),
  record(4, 'Deposit', null),
  record(5, 'Refund', 3),
  record(6, 'RidePlanDiscount', 7, '方案折抵'),
];
const rides = RentalLogsFactory.createRentalLogs([
  { id: 1, transactionLogId: 1, lastRentalEndedAt: at(9) } as unknown as RentalLogFields,
  // Still under way, and paid with no coins.
  { id: 2, transactionLogId: null, lastRentalEndedAt: null } as unknown as RentalLogFields,
]);

test.each([
  ['all', [1, 2, 5, 6]],
  ['used', [1, 6]],
  ['got', [2]],
] as const)('the kind "%s"', (filter, ids) => {
  expect(coinRecords(records, rides, filter).map(({ id }) => id)).toEqual(ids);
});

// Record 1 was created at 08:00 but shows 09:00, the end of the ride that points to it.
test('a row tells what the coins were for, when, and how many', () => {
  const [deduct, mission, refund] = coinRecords(records, rides, 'all');
  expect(deduct).toMatchObject({ description: '騎乘折抵', time: '2026/03/05 09:00', amount: '-15', isUsed: true });
  expect(mission).toMatchObject({ description: '每日任務', time: '2026/03/05 08:00', amount: '+10', isUsed: false });
  expect(refund).toMatchObject({ description: '', amount: '+3' });
});
