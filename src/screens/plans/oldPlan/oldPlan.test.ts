/*
 * Checks the rules of an old plan without rendering anything: the termination and renewal texts,
 * whether a contract can be ended, the notice over the bills, and whether a conversion is offered.
 * Small builders make the contracts and plans, and the tables vary one fact at a time from a usual
 * case. The ids tie the records together, so changing one can move a row into another branch.
 */
import { ConvertRidePlanNotices } from '@/models/plan/convertNotices';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { CatalogueContract, PlanWithContracts } from '@/models/records/contract';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { billNotice } from './billNotice';
import { isTerminable, managedPlanOf, renewalText, terminationBlock } from './managedPlan';
import { conversionOf } from './useConversion';

/**
 * Marks a plan as one that conversion applies to; `hourly` lacks it and is therefore refused.
 */
const OLD = '{"deprecated":true}';
const START = '2024-01-05T00:00:00+08:00';
const END = '2024-04-05T00:00:00+08:00';

const entries = (count: number) => Array.from({ length: count }, (_, idx) => ({ idx, isPaid: false, date: END }));
/**
 * Contract id 1 is what `left` refers to, item 31 is the id of the activated plan, and 112 is the
 * contract it converts into. `details` is spread last, so a test can add or replace fields.
 */
const running = (installments = 3, isActive = true, details: object = {}) =>
  new UserContract({
    id: 1,
    isActive,
    details: JSON.stringify({ activateDatas: entries(installments), startTime: START, endTime: END, ...details }),
    contract: { id: 131, itemId: 31, details: JSON.stringify({ installments, convertContractId: 112 }) },
  });
const activated = new UserRidePlan({
  remainingMinutes: 45,
  endDate: '2024-01-31',
  ridePlan: { id: 31, actualPayPrice: 299, details: OLD },
});
const hourly = new UserRidePlan({ ridePlan: { normalRate: 2, details: '{"isHourly":true}' } });

/**
 * `id` is that of the ride plan: 12 differs from the activated plan 31, while 31 stands for the
 * same plan again. It starts on the day the running contract ends.
 */
const next = (id: number, isActive = true): NextRunUserContract => ({
  id: 2,
  contractId: 112,
  isActive,
  createdAt: START,
  details: JSON.stringify({ activateDatas: entries(1), startTime: END }),
  activateLogs: '[]',
  ridePlan: { id, planMinutes: 300, details: '{}' },
  contract: undefined,
});
const managed = (contract: UserContract, following: NextRunUserContract | null = null, isUpgrade = false) => {
  const plan = managedPlanOf({
    runningUserContract: contract,
    activatedUserRidePlan: activated,
    nextRunUserContract: following,
    isExistNextUpgradeUserContract: isUpgrade,
  });
  // Narrows the type for the tests, and stops at once if the builders no longer give a manageable
  // plan.
  if (!plan) throw new Error('no plan');
  return plan;
};

test.each([
  ['one month: only the renewal ends', managed(running(1)), '終止自動續約', true],
  ['several months', managed(running()), '提早解約', undefined],
  ['one month with a larger plan booked', managed(running(1), next(12), true), '取消下期欲變更方案', undefined],
  ['another plan booked that is no larger', managed(running(), next(12)), '提早解約', undefined],
])('%s', (_, plan, title, endsRenewalOnly) => {
  // The flag joins the comparison only in the row that sets it; the other rows compare the title.
  expect(terminationBlock(plan)).toMatchObject({ title, ...(endsRenewalOnly && { endsRenewalOnly }) });
});

test('a booked plan is named with the day on which it begins', () => {
  expect(terminationBlock(managed(running(), next(12), true)).description).toEqual([
    '您已將方案預定更改為 300 分鐘月用量方案，此變更將於2024/04/05生效。',
    '若您想提早解約，我們將同時解除您原本套用的\u00a0299 三個月方案，以及解除未來預定的 300 分鐘月用量方案。並將視合約規定，計算違約金。',
  ]);
  // The flag goes into the contract's details, from which the model reads it. The end, 2024-04-05,
  // is spelled out as year, month and day.
  expect(renewalText(managed(running(3, true, { autoRenewCanceled: true })))).toBe(
    '您已終止自動續約，在 2024 年 04 月 05 日 後，將不會續訂方案。',
  );
});

