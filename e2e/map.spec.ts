import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

type Machine = { plate: string; type: string; stationId: number | null; accountId: number | null; refuses?: object };

const marker = (page: Page, id: number) => page.getByTestId(`main_selectScooterStation_${id}`);
const numberOf = async (page: Page, id: number) => Number(await marker(page, id).textContent());

/** The finger moves the map by so many points, from where no sheet lies on it. */
async function drag(page: Page, x: number, y: number) {
  const from = { x: 320, y: 170 };
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(from.x + x, from.y + y, { steps: 8 });
  // Held still before it leaves, so that the map doesn't run on.
  await page.waitForTimeout(200);
  await page.mouse.up();
}

test('stations tell how many machines they have, of the town in sight', async ({ page, world }) => {
  await world.control('settings', { isPaused: true });
  await world.open('verified');
  await expect(marker(page, 15)).toBeVisible();

  const machines: Machine[] = await world.control('machines');
  const gone = machines.find(({ type, stationId, accountId }) => type === 'SCOOTER' && stationId === 15 && !accountId);
  const before = await numberOf(page, 15);
  await world.control(`machines/${gone?.plate}`, { accountId: 999 }, 'PATCH');
  await expect(marker(page, 15)).toHaveText(String(before - 1));

  // The second town's scooter stations come with its first view, and the first town's go.
  await page.getByTestId('stationSearchBar').fill('北湖體育館');
  await page.getByRole('button', { name: /^北湖體育館(?!機車站)/ }).click();
  await expect(marker(page, 61)).toBeAttached();
  await expect(marker(page, 15)).not.toBeAttached();
});

test('a selected station keeps its sheet until the map has left it, and one press leads back', async ({
  page,
  world,
}) => {
  await world.open('verified');
  await marker(page, 15).click();
  const sheet = page.getByRole('button', { name: '開啟導航' });
  await expect(sheet).toBeInViewport();
  await expect(marker(page, 15)).not.toBeAttached();
  await drag(page, 0, 100);
  await expect(sheet).toBeInViewport();
  // A finger that comes down while the map still moves only stops it.
  await expect(async () => {
    await drag(page, -100, 600);
    await expect(sheet).not.toBeInViewport({ timeout: 1000 });
  }).toPass();

  await page.getByRole('button', { name: '回到我的位置' }).click();
  await expect(marker(page, 15)).toBeInViewport();
});

test('visitors see where riding is possible, and are led to the registration', async ({ page, world }) => {
  await page.goto(`${world.address}app/?screen=GUEST_DASHBOARD_SCREEN`);
  await expect(page.getByTestId('map').locator('path')).toHaveCount(6);
  await expect(page.locator('[data-testid^=main_select]')).toHaveCount(0);
  await page.getByRole('button', { name: '掃碼租車' }).click();
  await page.getByRole('button', { name: '前往註冊' }).click();
  await expect(page.getByText('略過')).toBeVisible();
});
