/*
 * Checks how contracts and rides become charges and minute records, and what the payment line says
 * about them. Small builders make the data around contract 57, whose periods begin on 20 January
 * 2026, and feed it as JSON to the real models, so parsing is covered as well. The expected values
 * follow from the builders' defaults, so a change to those touches many tests at once.
 */
import { render, screen } from '@testing-library/react-native';
import type { ActivateData, ActivateLog, UserContractDetails } from '@/models/records/contract';
import type { RidePlanRecord } from '@/models/records/plan';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { RentalLog } from '@/models/rentalLog';
import { UserContract } from '@/models/userContract';
import {
  getContractsRentalTransactions,
  getContractsTopUpTransactions,
  getContractsTransactions,
  monthsOfTransactions,
} from './contractTransactions';
import { getMinuteRecords, type MinuteRecordFilter } from './minuteRecords';
import { TransactionPaymentInfo } from './TransactionListItem';

/**
 * Months count from 1 here. Eight o'clock in the phone's own time keeps the calendar day the same
 * when it is formatted locally again.
 */
const day = (month: number, date: number) => new Date(2026, month - 1, date, 8).toISOString();

/**
 * One plan for each kind: 12 without details is MONTHLY, 21 is hourly and 31 is deprecated and
 * named by its price.
 */
const ridePlans: RidePlanRecord[] = [
  { id: 12, planMinutes: 300 },
  { id: 21, planMinutes: 180, details: JSON.stringify({ isHourly: true }) },
  { id: 31, actualPayPrice: 299, details: JSON.stringify({ deprecated: true }) },
];

/**
 * The index moves everything along: period 0 runs from 20 January to 20 February under id 100,
 * period 1 from 20 February to 20 March under id 101.
 */
const period = (idx: number, more: Partial<ActivateData> = {}): ActivateData => ({
  idx,
  date: day(1 + idx, 20),
  isPaid: true,
  isActivated: true,
  ridePlanDuration: [day(1 + idx, 20), day(2 + idx, 20)],
  activatedUserRidePlanId: 100 + idx,
  ridePlanId: 12,
  amount: 349,
  lastFour: '4242',
  ...more,
});
/**
 * An activation log with nothing but an order, as far as the charge's date needs it.
 */
const charge = (orderId: string, date: string, paymentSuccess = true): ActivateLog => ({
  payForActivate: { orderId, date, paymentSuccess },
});
/**
 * Details and logs are passed as strings because UserContract parses them itself.
 */
const contract = (activateDatas: ActivateData[], activateLogs: ActivateLog[], details: UserContractDetails = {}) =>
  new UserContract({
    id: 57,
    createdAt: day(1, 19),
    details: JSON.stringify({ activateDatas, ...details }),
    activateLogs: JSON.stringify(activateLogs),
  });

// Only the third entry counts for period 0: the first has another order id, the second failed, and
// the fourth comes after a match.
test('a period is charged by its own successful order', () => {
  const logs = [
    charge('c57_a-0', day(1, 1)),
    charge('c-57_a-0', day(1, 2), false),
    charge('c-57_a-0', day(1, 3)),
    charge('c-57_a-0', day(1, 4)),
  ];
  // Periods 2 and 3 are dropped, one for not being paid and one for not being activated. The gift
  // stays, with an amount of 0.
  const periods = [
    period(0),
    period(1),
    period(2, { isPaid: false }),
    period(3, { isActivated: false }),
    period(4, { isGift: true, amount: 0 }),
  ];
  // An array in toMatchObject must have the same length, so this also proves that the other two
  // are gone.
  expect(getContractsTransactions([contract(periods, logs)], ridePlans)).toMatchObject([
    {
      date: day(1, 3),
      name: '300 分鐘月用量方案扣款',
      ridePlanDuration: ['2026/01/20', '2026/02/20'],
      userRidePlanId: 100,
    },
    // Without an entry of its own.
    { date: day(2, 20), userRidePlanId: 100 },
    { date: '2026/01/19 08:00:00', isGift: true, amount: 0 },
  ]);
  // The same periods without any log give no charges at all.
  expect(getContractsTransactions([contract(periods, [])], ridePlans)).toEqual([]);
});

