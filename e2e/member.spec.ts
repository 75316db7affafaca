/*
 * Goes from the profile page into the rows of the settings in turn, knows the page behind each by
 * a text of its own, and comes back before the next.
 */
import { expect, test } from './support/test';

/** Row of the settings → a text that only its page has. */
const SETTINGS: [row: RegExp, sign: string][] = [
  [/^名稱/, '完成'],
  [/^手機/, '變更手機號碼'],
  [/^E-mail/, '輸入 Email 地址'],
  [/^帳號設定/, '移動帳號設定'],
  [/^關於/, '關於 ravo'],
];

test('every page of the member area opens from the profile page', async ({ page, world }) => {
  await page.goto(`${world.address}as/monthly?screen=PERSONAL_PROFILE_SCREEN`);
  await expect(page.getByText('可用時數')).toBeVisible();
  await expect(page.getByText('300 分鐘月用量方案').first()).toBeVisible();
  await page.getByRole('button', { name: '用戶設定' }).click();

  for (const [row, sign] of SETTINGS) {
    await page.getByRole('button', { name: row }).click();
    // Exact, because a longer text that merely contains the sign would match otherwise.
    await expect(page.getByText(sign, { exact: true })).toBeVisible();
    await page.getByRole('button', { name: '返回' }).click();
    await expect(page.getByText('個人資訊')).toBeVisible();
  }
});
