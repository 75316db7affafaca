/*
 * Follows coupons, missions and one-time offers through the app, and compares the page with what
 * the service has stored. Prices are read off the payment button and compared with each other, so
 * no fare is written down here. Claimed missions are read from the rider's metadata through the
 * control calls. Each test works in its own world, where the order of steps matters, since a later
 * screen shows what an earlier step has saved.
 */
import type { Page } from '@playwright/test';
import { dashboard, expect, linkTo, test, type World } from './support/test';

/**
 * The JSON is encoded so that its braces and quotes survive as one query value.
 */
const CHECKOUT = `?screen=RAVO_CHECKOUT_SCREEN&params=${encodeURIComponent('{"isIgnorableToTakePhoto":true}')}`;
/**
 * Exact matching holds for names given as text; Playwright ignores it for a regular expression,
 * which has to bring its own anchors.
 */
const buttonsOf = (page: Page) => (name: string | RegExp) => page.getByRole('button', { name, exact: true });
async function priceIn(page: Page) {
  // It waits until the price with the coupon is known.
  const button = page.getByRole('button', { name: /^付款 \d+ 元/, disabled: false });
  // Takes the first run of digits, so 付款 45 元 gives 45. Without digits the result is NaN, which
  // passes no greater or less comparison, and a poll goes on.
  return Number((await button.textContent())?.match(/\d+/)?.[0]);
}

/**
 * The missions are stored as JSON text inside the metadata. Ids come back in stored order with
 * repeats kept, so callers can tell a second claim from a first.
 */
async function takenBy(world: World, rider: string): Promise<number[]> {
  const { metaValue } = (await world.control(`riders/${rider}`)).meta.missions;
  return JSON.parse(metaValue).map(({ missionId }: { missionId: number }) => missionId);
}

test('a checkout takes the coupon that ends first; the rider takes it off, and pays with one from a friend', async ({
  page,
  world,
}) => {
  const button = buttonsOf(page);
  const coupon = (name: string) => page.getByRole('checkbox', { name });
  await page.goto(`${world.address}as/returned${CHECKOUT}`);
  await expect(page.getByText('騎乘 8 折')).toBeVisible();
  const byDefault = await priceIn(page);

  await button('變更').click();
  await expect(coupon('騎乘 8 折')).toBeChecked();
  await coupon('騎乘 8 折').click();
  await button('儲存').click();
  // The price is polled because the button may still show the old amount just after saving.
  await expect.poll(() => priceIn(page)).toBeGreaterThan(byDefault);
  const whole = await priceIn(page);

  await button('新增').click();
  await page.getByLabel('優惠碼').fill('nonsense');
  await page.getByLabel('優惠碼').press('Enter');
  await expect(page.getByText('此優惠碼無效！')).toBeVisible();
  await page.getByLabel('優惠碼').fill('FRIEND');
  await page.getByLabel('優惠碼').press('Enter');
  await coupon('朋友送的 9 折').click();
  await button('儲存').click();
  await expect.poll(() => priceIn(page)).toBeLessThan(whole);
  const price = await priceIn(page);

  await button(/^付款 \d+ 元/).click();
  await expect(page.getByText('還車成功')).toBeVisible();
  // The service must have charged once, and exactly the amount that stood on the button.
  expect((await world.control('riders/returned')).charges).toMatchObject([{ amount: price }]);
});

test('a coupon by link is offered on the map, and stands in the wallet and on the map from then on', async ({
  page,
  world,
}) => {
  const button = buttonsOf(page);
  const param = encodeURIComponent(JSON.stringify({ id: 4, code: 'WELCOME' }));
  await world.open('no-coupons', { link: `vovodez://acquire_coupon?param=${param}` });
  await expect(page.getByText('送您 新朋友見面禮')).toBeVisible();
  await button('領取優惠').click();
  await expect(page.getByText('您的優惠')).toBeVisible();
  await expect(page.getByText('新朋友見面禮')).toBeVisible();
  await button('返回').click();
  // The pill takes no press before it has come to rest.
  await expect(async () => {
    // Pressing and checking are retried together: a press that came too early has no effect, and
    // the short timeout lets the next one follow soon.
    await button('優惠券').click();
    await expect(page.getByText('有 1 張優惠券可用！').first()).toBeVisible({ timeout: 1500 });
  }).toPass();
});

