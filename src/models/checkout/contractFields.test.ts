/*
 * Checks the groups of rows that getCheckoutFields builds for old contracts: open bills, the
 * damages of an early end, and a conversion into a new plan. Each test makes a model from plain
 * records and compares its value as lists of text, which pins titles, order and amounts. The
 * conversion needs a fixed clock, because its start date is today.
 */
import { UserRidePlan } from '../ridePlan';
import { UserContract } from '../userContract';
import { getCheckoutFields, getContractBillCheckoutFields } from './contractFields';
import type { CheckoutFieldGroup } from './fieldGroup';

const plan = { planMinutes: 300, actualPayPrice: 349, details: '{}' };
const contract = { id: 112, itemId: 12, details: '{"installments":1}' };
/**
 * The models label a bill with the month of the first date of the pair; they do not read the
 * second.
 */
const month = (text: string, name: string, amount: number) => ({
  name,
  amount,
  ridePlanDuration: [`${text}-03T00:00:00+08:00`, `${text}-28T00:00:00+08:00`] as [string, string],
});
const unpaidRidePlans = [month('2024-02', '訂閱費用', 299), month('2024-03', '訂閱費用', 299)];
const unpaidRentalLogs = [month('2024-02', '額外騎乘費用', 0)];

const textsOf = (groups: CheckoutFieldGroup[]) =>
  groups.map(({ title, children }) => [title, ...children.map((row) => `${row.title}: ${row.info}`)]);

test('open bills of old plans', () => {
  const { value, amount } = getCheckoutFields('UNPAID_CONTRACT_CHECKOUT', { unpaidRentalLogs, unpaidRidePlans });
  expect(amount).toBe(598);
  expect(textsOf(value)).toEqual([
    ['繳費明細', '2024/02 訂閱費用: $ 299', '2024/03 訂閱費用: $ 299', '2024/02 額外騎乘費用: $ 0'],
    ['費用', '共 2 期訂閱費用: $ 598', '共 1 期額外騎乘費用: $ 0', '總價: $ 598'],
  ]);
  // Without options both kinds of bills are empty: the list keeps its title, but the rows that
  // count periods vanish.
  expect(textsOf(getCheckoutFields('UNPAID_CONTRACT_CHECKOUT', {}).value)).toEqual([
    ['繳費明細'],
    ['費用', '總價: $ 0'],
  ]);
  // Here the amount stays the number 299, where the model above shows the text "$ 299".
  expect(getContractBillCheckoutFields(598, unpaidRidePlans)[0].children[0]?.info).toBe(299);
});

test('the damages of an early end', () => {
  const userRidePlan = new UserRidePlan({ ridePlan: plan, startDate: '2024-03-01', endDate: '2024-04-01' });
  const userContract = new UserContract({ id: 1, contract });
  const { value } = getCheckoutFields('CONTRACT_LIQUIDATED_DAMAGES_CHECKOUT', { userContract, userRidePlan });
  expect(textsOf(value)).toEqual([
    ['目前方案', '300 分鐘月用量方案: $ 349', '方案時數: 300', '合約開始時間: 2024/03/01', '合約結束時間: 2024/04/01'],
    ['費用', '提前終止違約金: $ 0', '總價: $ 0'],
  ]);
});

test('a conversion adds up the open bills and the new plan', () => {
  jest.useFakeTimers({ now: new Date('2024-03-05T10:00:00+08:00') });
  const conversion = { bill: { ridePlan: plan, contract, amount: 349 }, userRidePlan: { endDate: '2024-01-31' } };
  const discounted = {
    billCost: 279,
    couponDiscount: { type: 'cost', discount: 70 } as const,
    couponDiscountField: { title: '優惠券折抵', info: '- $ 70' },
  };
  // The total is 598 for the two open bills plus 279 for the plan after its coupon, so 877.
  const { value } = getCheckoutFields('CONVERT_CONTRACT_CHECKOUT', { ...conversion, ...discounted, unpaidRidePlans });
  expect(textsOf(value).slice(1)).toEqual([
    [
      '方案內容',
      '300 分鐘月用量方案: $ 349',
      '方案時數: 300 分',
      '開始時間: 2024/03/05',
      // 30 days, not a month.
      '結束時間: 2024/03/01 00:00:00',
    ],
    ['繳費明細', '2024/02 訂閱費用: $ 299', '2024/03 訂閱費用: $ 299'],
    ['費用', '共 2 期訂閱費用: $ 598', '方案費用: $ 349', '優惠券折抵: - $ 70', '總價: $ 877'],
  ]);
  // A minute coupon adds no discount row, and without open bills the list group is left out, which
  // leaves three groups.
  const ofMinutes = { ...conversion, billCost: 349, couponDiscount: { type: 'minutes', discount: 5 } as const };
  const plain = getCheckoutFields('CONVERT_CONTRACT_CHECKOUT', ofMinutes).value;
  expect(textsOf(plain).at(-1)).toEqual(['費用', '方案費用: $ 349', '總價: $ 349']);
  expect(plain).toHaveLength(3);
  jest.useRealTimers();
});