test.each([
  [21, 'IS_HOURLY', '180 分鐘月用量悠遊券扣款'],
  [31, 'DEPRECATED', '299 月租方案扣款'],
  // Not in the catalogue, or not loaded yet.
  [99, 'MONTHLY', '0 分鐘月用量方案扣款'],
])('a charge for plan %i is of the kind %s', (ridePlanId, contractBillType, name) => {
  // One payForActivate entry is needed for the contract to be listed at all; its date isn't
  // checked here.
  const owned = contract([period(0, { ridePlanId })], [charge('', day(1, 1))]);
  expect(getContractsTransactions([owned], ridePlans)).toMatchObject([{ contractBillType, name }]);
});

test('top-ups that were paid bear the first period’s days', () => {
  // Each top-up costs 80 and was charged on 25 February, outside the first period, so the two
  // can't be mixed up below.
  const topUp = (minutes: number, paymentSuccess: boolean) => ({
    payForTopUp: { minutes, price: 80, date: day(2, 25), paymentSuccess },
  });
  const transactions = getContractsTopUpTransactions([
    contract([period(0), period(1)], [topUp(60, true), topUp(30, false)]),
  ]);
  expect(transactions).toMatchObject([
    { name: '60 分鐘加值扣款', amount: 80, ridePlanDuration: ['2026/01/20', '2026/02/20'], date: day(2, 25) },
  ]);
});

/**
 * Fields of `bill` override the plan id 100. A null bill is passed on as null, for a ride that has
 * none.
 */
const ride = (id: number, isPaid: boolean, bill: object | null, endedAt = day(1, 25)) =>
  new RentalLog({
    id,
    isPaid,
    scootersInfoId: 1,
    lastRentalEndedAt: new Date(endedAt),
    bill: bill && JSON.stringify({ userRidePlanId: 100, ...bill }),
  } as RentalLogFields);

test('rides beyond a plan: paid and unpaid ones apart, under the card of the last', () => {
  // The payment entry names ride 1 alone, so ride 2, the last one paid, has no card of its own.
  const owned = contract(
    [period(0), period(1)],
    [{ payUnpaidContractRentalBill: { paidRentalLogs: [1], lastFour: '1111' } }],
  );
  // Rides 1 and 2 add up to 20 + 5 = 25. Ride 3 is unpaid and gets an entry of its own, even at 0.
  // Ride 4 belongs to the next period, costs nothing and gives no entry.
  const rides = [
    ride(1, true, { rentalCost: 20 }),
    ride(2, true, { rentalCost: 5 }),
    ride(3, false, {}),
    ride(4, true, { userRidePlanId: 101, rentalCost: 0 }),
  ];
  // Each id holds the contract, the period's index and whether it was paid. The date is the end of
  // period 0.
  expect(getContractsRentalTransactions([owned], rides, ridePlans)).toMatchObject([
    { id: '57_0_true', amount: 25, lastFour: '', rentalLogCount: 2, date: day(2, 20), contractBillType: 'MONTHLY' },
    { id: '57_0_false', amount: 0, rentalLogCount: 1 },
  ]);
});