test('the missions begin, a ride starts the streak, and its reward is claimed once', async ({
  context,
  page,
  world,
}) => {
  test.slow();
  const button = buttonsOf(page);
  const missions = linkTo('SCOOTER_RENTAL_COMBO_MISSION_SCREEN');
  await world.open('verified', { link: missions });
  await button('瞭解連擊').click();
  // Slides 2 to 5 make four presses before the last button, 開始挑戰, appears.
  for (let slide = 2; slide < 6; slide += 1) await button('下一步').click();
  await button('開始挑戰').click();
  await expect(page.getByText('趕快騎乘增加連擊！')).toBeVisible();
  await expect(page.getByText('突破自己')).toBeVisible();

  const machines = await world.control('machines');
  // Free means a scooter that no account holds and that is not set to refuse.
  const free = (one: Record<string, unknown>) => one.type === 'SCOOTER' && one.accountId === null && !one.refuses;
  const { plate, latitude, longitude } = machines.find(
    (one: Record<string, unknown>) => free(one) && one.model !== 'wgt' && one.stationId === 1,
  );
  // The phone is placed where the chosen machine stands before the app opens again, so the ride
  // begins beside it.
  await context.setGeolocation({ latitude, longitude });
  await world.open('verified');
  // Links to the scanner wait until the phone is known.
  await expect(dashboard(page)).toBeVisible();
  await world.follow(linkTo('SCAN_QR_CODE_TO_RENT_DEVICE'));
  await button('輸入車輛編號').click();
  await page.getByRole('textbox').fill(plate);
  await page.getByRole('textbox').press('Enter');
  await button('完成檢查，車輛沒問題').click();
  await expect(button('啟動車子')).toBeVisible();

  await world.open('verified', { link: missions });
  await expect(page.getByText('連擊創新高！')).toBeVisible();
  await button('領取 突破自己').click();
  await expect(page.getByText('您的優惠')).toBeVisible();
  await world.open('verified', { link: missions });
  await expect(page.getByText('已領取')).toBeVisible();
  await expect(button('領取 突破自己')).toBeDisabled();
  // Order and repeats both count: four entries for mission 1, then one each for 2 and 3. A reward
  // claimed twice would lengthen the list.
  expect(await takenBy(world, 'verified')).toEqual([1, 1, 1, 1, 2, 3]);
});

test('the missions are kept while what they depend on fails in turn', async ({ page, world }) => {
  test.slow();
  const taken = await takenBy(world, 'missions');
  expect(taken).toHaveLength(4);
  // One source fails per round. Only a failed user-meta/get-self hides the missions, as they are
  // stored there; with the others the screen still shows its title.
  for (const path of ['user-meta/get-self', 'accounts/same-mobile-accounts-info', 'ravo-options', 'account-apply/*']) {
    await world.fault({ path, kind: 'refusal', code: 'BROKEN' });
    await page.goto(`${world.address}as/missions?screen=SCOOTER_RENTAL_COMBO_MISSION_SCREEN`);
    await expect(
      page.getByText(path === 'user-meta/get-self' ? '無法讀取任務' : '騎乘任務', { exact: true }),
    ).toBeVisible();
    // Waiting for the network to go quiet gives a mistaken save time to reach the service before
    // the list is compared.
    await page.waitForLoadState('networkidle');
    expect(await takenBy(world, 'missions')).toEqual(taken);
    // Lifted at the end of the round so that the next fault acts alone.
    await world.liftFaults();
  }
  await page.reload();
  await expect(page.getByText('領取獎勵')).toBeVisible();
  expect(await takenBy(world, 'missions')).toEqual(taken);
});

test('a one-time offer is used once, and the second try is told', async ({ context, page, world }) => {
  const button = buttonsOf(page);
  // Brings a tab up to the unused offer. Both tabs get there before either uses it, so the second
  // still shows 尚未使用 when the first has spent it.
  const open = async (tab: Page) => {
    await tab.goto(`${world.address}as/verified?link=${encodeURIComponent(linkTo('RAVO_LIFE_CIRCLE_SCREEN'))}`);
    await buttonsOf(tab)('轉角早餐').click();
    await buttonsOf(tab)('使用優惠券').click();
    await expect(buttonsOf(tab)('尚未使用')).toBeEnabled();
  };
  await open(page);
  const second = await context.newPage();
  await open(second);
  await button('尚未使用').click();
  await expect(button('已使用')).toBeDisabled();
  await buttonsOf(second)('尚未使用').click();
  await expect(second.getByText('兌換失敗，此優惠券無法使用')).toBeVisible();
  await expect(buttonsOf(second)('已使用')).toBeDisabled();
  await button('關閉').click();
  await expect(button('已使用')).toBeDisabled();
});
