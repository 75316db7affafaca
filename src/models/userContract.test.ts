/*
 * Checks what a contract answers about payments, periods, gifts and cancellation, along with the
 * rides and allowances tied to it. The clock is frozen, so whether a period is over, running or
 * ahead depends only on the month numbers a test picks. Contracts are put together by contractOf
 * from month entries, which turns them into the JSON text that the model parses again. The last
 * two tables need no clock: they call static methods of Contract with plans and explicit dates.
 */
import { Contract } from './contract';
import type { ActivateData, ActivateLog, UserContractDetails } from './records/contract';
import type { RentalLogFields } from './records/rentalLog';
import { RentalLog } from './rentalLog';
import { UserRidePlan } from './ridePlan';
import { UserContract } from './userContract';

// Month indexes start at 0, so this is noon on 15 March 2024: month(2) is over, month(3) runs and
// month(4) lies ahead.
beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 15, 12) }));
afterEach(() => jest.useRealTimers());

/** The period of one month of 2024; each month's allowance has the id 100 + month. */
const month = (number: number, fields: Partial<ActivateData> = {}): ActivateData => ({
  idx: number,
  date: `2024/0${number}/01`,
  isPaid: true,
  isActivated: true,
  ridePlanDuration: [`2024/0${number}/01`, `2024/0${number + 1}/01`],
  activatedUserRidePlanId: 100 + number,
  ...fields,
});
/**
 * The periods are spread in last and win over any activateDatas in details. The contract is
 * active, which decides whether its running period is held back from the ride list.
 */
const contractOf = (activateDatas: ActivateData[], logs: ActivateLog[] = [], details: UserContractDetails = {}) =>
  new UserContract({
    id: 4,
    isActive: true,
    details: JSON.stringify({ ...details, activateDatas }),
    activateLogs: JSON.stringify(logs),
  });

// With no instalments there is nothing unpaid, so the contract counts as paid up although it has 0
// instalments.
test('a contract built from nothing has no periods, no payments and no end', () => {
  const contract = new UserContract();
  expect(contract).toMatchObject({
    id: null,
    contractId: null,
    isFinishPayContract: true,
    contractInstallment: 0,
    isAutoRenewCanceledOrTerminated: false,
  });
  expect([contract.getActivatedPeriod(), contract.getNextPayDate()]).toEqual([[null, null], '']);
});

// On 15 March the unpaid April instalment is the first one ahead. February's unpaid one is already
// past, so the end of the running March period answers instead. January and February alone leave
// no running period, hence the empty text.
test.each<[string, ActivateData[], string]>([
  [
    'an unpaid instalment ahead',
    [month(2), month(3), month(4, { isPaid: false }), month(5, { isPaid: false })],
    '2024/04/01',
  ],
  ['an unpaid one behind counts no more', [month(2, { isPaid: false }), month(3)], '2024/04/01'],
  ['all paid', [month(2), month(3)], '2024/04/01'],
  ['all over', [month(1), month(2)], ''],
])('next pay date: %s', (_, activateDatas, expected) => {
  expect(contractOf(activateDatas).getNextPayDate()).toBe(expected);
});

// March is a gift, April starts after now and May was never activated, which leaves 1 and 2. A
// termination on 1 February also drops the instalment of that very day, because the comparison is
// strict.
test('bills the instalments that began before the contract was terminated, or before now', () => {
  const periods = [month(1), month(2), month(3, { isGift: true }), month(4), month(5, { isActivated: false })];
  const idsOf = (contract: UserContract) => contract.validActivateDatas.map(({ idx }) => idx);
  expect(idsOf(contractOf(periods))).toEqual([1, 2]);
  expect(idsOf(contractOf(periods, [{ terminated: { date: '2024/02/01' } }]))).toEqual([1]);
});

// The unpaid gift neither blocks the paid-up state nor adds to the count, so February is the
// single instalment.
test('counts instalments and payments without the gifts', () => {
  const contract = contractOf([month(1, { isGift: true, isPaid: false }), month(2)]);
  expect(contract).toMatchObject({
    isFinishPayContract: true,
    contractInstallment: 1,
    isSingleInstallmentContract: true,
  });
});

// April isn't activated, so offset 0 means March. Offset -3 steps before January, the first of the
// three, and gives null.
test('finds activated periods from the latest one back', () => {
  const contract = contractOf([month(1), month(2), month(3), month(4, { isActivated: false })]);
  expect(contract.getActivatedPeriod()).toEqual(['2024/03/01', '2024/04/01']);
  expect(contract.getActivatedPeriod(-1)).toEqual(['2024/02/01', '2024/03/01']);
  expect([contract.getActivatedUserRidePlanId(-2), contract.getActivatedUserRidePlanId(-3)]).toEqual([101, null]);
});

// Allowance 101 belongs to January, which is over, and collects rides 1 and 3. Ride 2 used 103 of
// the running March and is left out, and February had no rides.
test('lists the rides of finished periods', () => {
  const ride = (id: number, userRidePlanId: number) =>
    new RentalLog({ id, lastRentalStartedAt: new Date(), bill: JSON.stringify({ userRidePlanId }) });
  const rides = [ride(1, 101), ride(2, 103), ride(3, 101)];
  const listed = contractOf([month(1), month(2), month(3)]).getRentalLogsInContractsActivatedDatas(rides);
  expect(listed.map(({ idx, rentalLogs }) => [idx, rentalLogs.map(({ id }) => id)])).toEqual([[1, [1, 3]]]);
});

