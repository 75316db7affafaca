/*
 * Opens the service's own start page in a wide window, where the app runs in a frame next to a
 * list of riders. The tests choose a rider there and look inside the frame.
 */
import { expect, test } from './support/test';

test.use({ viewport: { width: 1440, height: 900 } });

test('in a wide window the chosen rider is on a phone beside the controls', async ({ page, world }) => {
  await page.goto(world.address);
  const phone = page.frameLocator('iframe[title="Phone"]');
  await expect(phone.getByText('使用 Email 登入／註冊')).toBeVisible();
  // Runs inside the frame, so the sizes are those of the phone and not of the 1440 by 900 window.
  expect(await phone.locator('body').evaluate(() => [innerWidth, innerHeight])).toEqual([390, 844]);

  await page.getByRole('link', { name: /^verified/ }).click();
  await expect(phone.getByRole('button', { name: '掃碼租車' })).toBeVisible();
  await page.reload();
  await expect(phone.getByRole('button', { name: '掃碼租車' })).toBeVisible();
});

test('whoever opens it far away stands in the city all the same', async ({ context, page, world }) => {
  // A place in Europe, far from the stations; station 15 must be in view even so.
  await context.setGeolocation({ latitude: 52.52, longitude: 13.405 });
  await page.goto(world.address);
  await page.getByRole('link', { name: /^verified/ }).click();
  const phone = page.frameLocator('iframe[title="Phone"]');
  await expect(phone.getByTestId('main_selectScooterStation_15')).toBeInViewport();
});
