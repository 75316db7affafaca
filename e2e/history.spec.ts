/*
 * Checks the lists of past rides and of bills, which grow by scrolling or by a press. The payment
 * test compares the texts of the whole list before and after, so a change to any other ride would
 * show. The others cover loading in steps and the way from a bill to the ride behind it.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const rides = (page: Page) => page.getByTestId(/^main_goToRENTAL_LOG_DETAILS_SCREEN_/);
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/**
 * Line breaks become spaces, so that one pattern can match across the parts of an entry.
 */
const texts = async (page: Page) => (await rides(page).allInnerTexts()).map((text) => text.replaceAll('\n', ' '));

/** The list may grow by itself under the press. */
const showAll = (page: Page) =>
  expect(async () => {
    // The button may vanish between count and click. The short timeouts let such a round fail
    // quickly, and `toPass` starts the next until 14 rides are there.
    const more = button(page, '滑動查看更多');
    if (await more.count()) await more.click({ timeout: 500 });
    await expect(rides(page)).toHaveCount(14, { timeout: 500 });
  }).toPass();

test('an older ride is paid with its own bill, and it alone changes', async ({ page, world }) => {
  await page.goto(`${world.address}as/every-ride?screen=HISTORY_RECORD_SCREEN`);
  await showAll(page);
  const before = await texts(page);
  const unpaid = /一般騎乘 \/ 26 分鐘/;

  // Which machine it was, and what that one costs, differs from world to world.
  const amount = Number(/\$(\d+)/.exec(before.find((text) => unpaid.test(text)) ?? '')?.[1]);
  await button(page, unpaid).click();
  await button(page, '開始結帳').click();
  await button(page, `付款 ${amount} 元`).click();
  await expect(page.getByText('還車成功')).toBeVisible();
  // The array must match in length as well, so this also rules out a second charge.
  expect((await world.control('riders/every-ride')).charges).toMatchObject([{ what: 'ride', amount }]);

  await page.goto(`${world.address}app/?screen=HISTORY_RECORD_SCREEN`);
  await showAll(page);
  const after = await texts(page);
  // Texts missing afterwards are those that changed: exactly one may, and it must be the ride that
  // was paid.
  expect(before.filter((text) => !after.includes(text))).toEqual([expect.stringMatching(unpaid)]);
  await button(page, unpaid).click();
  await expect(page.getByText('- $ 20')).toBeVisible();
});

test('each scroll to the end brings ten more rides', async ({ page, world }) => {
  await page.goto(`${world.address}as/collector?screen=HISTORY_RECORD_SCREEN`);
  // The wheel acts where the pointer is, so it is put over the list first.
  await page.mouse.move(200, 500);
  for (const count of [10, 20, 30]) {
    await expect(rides(page)).toHaveCount(count);
    await page.mouse.wheel(0, 10_000);
  }
});

test.describe(() => {
  // The height leaves nothing to scroll, so more bills can't be fetched by scrolling and the
  // button has to do it.
  test.use({ viewport: { width: 430, height: 1400 } });

  test('where nothing can be scrolled, a press leads on to the oldest bill, and from there to its minutes', async ({
    page,
    world,
  }) => {
    await page.goto(`${world.address}as/every-plan?screen=CONTRACT_BILL_LIST_SCREEN`);
    await expect(async () => {
      const more = button(page, '滑動查看更多');
      if (await more.count()) await more.click({ timeout: 500 });
      await expect(page.getByText('到達最後一筆記錄')).toBeVisible({ timeout: 300 });
    }).toPass();
    await expect(page.getByText('贈送方案')).toBeVisible();
    await button(page, /300 分鐘月用量方案扣款/)
      .first()
      .click();
    await button(page, /騎乘折抵.*- 18 分鐘/).click();
    await expect(page.getByText('方案騎乘 / 18 分鐘')).toBeVisible();
  });
});
