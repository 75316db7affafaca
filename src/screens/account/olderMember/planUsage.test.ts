/*
 * Checks the rules that decide which parts of the plan page appear and how plans are tagged, named
 * and dated. The fixtures are real UserRidePlan and UserContract objects built from raw data with
 * JSON strings inside, so the models' own reading of those strings is tested along with the rules.
 */
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { nextPlanOf, planUsageOf, runningPlanName, runningPlanTag, validHours } from './planUsage';

const DAY_MS = 86_400_000;
/**
 * Counted from now, so that the second instalment below, from ten days ago to twenty days ahead,
 * is the running one on whatever day the tests run.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

/**
 * The times are built from local parts, where month 2 is March, and the test of validHours expects
 * the same clock times back.
 */
const planOf = (details: object) =>
  new UserRidePlan({
    id: 7,
    startDate: new Date(2026, 2, 5, 8, 30).toISOString(),
    endDate: new Date(2026, 2, 5, 14, 30).toISOString(),
    ridePlan: { id: 1, planMinutes: 600, actualPayPrice: 399, details: JSON.stringify(details) },
  } as unknown as ConstructorParameters<typeof UserRidePlan>[0]);
/**
 * These three differ in their details alone. The old plan counts as monthly too: the table below
 * expects a next charge for it.
 */
const old = planOf({ deprecated: true });
const monthly = planOf({});
const hourly = planOf({ isHourly: true });

/**
 * The arguments go to three places: isActive to the user's contract, isGift to the running
 * instalment, and whatever else is given to the details of the contract itself.
 */
const contractOf = ({ isActive = true, isGift = false, ...details }: Record<string, unknown> = {}) =>
  new UserContract({
    id: 3,
    isActive: !!isActive,
    details: JSON.stringify({
      activateDatas: [
        { idx: 0, date: inDays(-40), isPaid: true },
        { idx: 1, date: inDays(-10), isPaid: true, isGift, ridePlanDuration: [inDays(-10), inDays(20)] },
      ],
    }),
    contract: { id: 9, details: JSON.stringify(details) },
  });
const next = { id: 4, details: '{}', ridePlan: null } as unknown as Parameters<typeof nextPlanOf>[0];

// The four expected values are, in order: switch offered, has a plan, has a row for the next
// charge, can be terminated. In the last case the third is true although no contract is left,
// because the row then holds a fallback text and not null.
test.each([
  ['nothing', null, null, null, [false, false, false, false]],
  ['an old plan', old, contractOf(), null, [true, true, true, true]],
  ['an old plan and the next one', old, contractOf(), next, [false, true, true, true]],
  ['minutes by the month', monthly, contractOf(), null, [false, true, true, true]],
  ['an hourly pass', hourly, contractOf(), null, [false, true, false, true]],
  ['a plan that cannot be terminated', old, contractOf({ disableTerminate: true }), null, [true, true, true, false]],
  ['minutes left of a contract that is gone', old, null, null, [true, true, true, true]],
])('with %s', (_, activatedUserRidePlan, runningUserContract, nextRunUserContract, expected) => {
  const usage = planUsageOf({ activatedUserRidePlan, runningUserContract, nextRunUserContract });
  expect([usage.isSwitchOffered, usage.hasPlan, usage.nextPayDate !== null, usage.isTerminable]).toEqual(expected);
});

// The two cases reach the fallback by different ways: without a contract the optional chain gives
// undefined, and with a terminated one isActive is false before a date is asked for.
test.each([
  ['no contract', null],
  ['a terminated contract', contractOf({ isActive: false })],
])('the next charge is said to be missing with %s', (_, runningUserContract) => {
  const usage = planUsageOf({ activatedUserRidePlan: old, runningUserContract, nextRunUserContract: null });
  expect(usage.nextPayDate).toBe('尚未訂購');
});

// A contract can meet several conditions at once, so the first two cases combine them to fix which
// tag wins.
test.each([
  [
    'a gift comes before all',
    contractOf({ isGift: true, maxPurchaseTimes: 1, giftRidePlans: [{ type: 'Month' }] }),
    '已解鎖 1 個月優惠',
  ],
  ['terminated comes before "once only"', contractOf({ isActive: false, maxPurchaseTimes: 1 }), '已解約'],
  ['no contract', null, '已解約'],
  ['once only', contractOf({ maxPurchaseTimes: 1 }), '限購一次'],
  ['an ordinary contract', contractOf(), undefined],
])('tag: %s', (_, userContract, text) => {
  expect(runningPlanTag(old, userContract)?.text).toBe(text);
});

test('names and dates', () => {
  // Two paid instalments make the name a two-month one, no contract leaves the plan's monthly
  // name, and a nickname takes the place of both.
  expect(runningPlanName(old, contractOf())).toBe('399 二個月');
  expect(runningPlanName(old, null)).toBe('399 月租');
  expect(runningPlanName(old, contractOf({ descAttrs: { nickname: '暢騎' } }))).toBe('暢騎');
  expect(validHours(hourly)).toBe('2026/03/05  08:30-14:30');
});

test('the next plan is named by itself, and starts with its first instalment', () => {
  const details = {
    activateDatas: [
      { date: new Date(2026, 3, 1).toISOString() },
      { date: new Date(2026, 4, 1).toISOString(), isGift: true },
    ],
  };
  // Two instalments are listed, but the second is a gift, and the name expected is the plain
  // monthly one, unlike the two-month name of two paid instalments above.
  const ridePlan = { id: 1, planMinutes: 600, actualPayPrice: 399, details: '{"deprecated":true}' };
  const bought = { ...next, ridePlan, details: JSON.stringify(details) } as Parameters<typeof nextPlanOf>[0];
  expect(nextPlanOf(bought)).toEqual({ name: '399 月租', startDate: '2026/04/01' });
  // With no ride plan, nickname or instalment, both fields are empty strings and nothing is
  // thrown.
  expect(nextPlanOf(next)).toEqual({ name: '', startDate: '' });
});
