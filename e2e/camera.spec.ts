import { expect } from '@playwright/test';
import { dashboard, linkTo, test } from './support/test';

// The film shows the QR code of this machine.
const PLATE = 'RS-0100';

test.use({
  permissions: ['geolocation', 'camera'],
  launchOptions: {
    executablePath: process.env.CHROMIUM_PATH,
    args: ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${process.env.RIDER_FILM}`],
  },
});

test('the code before the camera rents its machine; the photo of the return goes with the payment', async ({
  page,
  world,
}) => {
  // Somebody else may take it otherwise, the sooner the slower the browser is.
  await world.control('settings', { isPaused: true });
  await world.control(`machines/${PLATE}`, { accountId: null, isActive: true, power: 90 }, 'PATCH');
  await world.open('verified');
  // Links to the scanner wait until the phone is known.
  await expect(dashboard(page)).toBeVisible();
  // Camera and code reader begin slowly beside other work: the page after them is awaited from then on.
  const rented = page.waitForResponse(/\/new-rent\b/);
  await world.follow(linkTo('SCAN_QR_CODE_TO_RENT_DEVICE'));
  await rented;
  await expect(page.getByText('騎乘前檢查')).toBeVisible();
  expect((await world.control('riders/verified')).latestRide.engineLicenseNumber).toBe(PLATE);

  await page.getByRole('button', { name: '有問題，進入還車' }).click();
  await page.getByRole('button', { name: /拍照還車照片/ }).click();
  await page.getByRole('button', { name: '拍照', exact: true }).click();
  await expect(page.getByRole('img', { name: '還車照片' })).toBeVisible();

  await world.fault({ path: 'account-rental-images/upload/', kind: 'status', times: 1 });
  await page.getByRole('button', { name: '確認上傳，前往付款' }).click();
  await page.getByRole('button', { name: '再試一次' }).click();
  await expect(page.getByRole('button', { name: /上傳成功.*申訴證明/ })).toBeVisible();

  await page.getByRole('button', { name: /上傳成功/ }).click();
  await page.getByRole('button', { name: '拍照', exact: true }).click();
  await world.fault({ path: 'account-rental-images/upload/', kind: 'status' });
  await page.getByRole('button', { name: '確認上傳，前往付款' }).click();
  await page.getByRole('button', { name: '取消上傳' }).click();
  await expect(page.getByRole('button', { name: /上傳失敗.*繼續完成結帳流程/ })).toBeVisible();
});
