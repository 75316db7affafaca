/*
 * These tests pin the texts a rider reads after a plan purchase, whether it went through or not.
 * Fixture builders make plans and purchase records, the receipt functions turn these into groups
 * of rows, and the rows are flattened to plain strings for comparison. A table of refusal reasons
 * then runs through the failure text, matched loosely by pattern.
 */
import { UNHANDLED } from '@/api/errorRecord';
import type { PlanWithContracts } from '@/models/records/contract';
import { planFailureText } from './planFailure';
import { nextPeriodReceipt, purchaseReceipt } from './planReceipt';

/**
 * Only the fields the receipts need are filled in, hence the cast through unknown. The contract id
 * is ten times the plan id, so plan 2 sells contract 20.
 */
const plan = (id: number, planMinutes: number, isHourly: boolean) =>
  ({
    id,
    planMinutes,
    details: { isHourly },
    contracts: [{ id: id * 10, details: {} }],
  }) as unknown as PlanWithContracts;
const plans = [plan(1, 300, false), plan(2, 90, true)];

/**
 * The details are a JSON string, so the receipt has to parse them. The default contract id follows
 * the rule of the plan fixture: recordOf(1) points to contract 10 and finds it.
 */
const recordOf = (ridePlanId: number, contractId = ridePlanId * 10) => ({
  id: 7,
  contractId,
  details: JSON.stringify({
    activateDatas: [{ ridePlanId, amount: 0 }],
    startTime: '2026-05-01T08:00:00+08:00',
    endTime: '2026-05-31T08:00:00+08:00',
  }),
});
/**
 * One array for each group: its title first, then each row as "title: info".
 */
const rowsOf = (groups: readonly { title?: string; children: { title: unknown; info?: unknown }[] }[]) =>
  groups.map(({ title, children }) => [title, ...children.map((row) => `${row.title}: ${row.info}`)]);

test('the receipt of a plan, and of a day pass', () => {
  const { amount, groups } = purchaseReceipt(recordOf(1), plans);
  expect(amount).toBe(0);
  expect(rowsOf(groups)).toEqual([
    [
      '方案內容',
      '300 分鐘月用量方案: $ 0',
      '方案時數: 300 分鐘',
      '開始時間: 2026/05/01',
      '結束時間: 2026/05/31 08:00:00',
    ],
    ['方案資訊', '訂單資訊: 7'],
  ]);
  // The hourly plan differs in three rows: another group title, the length in hours (90 minutes /
  // 60 = 1.5), and a start with its time of day.
  expect(rowsOf(purchaseReceipt(recordOf(2), plans).groups)[0]).toEqual([
    '悠遊券內容',
    '90 分鐘月用量方案: $ 0',
    '有效時間: 1.5 小時',
    '開始時間: 2026/05/01 08:00:00',
    '結束時間: 2026/05/31 08:00:00',
  ]);
});

test('without the plan what is done is told all the same', () => {
  expect(rowsOf(purchaseReceipt(recordOf(9), undefined).groups)).toEqual([
    ['方案內容', '開始時間: 2026/05/01', '結束時間: 2026/05/31 08:00:00'],
    ['方案資訊', '訂單資訊: 7'],
  ]);
  // A record without details still gives the group with its title, and no rows.
  expect(rowsOf(nextPeriodReceipt({}, plans))).toEqual([['欲變更方案']]);
});

test('the next period is charged the day before', () => {
  // The period starts on 2026/05/01, so the charge is expected on 2026/04/30, across the end of
  // the month.
  expect(rowsOf(nextPeriodReceipt(recordOf(1), plans))).toEqual([
    [
      '欲變更方案',
      '300 分鐘月用量方案: $ 0',
      '方案時數: 300 分鐘',
      '預計扣款時間: 2026/04/30',
      '啟用時間: 2026/05/01 08:00:00',
    ],
  ]);
});

const LIMIT = 'OVER_PURCHASE_LIMIT';
/**
 * A count above 0 marks the account that holds the purchase: with a@ at 0 and b@ at 1, the text
 * must name b@.
 */
const record = (count: number, email: string) => ({ count, email });
test.each([
  ['a refused card', { error: 'CARD_NOT_FOUND' }, true, /信用卡失效/],
  ['a coupon that was used elsewhere', { error: 'COUPON_NOT_FOUND' }, true, /優惠券已無法使用/],
  ['no answer', { error: UNHANDLED }, true, /請稍後再試/],
  ['a change that costs nothing', { error: 'REFUSED' }, false, /未知錯誤/],
  ['not for sale', { canPurchase: false, reasons: ['X'] }, true, /未知錯誤/],
  ['the old plan could not be ended', { error: 'NOT_ALLOWED', isContractKept: true }, true, /未知錯誤/],
  [
    'another account has it',
    { error: LIMIT, purchaseRecords: { 1: record(0, 'a@'), 2: record(1, 'b@') } },
    false,
    /0912.*b@/,
  ],
  ['none of them just once', { error: LIMIT, purchaseRecords: { 1: record(2, 'a@') } }, true, /0912.*a@/],
  ['a refused coupon', { error: 'NOT_USABLE', isCouponLeft: true }, false, /下期方案已設定，但優惠券尚未套用/],
  ['a coupon for a renewal that was ended meanwhile', { error: 'OTHER_NEXT_PERIOD' }, false, /優惠券未套用/],
])('why a plan was not bought: %s', (_, reason, isCharge, expected) => {
  expect(planFailureText({ reason, isCharge, mobileNumber: '0912' })).toMatch(expected);
});
