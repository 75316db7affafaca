/*
 * Buys, changes, pauses and renews plans, and compares what the rider reads with what the
 * simulated server has recorded. `at` builds the address that opens a screen directly for a rider,
 * `chargesOf` reads the charges back, and `world.fault` makes a chosen call fail once. A fault has
 * to be set before the press that is to meet it. The recorded charges show whether another try has
 * paid twice.
 */
import { expect, test, type World } from './support/test';

/**
 * Has no slash in front, because `world.address` ends with one. The parameters travel as escaped
 * JSON: { ridePlanType: 'MONTHLY' } becomes %7B%22ridePlanType%22%3A%22MONTHLY%22%7D, and a screen
 * without any gets %7B%7D.
 */
const at = (rider: string, screen: string, params: object = {}) =>
  `as/${rider}?screen=${screen}&params=${encodeURIComponent(JSON.stringify(params))}`;
const chargesOf = async (world: World, rider: string): Promise<{ amount: number }[]> =>
  (await world.control(`riders/${rider}`)).charges;

test('a plan with a coupon: what the button says is charged, and the member page has it', async ({ page, world }) => {
  await page.goto(world.address + at('verified', 'PLAN_LIST_SCREEN'));
  await page.getByRole('button', { name: /^月用量方案/ }).click();
  await page.getByRole('button', { name: '選擇 300 分鐘' }).click();

  await page.getByRole('button', { name: '付款 279 元' }).click();
  await expect(page.getByText('購買成功')).toBeVisible();
  // Matching a list also compares its length, so this demands exactly one charge, of the amount
  // that the button named.
  expect(await chargesOf(world, 'verified')).toMatchObject([{ amount: 279 }]);
  await page.getByRole('button', { name: '確認' }).click();
  await expect(page.getByText('下期方案', { exact: true })).toBeVisible();
});

test('an old plan gives way to a new one: a refused card, and only the purchase is sent again', async ({
  page,
  world,
}) => {
  await page.goto(
    world.address + at('old-plan', 'UPGRADE_PURCHASE_CONTRACT_SCREEN', { ridePlanId: 12, contractId: 112 }),
  );
  // Only the purchase fails. The old plan has ended by then, so the second press has just the
  // purchase left to do.
  await world.fault({ path: 'contracts/purchase-with-creditcard/*', kind: 'error', code: 'PAYMENT_FAILED', times: 1 });
  await page.getByRole('button', { name: '確認變更' }).click();
  await expect(page.getByText(/您的舊方案已終止/)).toBeVisible();

  // A detour to the payment settings must not lose the change that is half done.
  await page.getByRole('button', { name: '編輯付款方式' }).click();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByText(/您的舊方案已終止/)).toBeVisible();
  await page.getByRole('button', { name: '確認變更' }).click();
  await expect(page.getByText('變更成功')).toBeVisible();
  expect(await chargesOf(world, 'old-plan')).toHaveLength(1);
});

test('a plan that is sold once to each phone number names the account that has it', async ({ page, world }) => {
  await page.goto(world.address + at('once-only-spent', 'PLAN_SCREEN', { ridePlanType: 'MONTHLY' }));
  await page.getByRole('radio', { name: /^60 分鐘/ }).click();
  await page.getByRole('button', { name: '選擇 60 分鐘' }).click();
  await page.getByRole('button', { name: /^付款/ }).click();
  await expect(page.getByText(/已購買過此限購一次方案/)).toBeVisible();
});

