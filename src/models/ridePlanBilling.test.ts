/*
 * Pins the Chinese rate texts for each machine type and source of pricing. Each case sends a type
 * and a pricing through the factory and compares four texts in a fixed order: label, long intro,
 * short intro and parking intro. Most cases share one base rate, so the differences come from the
 * type, the flags and the plan's details.
 */
import type { PossibleRidePlan } from './records/plan';
import { ridePlanBillingIntroFactory } from './ridePlanBilling';

/**
 * The 180 plan minutes are what the hourly pass shows as 3 hours.
 */
const rate = { minMinute: 5, minPrice: 10, normalRate: 2, stopRate: 0.5, planMinutes: 180 };
const hourly = { ...rate, details: '{"isHourly":true}' };
/**
 * The long, short and parking texts for `rate`; a case puts its label in front.
 */
const plain = ['5 分鐘內 10 元，之後每分鐘 2 元', '前 5 分鐘 10 元，後續 2 元', '臨停以每分鐘 0.5 元計費'];

// EM100 and EM25 show their built-in prices whatever pricing is passed, and an unlisted type drops
// it. The coupon case has a typeName too, which proves that the coupon flag is asked first. The
// free return has no prices, so its two intros stay empty while label and parking text still
// appear.
test.each<[string, string | undefined, PossibleRidePlan | undefined, string[]]>([
  ['no type', undefined, { ridePlan: rate }, ['一般費率', '', '', '']],
  ['the machine type of e-motorbikes', 'VEHICLE', { ridePlan: rate }, ['一般費率', '', '', '']],
  [
    'EM100 has its own rate',
    'EM100',
    { ridePlan: rate },
    ['一般費率', '6 分鐘內 12 元，之後每分鐘 2 元', '前 6 分鐘 12 元，後續 2 元', '臨停以每分鐘 0.6 元計費'],
  ],
  [
    'EM25 too',
    'EM25',
    undefined,
    ['一般費率', '6 分鐘內 9 元，之後每分鐘 1.5 元', '前 6 分鐘 9 元，後續 1.5 元', '臨停以每分鐘 0.5 元計費'],
  ],
  [
    'IE125 in two lines',
    'IE125',
    { ridePlan: rate },
    [
      '一般費率',
      '5 分鐘內 10 元\n之後每分鐘騎乘 2 元、臨停 0.5 元',
      '5 分鐘內 10 元\n之後每分鐘騎乘 2 元、臨停 0.5 元',
      '臨停以每分鐘 0.5 元計費',
    ],
  ],
  ['plain', 'c5', { ridePlan: rate }, ['一般費率', ...plain]],
  ['campus pass', 'c5', { ridePlan: rate, ridePlanStat: { isFromPassport: true } }, ['校園優惠', ...plain]],
  ['model', 'wgt', { ridePlan: rate, ridePlanStat: { isFromScooterModel: true } }, ['車種優惠', ...plain]],
  ['station', 'SCOOTER', { ridePlan: rate, ridePlanStat: { isFromRentalStation: true } }, ['站點優惠', ...plain]],
  [
    'a coupon wins over the name of its plan',
    'c5',
    { ridePlan: { ...rate, details: '{"typeName":"夜騎"}' }, ridePlanStat: { isFromDiscount: true } },
    ['優惠券費率', ...plain],
  ],
  [
    'hourly pass',
    'c5',
    { ridePlan: hourly, ridePlanStat: { isFromContract: true } },
    ['悠遊券', '3 小時內自由借還，之後每分鐘 2 元', '3 小時內自由借還，後續 2 元', '臨停以每分鐘 0.5 元計費'],
  ],
  [
    'monthly plan',
    'c5',
    { ridePlan: rate, ridePlanStat: { isFromContract: true } },
    ['散儲費率', '免起步價，每分鐘 2 元', '免起步價，每分鐘 2 元', '臨停以每分鐘 0.5 元計費'],
  ],
  [
    'old monthly rent',
    'c5',
    { ridePlan: { ...rate, details: '{"deprecated":true}' }, ridePlanStat: { isFromContract: true } },
    ['方案費率', ...plain],
  ],
  [
    'free return without prices',
    'c5',
    { isSpecialReturnWithoutAnyPayment: true },
    ['一分鐘歸還', '', '', '一分鐘內歸還免付費'],
  ],
])('rate texts: %s', (_, type, pricing, expected) => {
  const intro = ridePlanBillingIntroFactory(type, pricing);
  expect([intro.type, intro.billingIntro, intro.shortBillingIntro, intro.turnOffIntro]).toEqual(expected);
});

// Guards the null checks: a test for truthiness would take 0 for a missing price and empty the
// text.
test('a rate of 0 is a rate', () => {
  const intro = ridePlanBillingIntroFactory('c5', { ridePlan: { ...rate, normalRate: 0 } });
  expect(intro.billingIntro).toBe('5 分鐘內 10 元，之後每分鐘 0 元');
});
