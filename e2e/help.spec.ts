/*
 * Walks through the help pages, where the app's own headings and buttons surround web pages in an
 * iframe. The helpers keep the two apart: `button` searches the app, `pageInside` and `field`
 * search the frame. The tests check that the way back leads through the same pages, and that forms
 * arrive filled in with what the app knows.
 */
import type { Page } from '@playwright/test';
import { expect, linkTo, test } from './support/test';

const pageInside = (page: Page) => page.frameLocator('iframe');
const field = (page: Page, name: string) => pageInside(page).getByLabel(name);
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('from the help centre to the chat, to the report, and all the way back', async ({ page, world }) => {
  await world.open('verified', { link: linkTo('HELP_CENTER_SCREEN') });
  await button(page, '如何聯絡客服').click();
  await expect(page.getByText('客服專線', { exact: true })).toHaveCSS('font-weight', '700');

  await page.getByText('傳送訊息').click();
  await expect(pageInside(page).getByText('verified@example.com')).toBeVisible();
  await pageInside(page).getByRole('link', { name: '填寫問題回報' }).click();

  await expect(page.getByRole('heading', { name: '問題回報' })).toBeVisible();
  await expect(field(page, '電子郵件')).toHaveValue('verified@example.com');
  // Going back must land in the chat with its link still working, so the form is opened a second
  // time before it is sent.
  await button(page, '返回').click();
  await pageInside(page).getByRole('link', { name: '填寫問題回報' }).click();
  await pageInside(page).getByRole('button', { name: '提交' }).click();
  await expect(page.getByText('已收到你的回報')).toBeVisible();
  await button(page, '關閉').click();
  await expect(pageInside(page).getByPlaceholder('輸入訊息')).toBeVisible();
});

test('a visitor reports what a dialog has said, on the form for visitors', async ({ page, world }) => {
  // Without a rider's name nobody is signed in, and the payment settings answer with a dialog
  // whose report button is used next.
  await world.open(undefined, { link: linkTo('PAY_SETTING_SCREEN') });
  await button(page, '問題回報').click();
  await expect(pageInside(page).getByText('表單：訪客的問題回報')).toBeVisible();
  await expect(field(page, '錯誤代碼')).toHaveValue('REGISTER');
});

test('a form that fails to load can be loaded again, and names the ride that was looked at', async ({
  page,
  world,
}) => {
  await world.open('every-ride', { link: linkTo('HISTORY_RECORD_SCREEN') });
  await page.getByText('方案騎乘').first().click();
  // The plate is noted while the ride is on screen, to compare it with the form at the end.
  const plate = await page.getByText(/^R[SM]-\d+$/).textContent();
  // The fault has no `times`; `liftFaults` ends it just before the second try.
  const fault = { path: 'desk/hc/*', kind: 'status', status: 500 };
  await world.fault(fault);
  await page.getByTestId('main_goToQUESTION_REPORT_SCREEN').click();
  await expect(page.getByText('無法讀取頁面')).toBeVisible();
  await world.liftFaults();
  await button(page, '再試一次').click();
  await expect(field(page, '車牌號碼')).toHaveValue(String(plate));
});