// An ended contract passes only if what follows is active and has another plan id: 12 against 31
// does, 31 against 31 does not.
test.each([
  ['active', managed(running()), true],
  ['ended', managed(running(3, false)), false],
  ['ended, another plan follows', managed(running(3, false), next(12)), true],
  ['ended, the same plan follows', managed(running(3, false), next(31)), false],
  ['ended, and so is what follows', managed(running(3, false), next(12, false)), false],
])('can be ended: %s', (_, plan, expected) => expect(isTerminable(plan)).toBe(expected));

// Each row lists just the facts that differ from `usual`. The first has both an open bill and an
// hourly pass, which fixes their order.
test.each<[string, Partial<Parameters<typeof billNotice>[0]>, string, RegExp]>([
  ['an open bill comes first', { hasUnpaid: true, activated: hourly }, '扣款失敗', /「立即付清 」/],
  ['one of an hourly pass', { hasUnpaid: true, hasHourly: true }, '額外騎乘費用扣款失敗', /自動付款/],
  [
    'an hourly pass',
    { activated: hourly, period: { start: START, end: END } },
    '悠遊券套用中',
    /（00:00-00:00），將替您套入後續費率 2 元/,
  ],
  ['its times are not known', { activated: hourly }, '悠遊券套用中', /到期後，將/],
  ['ended', { running: running(1, false) }, '您已完成解約', /套用至 2024\/01\/31，/],
  ['nothing more to pay: no date', {}, '扣款說明', /一併繳清$/],
])('notice over the bills: %s', (_, facts, title, content) => {
  // Without period dates the hourly notice leaves out its bracket of times, and the activated plan
  // supplies the 2024/01/31 of the ended notice.
  const usual = {
    hasUnpaid: false,
    hasHourly: false,
    running: running(),
    activated,
    period: { start: null, end: null },
  };
  expect(billNotice({ ...usual, ...facts })).toEqual({ title, content: expect.stringMatching(content) });
});

const contract = { id: 112, itemId: 12, details: { installments: 1 } } as CatalogueContract;
const plans = [{ id: 12, planMinutes: 300, details: {}, contracts: [contract] }] as unknown as PlanWithContracts[];
/**
 * Without `isConversion` this is a plan left for the next period. The ended id 1 matches
 * `running()`; the row with 9 does not, so that purchase is no longer offered.
 */
const left = { endedUserContractId: 1, ridePlanId: 12, contractId: 112, periodEnd: null };

test.each([
  ['an old plan', { running: running(), activated }, 'CONVERT'],
  ['an old plan that another one follows', { running: running(), activated, hasNext: true }, undefined],
  ['one that has ended for it', { left: { ...left, isConversion: true } }, 'BUY'],
  ['one that has ended for the next period', { left }, undefined],
  [
    'another plan was bought since',
    { left: { ...left, endedUserContractId: 9, isConversion: true }, running: running(), activated: hourly },
    undefined,
  ],
  ['a plan of today', { running: running(), activated: hourly }, undefined],
  ['no successor on sale', { running: running(), activated, plans: [] }, undefined],
])('conversion: %s', (_, facts, kind) => {
  // `conversionOf` returns null where nothing can be converted, and the optional chaining turns
  // that into the undefined of the table.
  expect(conversionOf({ running: null, activated: null, left: null, plans, ...facts })?.kind).toBe(kind);
});

test('the notices before a conversion', () => {
  const notices = new ConvertRidePlanNotices({
    currentUserContract: running(),
    currentUserRidePlan: activated,
    convertContract: contract,
    convertRidePlan: plans[0],
  });
  // The old plan is named by its price and three instalments, the new one by its minutes. The
  // expected end, 2024/03/01, lies 30 days after the activated plan's 2024-01-31, and the 45
  // minutes are those still left on it.
  expect(notices.value[0]).toMatchObject([{}, { text: '299 三個月' }, {}, { text: '300 分鐘月用量' }, {}]);
  expect(notices.value[2]).toMatchObject([{}, { text: '從今天開始到 2024/03/01' }, {}]);
  expect(notices.value[3]).toMatchObject([{}, { text: '300 分鐘 + 現有 45 分鐘' }, {}]);
});
