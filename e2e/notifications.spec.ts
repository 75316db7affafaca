/*
 * Follows news from where it shows up to the page it leads to: announcements that open by
 * themselves, the list of notifications, and one that was tapped. Announcements are switched on
 * for the whole file, so a test that needs what lies beneath closes them or presses one of their
 * entries first.
 */
import type { Page } from '@playwright/test';
import { dashboard, expect, test, type World } from './support/test';

test.use({ showsAnnouncements: true });

const NORTH_LAKE = { latitude: 25.087, longitude: 121.367 };
const enoughForToday = { name: '今日不再顯示' };

test('announcements come up by themselves until the rider has had enough for today', async ({ page, world }) => {
  await world.open('verified');
  await page.getByRole('checkbox', enoughForToday).first().click();
  await page.getByRole('button', { name: '新版地圖上線' }).click();
  await expect(page.getByRole('heading', { name: '公告' })).toBeVisible();
  await expect(page.getByText('系統更新')).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();

  await page.reload();
  await page.getByRole('button', { name: /^湖畔步道本週施工/ }).click();
  await page.getByRole('tab', { name: '系統公告' }).click();
  await expect(page.getByText('週末騎乘八折')).toBeVisible();
  await expect(page.getByText('北湖新增站點')).toBeHidden();
  // The box was ticked before the reload, so the announcement stays away now.
  await expect(page.getByRole('checkbox', enoughForToday)).toBeHidden();
});

test('in another town there is other news', async ({ context, page, world }) => {
  // Set before the app opens, so that its first news already belongs to this town.
  await context.setGeolocation(NORTH_LAKE);
  await world.open('verified');
  await expect(page.getByText('NEW北湖新增站點')).toBeVisible();
});

test('unread notifications are counted, and each leads where it says', async ({ context, page, world }) => {
  await world.open('notified');
  await page.getByTestId('modal_announcement_close').click();
  await expect(page).toHaveTitle(/^\(7\) /);
  await page.getByRole('button', { name: /^湖畔步道本週施工/ }).click();

  // The wait starts before the press, or a page that opened at once would be missed.
  const popup = context.waitForEvent('page');
  await page.getByRole('button', { name: /^校園證即將到期/ }).click();
  await (await popup).close();
  await expect(page).not.toHaveTitle(/\d/);
  await page.getByRole('button', { name: /^週末騎乘八折/ }).click();
  await expect(page.getByText('週六、週日全天適用')).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: /^錄取通知已到期/ }).click();
  await expect(dashboard(page)).toBeVisible();
});

const openTapped = (notificationId: string, { page, world }: { page: Page; world: World }) => {
  // The notification is JSON inside JSON, so both levels have to be written. For '2' the result is
  // {"notification":"{\"data\":{\"notificationId\":\"2\"}}"}, which URLSearchParams then escapes
  // for the address.
  const params = JSON.stringify({ notification: JSON.stringify({ data: { notificationId } }) });
  const query = new URLSearchParams({ screen: 'USER_NOTIFICATION_REDIRECTION_SCREEN', params });
  return page.goto(`${world.address}as/notified?${query}`);
};

test('a tapped notification opens what it tells of', async ({ page, world }) => {
  await openTapped('2', { page, world });
  await expect(page.getByText('週六、週日全天適用')).toBeVisible();
});

test('announcements never lie over a failure', async ({ page, world }) => {
  // In place before the app opens, since the tapped notification makes the app call this path
  // straight away.
  await world.fault({ path: 'api/account-notifications/read', kind: 'status', status: 500 });
  await openTapped('2', { page, world });
  await expect(page.getByRole('checkbox', enoughForToday).first()).toBeVisible();
  // A click waits until the button itself would receive it. As the announcement is already
  // visible, this passes only if the failure lies above it.
  await page.getByRole('button', { name: '我知道了' }).click();
  await page.getByTestId('modal_announcement_close').click();
  await expect(dashboard(page)).toBeVisible();
});
