/*
 * Binds a new card through the bank's page in a popup, then makes the app believe its tab was
 * hidden and shown again, and checks on the service that one card is left, that it is not the old
 * one, and that the account has it selected.
 */
import { expect, linkTo, test } from './support/test';

test('a card that the bank verifies in another tab takes the place of the old one', async ({ page, world }) => {
  const [{ id: oldId }] = (await world.control('riders/verified')).cards;
  await world.open('verified', { link: linkTo('RAVO_CARD_EDITING_SCREEN') });
  const opened = page.waitForEvent('popup');
  await page.frameLocator('iframe').getByRole('button', { name: '需要 3D 驗證' }).click();
  const bank = await opened;
  await bank.getByRole('button', { name: '驗證成功' }).click();
  await expect(bank.getByText('您可以關閉這個分頁')).toBeVisible();
  await bank.close();
  // No tab of a headless browser is ever hidden.
  await page.evaluate(() => {
    // Both states are played, as the app may react to the change back to visible. `configurable`
    // lets the second round redefine the property.
    for (const state of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: state });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });

  await expect(page.getByRole('heading', { name: '支付設定' })).toBeVisible();
  await expect(page.getByText('4242')).toBeVisible();
  await expect.poll(async () => (await world.control('riders/verified')).cards).toHaveLength(1);
  const { cards, account } = await world.control('riders/verified');
  expect(cards[0].id).not.toBe(oldId);
  expect(account.selectedCreditCardId).toBe(cards[0].id);
});
