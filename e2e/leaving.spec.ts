/*
 * Ends, refunds, converts and pays off plans, with refused cards, lost answers and an app closed
 * midway. Each test opens a screen directly as a rider whose plan is in the needed state, and
 * clicks through to the result. What counts is then read from the service: the charges made, the
 * plan that is left. Faults are set just before the request they are to hit.
 */
import type { Page } from '@playwright/test';
import { expect, test, type World } from './support/test';

/**
 * The parameters travel as JSON in the query; without any, `{}` is sent as `%7B%7D`. The result
 * has no leading slash, as it is appended to `world.address`.
 */
const at = (rider: string, screen: string, params: object = {}) =>
  `as/${rider}?screen=${screen}&params=${encodeURIComponent(JSON.stringify(params))}`;
/**
 * `exact` matters for names given as strings, such as "確認" beside longer ones; Playwright ignores
 * it for patterns.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const chargesOf = async (world: World, rider: string): Promise<object[]> =>
  (await world.control(`riders/${rider}`)).charges;

/**
 * Picks one reason for leaving and goes on. What follows differs from plan to plan, so the callers
 * take over from there.
 */
async function survey(page: Page, answer: string) {
  await page.getByRole('radio', { name: answer }).click();
  await button(page, '繼續').click();
}

test('the renewal ends past each offer to stay', async ({ page, world }) => {
  await page.goto(world.address + at('monthly', 'ALTER_NEXT_RIDE_PLAN_SCREEN'));
  await button(page, '立即終止').click();
  await survey(page, '有其他交通方式');
  await button(page, '繼續').click();
  await button(page, '結束方案').click();
  await expect(page.getByText('提前終止成功')).toBeVisible();
  await button(page, '確認').click();
  await expect(page.getByText('下期尚無方案')).toBeVisible();
});

test('an old plan ends early: its damages are charged once, though the answer is lost', async ({ page, world }) => {
  await page.goto(world.address + at('old-plan', 'MANAGE_PLAN_QUALIFICATION_SCREEN'));
  await button(page, '立即解約').click();
  await survey(page, '車輛或站點不夠多');
  await expect(page.getByText('NT$ 200')).toBeVisible();
  await button(page, '確定取消').click();
  // With `isDone` the plan is ended and charged although the app gets no answer. It has to find
  // that out rather than charge again.
  await world.fault({ path: 'user-contracts/terminate/*', kind: 'timeout', isDone: true, times: 1 });
  await button(page, '付款 200 元').click();
  await expect(page.getByText('提前終止成功')).toBeVisible({ timeout: 40_000 });
  // One entry of 200 is the proof; the page would say the same after two.
  expect(await chargesOf(world, 'old-plan')).toMatchObject([{ what: 'damages', amount: 200 }]);
});

test('the money for a new plan comes back', async ({ page, world }) => {
  await page.goto(world.address + at('monthly-new', 'PERSONAL_PROFILE_SCREEN'));
  await button(page, '申請').click();
  await survey(page, '騎乘時遇到問題');
  await button(page, '送出').click();
  await expect(page.getByText('審核通過')).toBeVisible({ timeout: 15_000 });
  await button(page, '確定').click();
  await expect(page.getByText('快來購買方案')).toBeVisible();
  expect((await world.control('riders/monthly-new')).plan).toBeNull();
});

test('the app is closed while a plan ends for its money: the map asks for the money', async ({ page, world }) => {
  await page.goto(world.address + at('monthly-new', 'APPLY_CONTRACT_REFUND_SCREEN'));
  await button(page, '送出').click();
  // The answer is held for 10 s, which leaves time to close the app while the plan is being ended.
  // The fault must be in place before that request goes out.
  await world.fault({ path: 'user-contracts/terminate/*', kind: 'delay', ms: 10_000, times: 1 });
  // Only requests sent from here on are heard, so the termination must still be ahead at this
  // point.
  await page.waitForRequest(/user-contracts\/terminate/);
  await page.goto(`${world.address}app/`);
  await expect(page.getByText('審核通過')).toBeVisible({ timeout: 30_000 });
  const log: { method: string; path: string }[] = await world.control('log');
  // The app that opens again has to carry on with the request for money already made, not file a
  // second one.
  expect(log.filter(({ method, path }) => method === 'POST' && path.endsWith('tickets.json'))).toHaveLength(1);
});

