/*
 * Takes a new member through the checklist that stands before the first ride, and checks that
 * stations and the main button lead to it until it is done. The long test is one chain: lessons,
 * map, cards and payment follow one another, and the app is opened again on the way to show that
 * progress is kept. The map is moved with real mouse steps, because its verdict depends on the
 * place in view.
 */
import type { Page } from '@playwright/test';
import { dashboard, expect, test } from './support/test';

const LIST = '完成設定，領取騎乘優惠';
const AGREE = '我同意並遵守上述注意事項';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test('a new member is led through lessons, a pause and the way to pay to the first ride', async ({
  page,
  world,
  context,
  geolocation,
}) => {
  await world.open('beginner');
  await button(page, /^騎乘教學/).click();
  for (const step of ['踢起側柱', '用力蹬地', '按下左煞車', '按下右煞車']) await button(page, step).click();
  await expect(page.getByText('ravo 禁止載人')).toBeVisible();
  await button(page, AGREE).click();
  await expect(page.getByText('1. 煞車檢查')).toBeVisible();

  // Whoever begins again goes on where he stopped.
  await world.open('beginner');
  await button(page, /^騎乘教學/).click();
  await expect(page.getByText('1. 煞車檢查')).toBeVisible();
  await button(page, AGREE).click();

  await expect(page.getByText('移動地圖看看吧！')).toBeVisible();
  const map = page.getByTestId('map');
  // Moves along a line a quarter of the way across the map, centred on its middle. With 300 the
  // finger goes from 150 above the middle to 150 below; a negative number goes up instead.
  const drag = async (y: number) => {
    const box = await map.boundingBox();
    if (!box) throw new Error('The map is gone.');
    const [x, middle] = [box.x + box.width / 4, box.y + box.height / 2];
    await page.mouse.move(x, middle - y / 2);
    await page.mouse.down();
    await page.mouse.move(x, middle + y / 2, { steps: 5 });
    // A map that is let go while it moves glides on.
    await page.waitForTimeout(200);
    await page.mouse.up();
  };
  // One drag may not reach the area in question, so it is repeated until the verdict shows. The
  // short timeout keeps a drag that fell short from holding up the next.
  const dragUntil = (y: number, verdict: string) =>
    expect(async () => {
      await drag(y);
      await expect(page.getByText(verdict)).toBeVisible({ timeout: 500 });
    }).toPass();
  await dragUntil(300, '這裡騎乘是不合法的喔！');
  // Goes the other way, back over the ground that the first drags covered.
  await dragUntil(-300, '此區域可放心騎乘');
  await button(page, AGREE).click();

  await expect(page.getByText('滑動小卡，熟悉區域')).toBeVisible();
  await button(page, '我瞭解').click();

  await expect(page.getByText('已完成')).toHaveCount(2);
  await button(page, '先不用').click();
  await expect(page.getByText('校園認證')).toBeHidden();
  await button(page, /^支付設定/).click();
  await page.getByRole('radio', { name: /LINE Pay/ }).click();
  // The browser's position is as old as the test by now.
  await context.setGeolocation(geolocation ?? null);
  await world.open('beginner');

  await button(page, '領取 5 分鐘折價券').click();
  await expect(page.getByText('單次散租')).toBeHidden();
  await button(page, '掃碼租車').click();
  await expect(page.getByText('掃描 QR Code 借車')).toBeVisible();
});

test('until then stations and the main button lead to the checklist', async ({ page, world }) => {
  await world.open('beginner-half');
  await expect(page.getByText(LIST)).toBeVisible();
  await button(page, '關閉').click();
  // Without this, the check after the station could be met by a list that had never closed.
  await expect(page.getByText(LIST)).toBeHidden();
  await page.getByTestId('stationSearchBar').fill('行政大樓');
  // The map has a marker of that name too, but without the text.
  await button(page, /行政大樓西側/)
    .filter({ hasText: '行政大樓西側' })
    .click();
  await expect(page.getByText(LIST)).toBeVisible();
  await button(page, '關閉').click();
  await button(page, '填寫資料準備騎乘').click();
  await expect(page.getByText(LIST)).toBeVisible();
  // The list lies over the dashboard and doesn't replace it, so both are visible together.
  await expect(dashboard(page)).toBeVisible();
});