test('charges are sorted by their instants and stand under the month in which their period began', () => {
  const transaction = {
    name: '',
    amount: 1,
    contractBillType: 'MONTHLY',
    userContractId: 1,
    userRidePlanId: 1,
  } as const;
  // `begun` decides the heading and `date` the order, so each can be varied alone.
  const listed = (key: string, begun: string, date: string) => ({
    ...transaction,
    key,
    date,
    ridePlanDuration: [begun, ''] as [string, string],
  });
  const months = monthsOfTransactions(
    [
      listed('a', '2026/01/20', '2026-02-02T00:00:00.000Z'),
      // Written on the phone, in its own time: three hours earlier.
      listed('gift', '2026/03/01', '2026/02/02 05:00:00'),
      { ...listed('old', '2026/01/20', '2026-02-03T00:00:00.000Z'), contractBillType: 'DEPRECATED' },
      listed('b', '2026/01/20', '2026-01-20T00:00:00.000Z'),
    ],
    'MONTHLY',
  );
  // "a" precedes "b" by date within January, "gift" goes under March although it was charged in
  // February, and "old" is filtered out by kind.
  expect(months.map(([month, ofMonth]) => [month, ofMonth.map(({ key }) => key)])).toEqual([
    ['2026 年 1 月', ['a', 'b']],
    ['2026 年 3 月', ['gift']],
  ]);
});

// The third row shows that an amount of 0 hides both card and Line Pay. The last two differ in
// that a known but blank card still renders a line.
test.each([
  [{ paymentMethod: 'linePay', amount: 299 }, 'Line Pay 實付'],
  [{ lastFour: '4242', amount: 20 }, '扣款方式 信用卡 (末四碼 4242)'],
  [{ lastFour: '4242', paymentMethod: 'linePay', amount: 0 }, ''],
  [{ lastFour: '', amount: 20 }, ''],
  [{ amount: 20 }, null],
])('paid by %p: %p', (transaction, text) => {
  render(<TransactionPaymentInfo transaction={transaction} />);
  // null means that nothing is rendered, which a text query couldn't tell from a wrong text.
  if (text === null) expect(screen.toJSON()).toBeNull();
  else expect(screen.getByText(text)).toBeOnTheScreen();
});

/**
 * JSON drops an undefined description but keeps null, so the two reach the parser as different
 * entries.
 */
const added = (minutesAdded: number, addedDate: string, description?: string | null): ActivateLog => ({
  addRemainingMinutes: { minutesAdded, addedDate, description },
});
/**
 * Of the gains only 15, 60 and 9 qualify; the others fail by description, amount or date. Of the
 * rides only the first does: the second used 0 minutes, the third belongs to plan 101 and the
 * fourth has no bill.
 */
const known = {
  userContractId: 57,
  userRidePlanId: 100,
  userContracts: [
    contract(
      [period(0), period(1)],
      [
        added(15, day(1, 22), null),
        added(60, day(1, 23), 'topUp'),
        added(9, day(1, 24), 'Retrive Latest Remaining Minutes while Purchase'),
        added(1, day(1, 24), 'something else'),
        added(2, day(1, 24)),
        added(0, day(1, 24), 'topUp'),
        // On the bound of the first period, and after it.
        added(3, day(1, 20), 'topUp'),
        added(4, day(3, 1), 'topUp'),
      ],
    ),
  ],
  rentalLogs: [
    ride(1, true, { remainingMinutesToBeAppliedToTotalTime: 12 }),
    ride(2, true, { remainingMinutesToBeAppliedToTotalTime: 0 }),
    ride(3, true, { remainingMinutesToBeAppliedToTotalTime: 5, userRidePlanId: 101 }),
    ride(4, true, null),
  ],
};

// Newest first: the ride of the 25th (12), then the gains of the 24th (9), 23rd (60) and 22nd
// (15). Without contracts the ride remains.
test.each<[MinuteRecordFilter, Partial<typeof known> | { userRidePlanId: null }, number[]]>([
  ['all', {}, [12, 9, 60, 15]],
  ['used', {}, [12]],
  ['got', {}, [15]],
  ['top_up', {}, [9, 60]],
  ['all', { userRidePlanId: null }, []],
  ['all', { userContracts: [] }, [12]],
])('minutes of the kind "%s" with %p', (filter, more, minutes) => {
  // The overrides go into a new object, so the shared data stays the same for every row.
  expect(getMinuteRecords({ ...known, ...more }, filter).map((record) => record.minutes)).toEqual(minutes);
});
