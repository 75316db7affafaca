/*
 * Tests the texts and rules behind the plan page without drawing it: the summary of the next
 * period, the choice of a usage hint and the dates of use. Small builders make contract records
 * with sensible defaults, and each table row changes just the facts that its case is about. The
 * clock is fixed for each test and given back afterwards.
 */
import { getNextRunContractInfo } from '@/hooks/plan/nextContractInfo';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { ActivateLog, UserContractDetails } from '@/models/records/contract';
import type { ResumeContractMeta } from '@/models/records/meta';
import { RentalLogsFactory } from '@/models/rentalLog';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { usageDates } from './ActivatedUserRidePlanBlock';
import { dosageReminder } from './dosageReminder';

// Months count from 0, so this is noon on 15 March 2024, inside the running period and before the
// next one starts.
beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 15, 12) }));
afterEach(() => jest.useRealTimers());

/**
 * The records carry details and logs as JSON texts. JSON.stringify drops undefined fields, so a
 * test can take a default away by setting it to undefined.
 */
const texts = (details: UserContractDetails, logs: ActivateLog[]) => ({
  details: JSON.stringify(details),
  activateLogs: JSON.stringify(logs),
});
const contractOf = (isActive: boolean, details: UserContractDetails = {}, logs: ActivateLog[] = []) =>
  new UserContract({ id: 1, isActive, ...texts(details, logs) });
const nextOf = (logs: ActivateLog[] = [], details: UserContractDetails = {}): NextRunUserContract => ({
  id: 2,
  contractId: 3,
  isActive: true,
  createdAt: '2024-03-01',
  ...texts({ startTime: '2024/04/01', userCouponIdForAutoRenew: 7, ...details }, logs),
  ridePlan: { id: 4, planMinutes: 300 },
  contract: { id: 3, itemId: 4 },
});

describe('the next period', () => {
  // This period runs from 1 March to 1 April, the day on which the next contract starts by
  // default.
  const running = contractOf(true, {
    activateDatas: [{ idx: 0, date: '2024/03/01', isActivated: true, ridePlanDuration: ['2024/03/01', '2024/04/01'] }],
  });
  const paid: ActivateLog[] = [{ payForActivate: { paymentSuccess: true, date: '2024/03/10' } }];
  const refused: ActivateLog[] = [{ payForActivate: { paymentSuccess: false, date: '2024/03/10' } }];
  // Inactive, with a renewal logged at 08:00 on 9 March, the time that the failed case below
  // shows.
  const lapsed = contractOf(false, {}, [{ autoRenewed: { ts: new Date(2024, 2, 9, 8).getTime() } }]);
  const cancelled = contractOf(false, { autoRenewCanceled: true });
  const pausing: ResumeContractMeta = { contractId: 3, userCouponId: 8, ts: 1 };

  const start = { label: '啟用時間', value: '2024/04/01 00:00:00' };
  const noCoupon = { label: '下期方案優惠', inertText: '無法套用' };
  const unpaid = {
    contractName: '300 分鐘月用量方案',
    goTo: 'ALTER_NEXT_RIDE_PLAN_SCREEN',
    details: [{ label: '下期扣款時間', value: '2024/03/31' }, start, { coupon: { id: 7 } }],
    calloutText: null,
  };
  // Coupon 8 comes from the pause and goes before coupon 7 of the next contract.
  const paused = { details: [{ label: '下期扣款時間', value: '已暫停' }, start, { coupon: { id: 8 } }] };
  const failed = {
    goTo: 'PLAN_LIST_SCREEN',
    details: [{ label: '扣款失敗時間', value: '2024/03/09 08:00:00' }, { label: '啟用失敗', value: '' }, noCoupon],
  };
  const none = { contractName: '下期尚無方案', buttonText: '選擇方案', details: [] };

  // Each row names its case, the facts that differ and the part of the result to compare. Together
  // they show an order: a pause goes before a lapsed contract, and a lapsed contract before a
  // payment. A refusal followed by a payment counts as paid.
  test.each([
    ['is still to be charged', { next: nextOf() }, unpaid],
    [
      'still lacks a coupon',
      { next: nextOf([], { userCouponIdForAutoRenew: undefined }) },
      { details: [{}, start, { coupon: { id: null } }], calloutText: 'COUPON' },
    ],
    ['was refused at the first charge', { next: nextOf(refused) }, unpaid],
    ['follows a cancelled contract', { next: nextOf(), last: cancelled }, unpaid],
    [
      'is paid',
      { next: nextOf([...refused, ...paid]) },
      {
        buttonText: '無法變更',
        details: [{ label: '扣款成功時間', value: '2024/03/10 00:00:00' }, start, noCoupon],
      },
    ],
    ['is paid, but the last contract lapsed', { next: nextOf(paid), last: lapsed }, failed],
    ['waits for the end of a pause', { next: nextOf(paid), last: lapsed, pausing }, paused],
    ['has no plan', { next: null, last: lapsed }, none],
    ['has no plan after a pause', { next: null, pausing }, none],
    [
      'has a named plan',
      { next: nextOf([], { descAttrs: { nickname: '通勤' } }) },
      { ...unpaid, contractName: '通勤方案' },
    ],
  ])('%s', (_, facts, expected) => {
    // The facts are spread last, so a row can replace the last contract or the pause.
    const info = getNextRunContractInfo({ running, last: running, pausing: {}, ...facts });
    expect(info).toMatchObject(expected);
  });

  test('records without their dates leave the values empty', () => {
    const info = getNextRunContractInfo({
      next: nextOf([], { startTime: undefined }),
      running: contractOf(true),
      last: undefined,
      pausing: {},
    });
    // toMatchObject also compares the length of arrays, so the three rows must still be there; the
    // empty object accepts whatever the third one holds.
    expect(info.details).toMatchObject([{ value: '' }, { value: '' }, {}]);
  });
});

