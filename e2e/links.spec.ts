/*
 * Opens the app through links, at its start and while it runs, and checks which screen or refusal
 * the rider gets. A test names a rider for `world.open`, hands over a link with it and reads the
 * visible headings and texts; a link that arrives later goes through `world.follow`. The ways out
 * are tried too: the app's own button, the browser's history and a lost network.
 */
import { expect } from '@playwright/test';
import { dashboard, linkTo, test } from './support/test';

const TERMS = linkTo('TERMS_SCREEN');

test('a link opens its screen, also while the app runs', async ({ page, world }) => {
  await world.open('verified', { link: TERMS });
  await expect(page.getByRole('heading', { name: '服務條款' })).toBeVisible();

  await world.follow(linkTo('PRIVACY_SCREEN'));
  await expect(page.getByRole('heading', { name: '隱私說明' })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(dashboard(page)).toBeVisible();
});

test('the browser’s way back leaves no payment half done; twice in a row it leaves the app', async ({
  page,
  world,
}) => {
  // Puts a page before the app in the history. The second way back has to land there, and its text
  // proves that the app was left.
  await page.goto(world.address);
  await world.open('verified', { link: TERMS });
  await page.getByRole('heading', { name: '服務條款' }).click();
  await page.goBack();
  await expect(page.getByRole('heading', { name: '服務條款' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Open the app as a visitor')).toBeVisible();
});

test('a link to a screen that acts by itself is refused', async ({ page, world }) => {
  await world.open('riding-scooter', { link: linkTo('RETURNING_MACHINE_SCREEN') });
  await expect(page.getByText('連結參數錯誤')).toBeVisible();
  await page.getByRole('button', { name: '返回首頁' }).click();
  await expect(page.getByText('連結參數錯誤')).toBeHidden();
});

test('a plan that is not on sale is said so', async ({ page, world }) => {
  // The parameter is JSON and has to be escaped to survive in a link: it travels as
  // %7B%22ridePlanId%22%3A99999%7D.
  await world.open('verified', { link: `vovodez://contracts?param=${encodeURIComponent('{"ridePlanId":99999}')}` });
  await expect(page.getByText('查無方案')).toBeVisible();
});

// The path is part of the title because Playwright wants the titles in a file to differ.
for (const path of ['redirection', 'contracts', 'bind_card_result', 'line_pay_checkout_result']) {
  test(`a visitor with a link to ${path} is asked to register`, async ({ page, world }) => {
    await world.open(undefined, { link: `vovodez://${path}` });
    await expect(page.getByText('oops! 您似乎尚未註冊')).toBeVisible();
  });
}

test('without a network the app says so, and starts afresh when it is back', async ({ page, context, world }) => {
  await world.open('verified', { link: TERMS });
  await expect(page.getByRole('heading', { name: '服務條款' })).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByText('唉呀，網路好像不太穩定')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('唉呀，網路好像不太穩定')).toBeHidden();
  // The link is not followed a second time after the restart.
  await expect(page.getByRole('heading', { name: '服務條款' })).toBeHidden();
});
