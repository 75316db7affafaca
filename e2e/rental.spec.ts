/*
 * Rides machines of both kinds from the booking to the return, and checks that the app keeps up
 * when the ride changes without it: by a reload, a fence, customer service or a lost answer.
 * `findMachine` picks a free machine from the simulated server, and the tests then place the rider
 * at its position. The server's record of the latest ride tells when a return is really through,
 * whatever the page shows.
 */
import type { Page } from '@playwright/test';
import { dashboard, expect, linkTo, test, type World } from './support/test';

type Machine = { type: string; plate: string; model: string; stationId: number; latitude: number; longitude: number };
type Station = { id: number; name: string };

/**
 * Both kinds go through the same test; just the type, the address of the station list and the
 * label for parking differ.
 */
const KINDS = {
  'a kick-scooter': { type: 'SCOOTER', stations: 'api/scooter-rental-stations/active-stations', park: '臨停' },
  'an e-motorbike': { type: 'VEHICLE', stations: 'cache/rental-stations/cache/info', park: '熄火臨停' },
};

/**
 * Exact names matter: 還車 would otherwise match 確認還車 too, and Playwright refuses to click when a
 * name fits several elements.
 */
const buttonsOf = (page: Page) => (name: string) => page.getByRole('button', { name, exact: true });

/** A machine near the map's centre that anybody can have, and the name of its station. */
async function findMachine(world: World, { type, stations }: (typeof KINDS)['a kick-scooter']) {
  const machines: (Machine & { accountId: number | null; refuses?: object })[] = await world.control('machines');
  // Takes the first machine at station 1 that nobody has and that isn't set to refuse. The tests
  // can't go on without one, so finding none ends them with a clear error.
  const machine = machines.find(
    (one) => one.type === type && one.accountId === null && !one.refuses && one.model !== 'wgt' && one.stationId === 1,
  );
  if (!machine) throw new Error(`No ${type} is free.`);
  const names: Station[] = await world.read(stations);
  return { ...machine, station: names.find(({ id }) => id === machine.stationId)?.name ?? '' };
}

for (const [name, kind] of Object.entries(KINDS)) {
  test(`${name} is booked, given up, booked again, picked up, parked, ridden on and returned`, async ({
    context,
    page,
    world,
  }) => {
    // Triples the time limit, as the whole way from booking to return takes long.
    test.slow();
    const button = buttonsOf(page);
    const { plate, station, latitude, longitude } = await findMachine(world, kind);
    // Called twice, to show that a booking that was given up leaves the machine free for the same
    // rider.
    const book = async () => {
      await page.getByTestId('stationSearchBar').fill(station);
      await page.getByText(station, { exact: true }).click();
      // The app asks for a fix that is at most a minute old.
      await context.setGeolocation({ latitude, longitude });
      await button(`預約 ${plate}`).click();
    };

    await world.open('verified');
    await book();
    await button('取消預約').click();
    await button('放棄預約').click();
    await book();
    await button('掃碼解鎖').click();
    await button(plate).click();
    await button('完成檢查，車輛沒問題').click();

    await button('啟動車子').click();
    await button(kind.park).click();
    await expect(button('開機')).toBeVisible();
    // The app is closed in mid-ride.
    await page.reload();
    // The ride and its being parked must have survived the reload, or this button wouldn't be
    // there.
    await button('開機').click();
    await expect(button(kind.park)).toBeVisible();
    await button('還車').click();
    await button('確認還車').click();
    await expect(page.getByText('拍照還車照片')).toBeVisible();
    // Asked after the photo page has come up, when the return is through. The end has to be a
    // string, so a ride that is still open with null there fails.
    expect((await world.control('riders/verified')).latestRide).toMatchObject({
      engineLicenseNumber: plate,
      lastRentalEndedAt: expect.any(String),
    });
  });
}

test('the first ride, by typed number: parking and returning are explained first', async ({ context, page, world }) => {
  const button = buttonsOf(page);
  const { plate, latitude, longitude } = await findMachine(world, KINDS['a kick-scooter']);
  await context.setGeolocation({ latitude, longitude });
  await world.open('no-licence');
  // Links to the scanner wait until the phone is known.
  await expect(dashboard(page)).toBeVisible();
  await world.follow(linkTo('SCAN_QR_CODE_TO_RENT_DEVICE'));
  await button('輸入車輛編號').click();
  await page.getByRole('textbox').fill(plate);
  await page.getByRole('textbox').press('Enter');
  await button('完成檢查，車輛沒問題').click();

  await button('啟動車子').click();
  await button('臨停').click();
  // This rider has to dismiss an explanation before the machine is parked. The rider of the test
  // above goes straight from the same button to the parked state.
  await button('我知道了').click();
  await expect(button('開機')).toBeVisible();
  await button('還車').click();
  await button('確認還車').click();
  await expect(page.getByText('拍照還車照片')).toBeVisible();
});

test('the card follows the ride, whoever changes it', async ({ page, world }) => {
  const button = buttonsOf(page);
  // Sets both kinds of fence data in one go. An entry in the record takes away parking and a time
  // in `outside` takes away the return; an empty list and null bring them back. There is no reload
  // in between, so the app has to notice by itself.
  const areas = (multiFeatureEfenceRecord: object[], outside: number | null) =>
    world.control('machines/RS-0001/e-fence', { multiFeatureEfenceRecord, efence: { outside, return: null } }, 'PUT');
  await world.open('riding-scooter');
  await expect(button('臨停')).toBeEnabled();
  await areas([{ 3: Date.now() }], null);
  await expect(button('臨停')).toBeDisabled();
  await areas([], Date.now());
  await expect(page.getByText('將車子牽回營運範圍')).toBeVisible();
  await expect(button('還車')).toBeHidden();
  await areas([], null);
  await expect(button('還車')).toBeVisible();

  // Customer service ends the ride.
  await world.control('riders/riding-scooter/ride', undefined, 'DELETE');
  await expect(button('還車')).toBeHidden();
  await expect(button('掃碼租車')).toBeVisible();
});

test('an app that is closed in mid-return opens without the ride, and leads to its payment', async ({
  page,
  world,
}) => {
  const button = buttonsOf(page);
  await world.open('riding-scooter');
  await button('還車').click();
  // The server ends the ride but its answer doesn't arrive, which holds the app in mid-return long
  // enough to be closed there.
  await world.fault({ path: 'scooters-infos/return', kind: 'timeout', isDone: true, times: 1 });
  await button('確認還車').click();
  const endedAt = async () => (await world.control('riders/riding-scooter')).latestRide.lastRentalEndedAt;
  // Opened any earlier, the app could still find the ride running.
  await expect.poll(endedAt).not.toBeNull();

  await world.open('riding-scooter');
  await button('掃碼租車').click();
  await expect(page.getByText('oops! 您有一筆未結清的租借帳單。')).toBeVisible();
  await expect(button('前往記錄')).toBeVisible();
});

test('a return whose answer is lost still leads to the checkout', async ({ page, world }) => {
  const button = buttonsOf(page);
  await world.open('riding-scooter');
  await button('還車').click();
  // The same fault as in the test before, but here the app stays open and has to get to the
  // checkout without the answer.
  await world.fault({ path: 'scooters-infos/return', kind: 'timeout', isDone: true, times: 1 });
  await button('確認還車').click();
  // Waits longer than the other checks, since the app may need a while to get over the missing
  // answer.
  await expect(page.getByText('拍照還車照片')).toBeVisible({ timeout: 40_000 });
});
