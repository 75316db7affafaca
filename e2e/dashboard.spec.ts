/*
 * Follows a member from the station search to a booked machine, and checks that the booking
 * outlives a reload. A second test goes to the help centre and back and expects the machines on
 * the map again.
 */
import { dashboard, expect, test } from './support/test';

const HERE = { latitude: 24.786910883028696, longitude: 120.99727397867707 };

test('a member finds a station by name, books a machine there and finds the booking again', async ({
  context,
  page,
  world,
}) => {
  await world.open('verified');
  await page.getByTestId('stationSearchBar').fill('行政大樓');
  await page.getByText('行政大樓西側').click();
  await expect(page.getByRole('heading', { name: '行政大樓西側' })).toBeVisible();
  await expect(page.getByText(/後續 .+ 元/).first()).toBeVisible();

  // The app asks for a fix that is at most a minute old.
  await context.setGeolocation(HERE);
  const book = page.getByRole('button', { name: /^預約 RS-/ }).first();
  // The label is read before the press, as the first matching button may be another one
  // afterwards. A label "預約 RS-0001" gives "RS-0001".
  const plate = (await book.getAttribute('aria-label'))?.replace('預約 ', '') ?? '';
  await book.click();
  await expect(page.getByText('取消預約')).toBeVisible();
  await expect(page.getByText(plate)).toBeVisible();

  // The reload drops what the page held in memory, so the booking has to be fetched again.
  await page.reload();
  await expect(page.getByText('取消預約')).toBeVisible();
  await expect(dashboard(page)).toBeVisible();
  await expect(page.getByTestId('stationSearchBar')).toBeHidden();
});

test('whoever comes back from another screen finds the map as it was', async ({ page, world }) => {
  await world.open('verified');
  await page.getByRole('button', { name: '幫助中心' }).click();
  await page.getByRole('button', { name: '關閉' }).click();
  await expect(page.getByRole('button', { name: /輛車$/ }).first()).toBeVisible();
});