test('a pause that was half done is finished, and ended again', async ({ page, world }) => {
  await page.goto(world.address + at('monthly', 'PAUSE_CONTRACT_SCREEN', { terminationUserContract: true }));
  // Fails once, so the first press leaves the pause unfinished and the second completes it.
  await world.fault({ path: 'user-meta/save-self', kind: 'error', code: 'BUSY', times: 1 });
  await page.getByRole('button', { name: '暫停方案' }).click();
  await expect(page.getByText(/暫停尚未完成/)).toBeVisible();
  await page.getByRole('button', { name: '暫停方案' }).click();
  // The notice goes with the press. Whoever left then would close the app in mid-pause.
  await expect(page.getByText('恢復方案', { exact: true })).toBeVisible();

  await page.goto(world.address + at('monthly', 'ALTER_NEXT_RIDE_PLAN_SCREEN'));
  await expect(page.getByText(/您的方案將暫停/)).toBeVisible();
  await page.getByRole('button', { name: '立即終止' }).click();
  await expect(page.getByText(/您的方案將暫停/)).toBeHidden();
  // The pause is kept under this name in the rider's meta. Ending it has to remove the entry; one
  // that was set to null would still count as there.
  expect((await world.control('riders/monthly')).meta).not.toHaveProperty('resume_contract');
});

test('a plan that was paid as the app closed is told when the rider is about to buy again', async ({ page, world }) => {
  const checkout = world.address + at('verified', 'PURCHASE_RIDE_PLAN_SCREEN', { ridePlanId: 12, contractId: 112 });
  await page.goto(checkout);
  // The purchase is carried out, but its answer doesn't come, as when the app closes in between.
  await world.fault({ path: 'contracts/purchase-with-creditcard/*', kind: 'timeout', isDone: true, times: 1 });
  await page.getByRole('button', { name: '付款 279 元' }).click();
  // The charge has to be on record before the checkout is loaded again, or there would be nothing
  // to tell the rider.
  await expect.poll(() => chargesOf(world, 'verified')).toHaveLength(1);

  await page.goto(checkout);
  await expect(page.getByText('你已購買過此方案')).toBeVisible();
  expect(await chargesOf(world, 'verified')).toHaveLength(1);
});

test('a plan bought with LINE Pay ends the pause of the one before', async ({ page, world }) => {
  // Set before the app opens, so that the checkout already starts with LINE Pay.
  await world.control('riders/paused', { meta: { payment_method: 'linePay' } }, 'PATCH');
  await page.goto(world.address + at('paused', 'PLAN_SCREEN', { ridePlanType: 'MONTHLY' }));
  await page.getByRole('button', { name: '終止暫停，立即選擇 300 分鐘' }).click();
  // The wait starts before the press, or a quick popup would be missed.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: '付款 279 元' }).click();
  await (await opened).getByRole('button', { name: '付款' }).click();
  await expect.poll(() => chargesOf(world, 'paused')).toHaveLength(1);

  // The app was closed meanwhile, and no link leads back.
  await page.goto(world.address + at('paused', 'DASHBOARD_SCREEN'));
  // Opening the app is enough to end the pause, but it happens some time after the page has
  // loaded, hence the polling.
  await expect.poll(async () => (await world.control('riders/paused')).meta).not.toHaveProperty('resume_contract');
  // Finishing the purchase must not charge a second time.
  expect(await chargesOf(world, 'paused')).toHaveLength(1);
});

test('the gift for staying: taken once, and set for the renewal by another try', async ({ page, world }) => {
  await page.goto(world.address + at('monthly', 'SAVED_COMMUTING_TIME_SCREEN', { terminationUserContract: true }));
  await page.getByRole('button', { name: '繼續' }).click();
  // Only the step that sets the coupon for the renewal fails. The gift is taken by then, so the
  // second press must repeat that step without taking another.
  await world.fault({ path: '*/set-user-coupon-id-for-auto-renew', kind: 'error', code: 'BUSY', times: 1 });
  await page.getByRole('button', { name: '領取優惠' }).click();
  const notice = page.getByRole('alertdialog', { name: '變更尚未完成' });
  await expect(notice).toContainText('優惠券尚未套用');
  await notice.getByRole('button').click();
  await page.getByRole('button', { name: '領取優惠' }).click();
  await expect(page.getByText('續訂方案 5 折')).toBeVisible();

  // Loading another page shows that the coupon was stored and not just displayed.
  await page.goto(world.address + at('monthly', 'PERSONAL_PROFILE_SCREEN'));
  await expect(page.getByText('續訂方案 5 折')).toBeVisible();
});