test('reads a cancellation from changed details and from the log', () => {
  const contract = contractOf([month(3)]);
  // The old details are parsed here before the text is replaced, so the next expectation also
  // proves that the getter doesn't hold on to the earlier parse.
  contract.setDetails({ ...contract.detailsObject, autoRenewCanceled: true });
  expect(contract.isAutoRenewCanceled).toBe(true);
  // In order: cancelled through details, terminated through the log, neither of them, and no
  // contract at all.
  const records = [contract, contractOf([], [{ terminated: { date: '2024/02/01' } }]), contractOf([]), undefined];
  expect(records.map((record) => UserContract.isUserContractAutoRenewCanceledOrTerminated(record))).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

// The gifts sit in the details of the joined contract, not in those of the record. Two months and
// one week are written one after the other with no separator. Ride 9 is in the paid list, ride 10
// in none.
test('names the length of the gifts and the card that paid a ride', () => {
  const details = { giftRidePlans: [{ type: 'Month' }, { type: 'Month' }, { type: 'Week' }] } as const;
  const activateLogs = JSON.stringify([
    { payForActivate: {} },
    { payUnpaidContractRentalBill: { paidRentalLogs: [8, 9], lastFour: '4242' } },
  ]);
  const contract = new UserContract({ contract: { id: 2, details: JSON.stringify(details) }, activateLogs });
  expect([contract.contractId, contract.giftRidePlanChineseLength]).toEqual([2, '2 個月1 週']);
  expect([9, 10].map((id) => contract.getPaidRentalLogCardLastFour(id))).toEqual(['4242', '']);
});

// The running period starts on 1 March. A ride that ended at exactly that instant is outside, and
// so is one without an end.
test.each([
  ['inside', new Date(2024, 2, 2), true],
  ['at its start', new Date(2024, 2, 1), false],
  ['still running', null, false],
])('a ride that ended %s belongs to the running period: %s', (_, lastRentalEndedAt, expected) => {
  const ride: RentalLogFields = { id: 1, lastRentalStartedAt: new Date(), lastRentalEndedAt };
  expect(new RentalLog(ride).isBetweenRunningUserContract(contractOf([month(2), month(3)]))).toBe(expected);
});

test('an allowance knows gifts, low minutes and what it saved', () => {
  const plan = new UserRidePlan({ id: 7, remainingMinutes: 100, ridePlan: { planMinutes: 300 } });
  // 100 minutes left is still enough and 99 is too low, so the boundary lies between them.
  expect([plan.hasAlreadyUsedRidePlan, plan.isAlreadyBelowStandard]).toEqual([true, false]);
  expect(new UserRidePlan({ ...plan, remainingMinutes: 99 }).isAlreadyBelowStandard).toBe(true);
  // Only a gift that covers today counts: March does, February is over.
  expect(
    [[month(3, { isGift: true })], [month(2, { isGift: true })]].map((periods) =>
      plan.getIsGiftContract(contractOf(periods)),
    ),
  ).toEqual([true, false]);

  const bills = [{ rentalCostWithoutContract: 30, rentalCost: 12 }, { rentalCost: 5 }];
  const rides = bills.map(
    (bill, id) =>
      new RentalLog({ id, lastRentalStartedAt: new Date(), bill: JSON.stringify({ ...bill, userRidePlanId: 7 }) }),
  );
  // The first ride saved 30 - 12 = 18. The second has no price without contract and adds nothing.
  expect(plan.getSavedCost(rides)).toBe(18);
});

const oldPlan = { actualPayPrice: 1200, details: '{"deprecated":true}' };
const newPlan = { planMinutes: 300 };

// Deprecated plans are named by price and number of instalments, the others by their minutes,
// whatever the number.
test.each([
  [oldPlan, 1, '1200 月租'],
  [oldPlan, 3, '1200 三個月'],
  [oldPlan, 6, '1200 半年'],
  [oldPlan, 12, '1200 一年'],
  [newPlan, 3, '300 分鐘月用量'],
])('names the contract of %p with %p instalments', (plan, installments, expected) => {
  expect(Contract.getShowName(plan, installments)).toBe(expected);
  // A name of the rider's own replaces the computed one for both kinds of plan, and the prefix and
  // suffix go around it.
  expect(Contract.getShowName(plan, installments, '通勤', { prefixText: '「', suffixText: '」' })).toBe('「通勤」');
});

// Months are added step by step. From 31 January five further instalments reach 30 June, the gift
// month 30 July and the two weeks 13 August. Adding six months at once would keep the 31st and end
// on 14 August.
test.each([
  ['other plans end with their first period', newPlan, { installments: 6 }, [2024, 0, 31]],
  [
    'instalments, then gifts',
    oldPlan,
    { installments: 6, giftRidePlans: [{ type: 'Month' }, { type: 'TwoWeeks' }] },
    [2024, 7, 13],
  ],
  ['no instalments', oldPlan, {}, [2024, 0, 31]],
  ['a shorter month', oldPlan, { installments: 2 }, [2024, 1, 29]],
] as const)('contract end: %s', (_, plan, details, [year, monthIndex, day]) => {
  // The last argument is the end of the first period, so it comes back unchanged when nothing
  // extends the contract.
  const end = Contract.getEndDate(plan, { details: JSON.stringify(details) }, new Date(2024, 0, 31));
  expect(end).toEqual(new Date(year, monthIndex, day));
});