test('a refused card leaves an old plan as it was; the next try ends it', async ({ page, world }) => {
  await page.goto(world.address + at('old-plan', 'MANAGE_PLAN_QUALIFICATION_SCREEN'));
  await button(page, '立即解約').click();
  await survey(page, '車輛或站點不夠多');
  await button(page, '確定取消').click();
  await world.fault({ path: 'user-contracts/terminate/*', kind: 'error', code: 'PAYMENT_FAILED', times: 1 });
  await button(page, '付款 200 元').click();
  await button(page, '編輯付款方式').click();
  await expect(page.getByText('本次支付設定')).toBeVisible();
  // Back from the payment settings the same bill must still be payable, since the refusal has
  // ended nothing.
  await page.getByRole('button', { name: '返回' }).click();
  await button(page, '付款 200 元').click();
  await expect(page.getByText('提前終止成功')).toBeVisible();
  expect(await chargesOf(world, 'old-plan')).toHaveLength(1);
});

test('an old plan is converted: after a refused card only the new one is left to buy, also another day', async ({
  page,
  world,
}) => {
  await page.goto(world.address + at('old-plan-single', 'SWITCH_PLAN_NOTICE_SCREEN'));
  // Nobody has to agree to get out.
  await expect(button(page, '返回')).toBeVisible();
  await page.getByRole('checkbox').click();
  await button(page, '下一步').click();
  // Only the purchase fails. The old plan is ended before it, so the rider stands without a plan
  // until the next try succeeds.
  await world.fault({ path: 'contracts/purchase-with-creditcard/*', kind: 'error', code: 'PAYMENT_FAILED', times: 1 });
  await button(page, /^付款/).click();
  await expect(page.getByText(/您的舊方案已終止/)).toBeVisible();

  // Loading the app anew stands for another day: the offer to convert must come from the service's
  // state, not from the page's memory.
  await page.goto(`${world.address}app/?screen=PERSONAL_PROFILE_SCREEN`);
  await page.getByText('提前轉換到新方案？').click();
  await button(page, /^付款/).click();
  await expect(page.getByText('購買成功')).toBeVisible();
  // The refused attempt leaves no charge, so only the second one is counted.
  expect(await chargesOf(world, 'old-plan-single')).toHaveLength(1);
  // Its own minutes, and those that were left.
  expect((await world.control('riders/old-plan-single')).plan.remainingMinutes).toBe(500);
});

test('open bills of an old plan are paid all at once, by a card that is good', async ({ page, world }) => {
  await page.goto(world.address + at('old-plan-owing', 'DEPRECATED_CONTRACT_BILL_LIST_SCREEN'));
  await button(page, '立即付清').click();
  await button(page, '付款 365 元').click();
  await expect(page.getByRole('heading', { name: '付款失敗' })).toBeVisible();
  // None of the bills may be charged when the card is refused, not even the first.
  expect(await chargesOf(world, 'old-plan-owing')).toEqual([]);

  // The session's token is found by the end of its key in the page's session storage. The request
  // below is sent outside the app's own code and needs it as a header.
  const token = await page.evaluate(() => Object.entries(sessionStorage).find(([key]) => key.endsWith('TOKEN'))?.[1]);
  const bound = await page.request.post(`${world.address}web/cardBinding`, {
    headers: { Authorization: token ?? '' },
    data: { lastFour: '4242' },
  });
  // Binding a card does not put it to use here; its id is written into the account as the selected
  // one.
  const account = { selectedCreditCardId: (await bound.json()).id };
  await world.control('riders/old-plan-owing', { account }, 'PATCH');
  // The card was changed past the app, so the screen is loaded afresh.
  await page.goto(`${world.address}app/?screen=DEPRECATED_CONTRACT_BILL_LIST_SCREEN`);
  await button(page, '立即付清').click();
  await button(page, '付款 365 元').click();
  await expect(page.getByText('一次付清成功')).toBeVisible();
  // The single press pays 299 + 66 = 365, but each bill remains a charge of its own, in this
  // order.
  expect(await chargesOf(world, 'old-plan-owing')).toMatchObject([{ amount: 299 }, { amount: 66 }]);
  await button(page, '確認').click();
  await expect(page.getByText('扣款說明')).toBeVisible();
});
