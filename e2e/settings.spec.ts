/*
 * Changes settings on the page and then opens the app again, so that what is checked has come back
 * from storage and not from the running page. It covers settings that are saved, one whose saving
 * fails, and the deletion of an account, which a booking prevents.
 */
import type { Page } from '@playwright/test';
import { expect, linkTo, test, type World } from './support/test';

/** Each call starts the app anew. */
const openScreen = (world: World, screen: string, rider = 'verified') => world.open(rider, { link: linkTo(screen) });

/**
 * Call it before the press that sends the request and await it afterwards: it sees only responses
 * that arrive once it is listening, and a quick one would be missed.
 */
const answered = (page: Page, path: string) => page.waitForResponse((response) => response.url().includes(path));

test('settings are still there after the app has started anew', async ({ page, world }) => {
  await openScreen(world, 'MEMBER_SETTING_SCREEN');
  const autoReturn = page.getByRole('switch', { name: '超時自動還車' });
  await expect(autoReturn).not.toBeChecked();
  const isSaved = answered(page, 'user-meta/save-self');
  await autoReturn.click();
  // Opening the next screen loads the page anew, which could cut off a save still under way.
  await isSaved;

  await page.getByRole('button', { name: '名稱' }).click();
  await page.getByLabel('姓名').fill('小綠');
  await page.getByRole('button', { name: '完成' }).click();
  await expect(page.getByRole('button', { name: '名稱 小綠' })).toBeVisible();

  await openScreen(world, 'INVOICE_SETTING_SCREEN');
  await page.getByRole('radio', { name: '手機條碼' }).click();
  const save = page.getByRole('button', { name: '儲存' });
  // With the barcode chosen but not filled in there is nothing to save yet.
  await expect(save).toBeDisabled();
  await page.getByRole('textbox', { name: '手機條碼' }).fill('/ABC+123');
  await save.click();
  await expect(save).toBeHidden();

  await openScreen(world, 'INVOICE_SETTING_SCREEN');
  await expect(page.getByRole('textbox', { name: '手機條碼' })).toHaveValue('/ABC+123');
  await openScreen(world, 'MEMBER_SETTING_SCREEN');
  await expect(autoReturn).toBeChecked();
  await expect(page.getByRole('button', { name: '名稱 小綠' })).toBeVisible();
});

test('a setting that can’t be saved goes back to what holds', async ({ page, world }) => {
  await openScreen(world, 'AUTO_RETURN_SETTING_SCREEN');
  // Without a count the fault stays for the whole test, and it touches only POST calls to this
  // path.
  await world.fault({ kind: 'error', code: 'BUSY', path: 'user-meta/save-self', method: 'POST' });
  const autoReturn = page.getByRole('switch', { name: '超時自動還車設定' });
  await autoReturn.click();
  await expect(page.getByText('未知錯誤，請聯繫客服')).toBeVisible();
  // The switch must fall back to off, the value the service still holds.
  await expect(autoReturn).not.toBeChecked();
});

test('an account goes only when nothing stands against it', async ({ page, world }) => {
  await openScreen(world, 'ACCOUNT_SETTING_SCREEN', 'booked');
  await page.getByRole('button', { name: '刪除帳號' }).click();
  await expect(page.getByText('您目前仍在預約中，如欲刪除帳號，請先取消預約')).toBeVisible();

  await openScreen(world, 'ACCOUNT_SETTING_SCREEN');
  await page.getByRole('button', { name: '刪除帳號' }).click();
  await page.getByRole('dialog').getByRole('button', { name: '確認' }).click();
  await expect(page.getByRole('button', { name: '使用 Email 登入／註冊' })).toBeVisible();
});
