/*
 * Walks through the ways into an account: registering, signing in by mail, signing in after
 * signing out, and moving the account to another device. The mail and the text message never leave
 * the local service; the tests read or open them through its control calls. The mail helpers run
 * in order, first asking for the link and then opening it, and reaching the map is the usual sign
 * of success.
 */
import { expect, type Page } from '@playwright/test';
import { dashboard, linkTo, test, type World } from './support/test';

const PHONE = '0912345678';

/**
 * Only asks for the mail. A known address leads on to the waiting screen, while a new one first
 * brings up a dialog that the caller has to confirm.
 */
async function signInByMail(page: Page, email: string) {
  await page.getByRole('button', { name: '使用 Email 登入／註冊' }).click();
  await page.getByLabel('Email', { exact: true }).fill(email);
  await page.getByRole('button', { name: '下一步' }).click();
}

/** As the rider does it, in the mail app. */
async function openLink(page: Page, world: World) {
  await expect(page.getByRole('heading', { name: '認證你的 Email' })).toBeVisible();
  // The link may be opened only when the service lists a socket with login__ in it. Opened
  // earlier, its news could arrive before the app listens, and the app would go on waiting.
  await expect
    .poll(async () => JSON.stringify(await world.control('sockets')), { message: 'the app waits for the link' })
    .toContain('login__');
  // The empty object matters: with data given, control sends a POST instead of a GET.
  await world.control('mails/open', {});
}

const typeCode = async (page: Page, code: string) => {
  // The keys go to whatever has the focus, so the first box must have it. After a wrong code this
  // also waits until the boxes are ready for another try.
  await expect(page.getByLabel('驗證碼第 1 位')).toBeFocused();
  await page.keyboard.type(code);
};

test('a new rider registers by mail, proves the phone and answers the survey', async ({ page, world }) => {
  await world.open();
  await signInByMail(page, 'brand.new@example.com');
  await page.getByRole('dialog').getByRole('button', { name: '註冊', exact: true }).click();
  await openLink(page, world);

  await page.getByLabel('手機號碼').fill(PHONE);
  await page.getByRole('button', { name: '傳送驗證碼至手機' }).click();
  // A wrong code comes first, to show that the rider can still go on with the right one.
  await typeCode(page, '000000');
  await expect(page.getByText('驗證碼無效！')).toBeVisible();
  // The code is taken from the message the service recorded, as it isn't known beforehand.
  const [sms] = await world.control('sms');
  await typeCode(page, sms.code);

  await expect(page.getByRole('heading', { name: '設定支付方式' })).toBeVisible();
  await page.getByRole('button', { name: '略過' }).click();
  await page.getByRole('button', { name: '確認' }).click();
  await page.getByRole('radio', { name: '校園師生' }).click();
  await page.getByRole('button', { name: '下一步' }).click();
  await expect(dashboard(page)).toBeVisible();
  await expect(page.getByText('完成設定，領取騎乘優惠')).toBeVisible();
});

test('a known rider signs in by mail, and stays signed in', async ({ page, world }) => {
  // The address comes from the seeded rider, so the test needn't repeat it.
  const { account } = await world.control('riders/verified');
  await world.open();
  await signInByMail(page, account.email);
  await openLink(page, world);
  await expect(dashboard(page)).toBeVisible();
  // A reload drops all that the page held in memory, so the map can return only from a sign-in
  // that was stored.
  await page.reload();
  await expect(dashboard(page)).toBeVisible();
});

test('a rider who has signed out can sign in again', async ({ page, world }) => {
  const { account } = await world.control('riders/verified');
  await world.open('verified', { link: linkTo('MEMBER_SETTING_SCREEN') });
  await page.getByRole('button', { name: '登出' }).click();
  await signInByMail(page, account.email);
  await openLink(page, world);
  await expect(dashboard(page)).toBeVisible();
});

test('a rider with another phone moves the account to this one', async ({ page, world }) => {
  await world.open('second-phone');
  const offer = page.getByRole('alertdialog', { name: '是否要移動帳號' });
  await expect(offer).toContainText('30 天內有 2 次移轉機會');
  await offer.getByRole('button', { name: '確定' }).click();
  await expect(page.getByText('綁定成功')).toBeVisible();
  await expect(dashboard(page)).toBeVisible();
  const { account } = await world.control('riders/second-phone');
  // The offer spoke of 2 transfers; this one has used up one, which leaves 1, and the account now
  // names this browser as its device.
  expect(account).toMatchObject({ boundDeviceName: 'Browser', remainingDeviceChangeCount: 1 });
});

test('a rider without a transfer left is signed out', async ({ page, world }) => {
  await world.open('second-phone-spent');
  await page.getByRole('alertdialog', { name: '無法移動帳號' }).getByRole('button', { name: '確定' }).click();
  await expect(page.getByRole('button', { name: '使用 Email 登入／註冊' })).toBeVisible();
});

test('a device that can’t be bound leaves the rider two ways on', async ({ page, world }) => {
  // Clearing the bound device makes the app bind one at its start, and that is the call that fails
  // below.
  await world.control('riders/verified', { account: { boundDeviceImei: null } }, 'PATCH');
  await world.fault({ kind: 'error', code: 'BUSY', path: 'accounts/update-user-profile' });
  await world.open('verified');
  await expect(page.getByRole('button', { name: '登出' })).toBeVisible();
  // The fault has no count and would meet the second try too, so it is lifted before the button is
  // pressed.
  await world.liftFaults();
  await page.getByRole('button', { name: '再試一次' }).click();
  await expect(dashboard(page)).toBeVisible();
});
