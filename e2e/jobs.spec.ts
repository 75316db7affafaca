/*
 * Searches job offers on a map whose pins carry the number of offers behind them. The offers
 * arrive in pages while the map is in use, and the counts on screen are renewed when the map comes
 * to rest, which is what `nudge` is for. Offer pages open in a tab beside the app, and their
 * address tells which way the rider came in.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const pins = (page: Page) => page.getByTestId('map').getByText(/^\d+筆$/);

/** The finger moves the map a little, which then comes to rest. */
async function nudge(page: Page) {
  await page.mouse.move(200, 300);
  await page.mouse.down();
  await page.mouse.move(200, 340, { steps: 5 });
  // The pointer stands still before it lets go, so the drag ends without speed.
  await page.waitForTimeout(200);
  await page.mouse.up();
}

/** The address of the offer's own page, which opens beside the app. */
async function openOfferPage(page: Page) {
  // The new tab is awaited on the context, and before the press, so that its opening can't be
  // missed.
  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name: '查看更多內容' }).click();
  const offer = await opened;
  await offer.waitForLoadState();
  return offer.url();
}

test.beforeEach(async ({ page }) => {
  // Offer pages are answered here, so the tests need no outside server.
  await page.context().route('https://jobs.example.com/**', (route) => route.fulfill({ body: 'An offer.' }));
});

test('thousands of offers come page by page, and each leads to its own page', async ({ page, world }) => {
  await world.open('verified');
  await page.getByRole('button', { name: '找工作' }).click();
  await page.getByRole('button', { name: '立即探索' }).click();
  await expect(page.getByText('500 筆')).toBeVisible();

  await expect.poll(async () => JSON.stringify(await world.control('log'))).toContain('page=6');
  // Six pages of 500 make 3000, yet the text stays at 500 until the map has moved.
  await expect(page.getByText('500 筆')).toBeVisible();
  await expect(async () => {
    await nudge(page);
    await expect(page.getByText('3000 筆')).toBeVisible({ timeout: 1000 });
  }).toPass();

  // Two digits in a row mean ten offers or more; `nth(3)` takes the fourth such pin.
  const cluster = pins(page).filter({ hasText: /\d{2}/ }).nth(3);
  const count = await cluster.textContent();
  await cluster.click();
  // Pins write the count without a space, the list with one: "12筆" becomes "12 筆".
  await expect(page.getByText(String(count).replace('筆', ' 筆'), { exact: true })).toBeVisible();

  await page.getByTestId('map').getByText('1筆', { exact: true }).first().click();
  await expect(page.getByRole('heading', { name: '湖心小屋店員' })).toBeInViewport();
  expect(await openOfferPage(page)).toMatch(/utm_medium=map$/);
});

test('a search finds what only the last page has, and remembers how the rider came', async ({ page, world }) => {
  await world.open('verified');
  await page.getByRole('button', { name: '選單' }).click();
  await page.getByRole('button', { name: /^ravo 找工作/ }).click();
  await page.getByRole('button', { name: '立即探索' }).click();
  await page.getByRole('button', { name: '篩選' }).click();
  await page.getByPlaceholder('關鍵字').fill('標本館 夜間');
  await page.getByRole('button', { name: '搜尋' }).click();

  await expect(page.getByText('篩選：標本館 夜間、距離 1 公里')).toBeVisible();
  await expect(page.getByText('1 筆', { exact: true })).toBeVisible();
  await page.getByTestId('map').getByText('1筆', { exact: true }).click();
  await expect(page.getByRole('heading', { name: '標本館夜間管理員' })).toBeVisible();
  // This rider came by the menu, the one in the test above by the map, and the address has to keep
  // them apart.
  expect(await openOfferPage(page)).toMatch(/utm_medium=menu$/);
});
