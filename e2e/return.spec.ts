/*
 * Checks the giving back of a scooter from two sides: what the rider sees on the page, and how
 * many return requests stand in the service's log. The shared setup opens the riding-scooter world
 * and presses 還車, so both tests start at the confirmation.
 */
import { expect, test, type World } from './support/test';

const isReturn = ({ path }: { path: string }) => path === 'api/scooters-infos/return';
const returnsIn = async (world: World) => (await world.control('log')).filter(isReturn).length;

test.beforeEach(async ({ page, world }) => {
  await world.open('riding-scooter');
  await page.getByRole('button', { name: '還車', exact: true }).click();
});

test('an app that is closed before the service took the machine back still has the ride, and can end it', async ({
  page,
  world,
}) => {
  const confirm = page.getByRole('button', { name: '確認還車' });
  // One timeout is enough: it uses itself up on the first confirmation, so the one after the
  // reload goes through and the log ends at two.
  await world.fault({ path: 'scooters-infos/return', kind: 'timeout', times: 1 });
  await confirm.click();
  await expect.poll(() => returnsIn(world)).toBe(1);
  await page.reload();

  await page.getByRole('button', { name: '還車', exact: true }).click();
  await confirm.click();
  await expect(page.getByText('拍照還車照片')).toBeVisible();
  expect(await returnsIn(world)).toBe(2);
});

test('a return without a network is not sent behind the rider’s back', async ({ context, page, world }) => {
  // The slowed bill call leaves time to see 車機定位中 and cut the network before any return is sent.
  await world.fault({ path: 'scooters-infos/bill', kind: 'delay', ms: 1500 });
  await page.getByRole('button', { name: '確認還車' }).click();
  await expect(page.getByText('車機定位中')).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByRole('button', { name: '去設定' })).toBeVisible({ timeout: 30_000 });
  await context.setOffline(false);
  await expect(page.getByRole('button', { name: '還車', exact: true })).toBeVisible();
  expect(await returnsIn(world)).toBe(0);
});
