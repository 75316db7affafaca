/*
 * Drives the payment of a returned ride through refusal, lost connection and an abandoned LINE Pay
 * page. Each test opens the checkout by its address as the same rider, presses the pay button and
 * reads the charges from the service, as a success page alone would not show that a ride was
 * charged twice. Faults are set before the press they are meant for.
 */
import type { Page } from '@playwright/test';
import { expect, test, type World } from './support/test';

const CHECKOUT = `?screen=RAVO_CHECKOUT_SCREEN&params=${encodeURIComponent('{"isIgnorableToTakePhoto":true}')}`;

const openCheckout = (page: Page, world: World) => page.goto(`${world.address}as/returned${CHECKOUT}`);
const payButton = (page: Page) => page.getByRole('button', { name: /^付款 \d+ 元/ });
const chargesOf = async (world: World) => (await world.control('riders/returned')).charges;

test('after a refused card another method and no coupon are chosen: both count, and the ride is paid once', async ({
  page,
  world,
}) => {
  // The ride starts on the card, so that the later choice of LINE Pay is a real change.
  await world.control('riders/returned', { meta: { payment_method: 'creditCard' } }, 'PATCH');
  const path = 'scooters-infos/checkout-with-creditcard';
  await world.fault({ path, kind: 'refusal', code: 'CARD_NOT_FOUND', times: 1 });
  await openCheckout(page, world);
  await payButton(page).click();
  await expect(page.getByText('付款失敗')).toBeVisible();

  const back = page.getByRole('button', { name: '返回' });
  await page.getByRole('button', { name: '編輯付款方式' }).click();
  await page.getByRole('radio', { name: /LINE Pay/ }).click();
  // `back` is a locator, looked up anew at each click, so it serves both the payment settings here
  // and the page opened below.
  await back.click();
  const coupon = page.getByText('騎乘 8 折');
  await coupon.click();
  await page.getByRole('checkbox', { name: '騎乘 8 折' }).click();
  await page.getByRole('button', { name: '儲存' }).click();
  await page.getByText(/使用 LINE Pay/).click();
  await expect(page.getByText('本次支付設定')).toBeVisible();
  await back.click();
  await expect(payButton(page)).toBeEnabled();
  await expect(coupon).toBeHidden();

  // The wait begins before the press, since a popup that opens earlier would be missed.
  const linePay = page.waitForEvent('popup');
  await payButton(page).click();
  await (await linePay).getByRole('button', { name: '付款' }).click();
  await expect(page.getByText('還車成功')).toBeVisible();
  expect(await chargesOf(world)).toHaveLength(1);

  await page.getByRole('button', { name: '確認' }).click();
  await expect(page.getByRole('button', { name: '確認' })).toBeHidden();
});

test('the connection breaks, the card is charged later: the page finds it by itself, once', async ({ page, world }) => {
  // The answer fails at once for the app's purposes, while the charge is made 15 s later. The page
  // must find it without another press.
  await world.fault({
    path: 'scooters-infos/checkout-with-creditcard',
    kind: 'timeout',
    doneAfterMs: 15_000,
    times: 1,
  });
  await openCheckout(page, world);
  await payButton(page).click();
  await expect(page.getByText(/尚未確認付款結果/)).toBeVisible({ timeout: 40_000 });
  // While the result is unknown the ride must not be payable again.
  await expect(payButton(page)).toBeHidden();
  await expect(page.getByText('還車成功')).toBeVisible({ timeout: 20_000 });
  expect(await chargesOf(world)).toHaveLength(1);
});

test('LINE Pay: given up once, then paid while the app is closed, and found when it opens', async ({ page, world }) => {
  await world.control('riders/returned', { meta: { payment_method: 'linePay' } }, 'PATCH');
  await openCheckout(page, world);
  const openPaymentPage = async () => {
    const opened = page.waitForEvent('popup');
    await payButton(page).click();
    return opened;
  };
  const first = await openPaymentPage();
  await first.close();
  await expect(page.getByText(/若您已在 LINE Pay 付款，請勿重複付款/)).toBeVisible();

  await openCheckout(page, world);
  const second = await openPaymentPage();
  // This leaves the app but not the popup, so the payment is finished with no page of the app
  // listening. The poll below therefore asks the service.
  await page.goto('about:blank');
  await second.getByRole('button', { name: '付款' }).click();
  await expect.poll(() => chargesOf(world)).toHaveLength(1);

  await openCheckout(page, world);
  await expect(page.getByText('還車成功')).toBeVisible();
  expect(await chargesOf(world)).toHaveLength(1);
});