// The plan has 120 minutes, so a third is 40 and heavy use begins at 120 * 1.5 = 180. With a next
// plan of 60 it begins at 90 already; with one of 200 it begins at 300, so 180 ridden minutes are
// not enough and the 39 left decide.
test.each([
  ['a third is left', 40, 0, null, null],
  ['less than a third is left', 39, 0, null, 'TOP_UP'],
  ['1.5 times the minutes are ridden', 0, 180, null, 'ALTER_RIDE_PLAN'],
  ['a little less is ridden', 0, 179, null, 'TOP_UP'],
  ['a smaller plan comes next', 40, 90, 60, 'ALTER_RIDE_PLAN'],
  ['a larger plan comes next', 39, 180, 200, 'TOP_UP'],
])('when %s, the reminder fits', (_, remainingMinutes, ridden, nextPlanMinutes, expected) => {
  const plan = new UserRidePlan({ id: 5, remainingMinutes, ridePlan: { planMinutes: 120 } });
  // The 999 minutes belong to another plan. If they were counted, each row would end in
  // ALTER_RIDE_PLAN.
  const bills = [
    { userRidePlanId: 5, rentalDurationCeilMin: ridden },
    { userRidePlanId: 6, rentalDurationCeilMin: 999 },
  ];
  // The null stands for a ride without a bill, which must add nothing to the sum.
  const logs = RentalLogsFactory.createRentalLogs(
    [...bills, null].map((bill, id) => ({ id, bill: bill && JSON.stringify(bill) }) as never),
  );
  expect(dosageReminder(plan, logs, nextPlanMinutes)).toBe(expected);
});

test('an hourly pass names its hours', () => {
  // Built from local time, so the expected hours hold in whichever time zone the test runs.
  const dates = { startDate: new Date(2024, 2, 15, 9).toISOString(), endDate: new Date(2024, 2, 15, 13).toISOString() };
  expect(usageDates(new UserRidePlan({ ...dates, ridePlan: { details: { isHourly: true } } }))).toBe(
    '2024/03/15 09:00 - 13:00',
  );
  expect(usageDates(new UserRidePlan({ ...dates, ridePlan: {} }))).toBe('2024/03/15 - 2024/03/15');
});
