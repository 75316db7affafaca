/*
 * Applies for passes and for the right to rent with photos from a simulated camera, and checks
 * what the rider reads after success, refusal and another try. `choose` fills one field;
 * `photograph` starts from the form, makes one upload and ends on the form again, so calls can
 * follow one another. Where an upload is meant to fail, the steps are written out, because
 * `photograph` insists on success. `world` supplies the riders, the failures and the decisions.
 */
import { expect, type Page } from '@playwright/test';
import { linkTo, test } from './support/test';

// A list given here replaces the one from the configuration, so geolocation has to be named beside
// the camera. The flag makes Chromium play a generated picture as the camera, so no device is
// needed. If CHROMIUM_PATH is unset, Playwright picks its own browser.
test.use({
  permissions: ['geolocation', 'camera'],
  launchOptions: { executablePath: process.env.CHROMIUM_PATH, args: ['--use-fake-device-for-media-stream'] },
});

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The button of a field is named by the field, a space and the value, so choosing 學士 for 學位 has to
 * end in 學位 學士. The value may stand on the page more than once, and the last match is taken.
 * `field` goes into the pattern unescaped, so it must hold no characters that mean something
 * there.
 */
async function choose(page: Page, field: string, value: string) {
  await page.getByRole('button', { name: new RegExp(`^${field} `) }).click();
  await page.getByText(value, { exact: true }).last().click();
  await expect(page.getByRole('button', { name: `${field} ${value}` })).toBeVisible();
}

async function photograph(page: Page, name: string) {
  await button(page, name).click();
  await button(page, '拍照').click();
  await button(page, '確認上傳').click();
  await expect(page.getByText('上傳成功')).toBeVisible();
  await expect(page.getByRole('heading', { name: '申請資料' })).toBeVisible();
}

test('a student applies, reads what became of it, and deletes the pass', async ({ page, world }) => {
  // All that leaves the browser but the photo itself.
  const sent: string[] = [];
  // Listens before the app opens, so that no early request is missed. One without a body is kept
  // with its address alone.
  page.on('request', (request) => {
    if (!request.url().includes('upload-attachment')) sent.push(`${request.url()} ${request.postData() ?? ''}`);
  });
  await world.open('verified', { link: linkTo('APPLY_PASSPORT_SCREEN') });
  await button(page, '學生護照').click();
  await choose(page, '學校名稱', '湖畔大學');
  await choose(page, '學位', '學士');
  await choose(page, '年級', '一年級');
  await choose(page, '性別', '女性');
  await photograph(page, '上傳正面');
  // Set after the front has gone up, so it strikes the first try for the back. That uses it up,
  // and the second try succeeds.
  await world.fault({ path: 'account-apply/upload-attachment', kind: 'error', code: 'TOO_DARK', times: 1 });
  await button(page, '上傳反面').click();
  await button(page, '拍照').click();
  await button(page, '確認上傳').click();
  await button(page, '再試一次').click();
  await expect(button(page, '反面編輯')).toBeVisible();

  await button(page, '送出').click();
  await expect(page.getByText('申請已送出！')).toBeVisible();
  await button(page, '確定').click();
  await expect(page.getByText('審核中')).toBeVisible();

  // The decision is made outside the app, so the page is opened anew to show it.
  const become = async (application: object, text: string) => {
    await world.control('riders/verified', { application }, 'PATCH');
    await world.open('verified', { link: linkTo('MEMBER_SETTING_SCREEN') });
    await expect(page.getByText(text, { exact: true })).toBeVisible();
  };
  // A review without approval reads as refused, an approval shows how long the pass is valid, and
  // an end in the past reads as expired.
  await become({ reviewTime: new Date().toISOString() }, '審核未通過');
  await become({ approved: true }, '有效期限');
  await become({ endTime: '2020-08-01T00:00:00+08:00' }, '已失效');

  await button(page, '刪除認證').click();
  await button(page, '確認刪除').click();
  await expect(button(page, '申請校園身份')).toBeVisible();

  // Requests that name the picture screen must have been recorded, or the empty result below would
  // prove nothing.
  const moves = sent.filter((text) => text.includes('DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN'));
  expect(moves.length).toBeGreaterThan(0);
  expect(sent.filter((text) => /data:image|base64|\/9j\//.test(text))).toEqual([]);
});

test('a new student applies by the admission notice, and may take it again', async ({ page, world }) => {
  await world.open('student-expired', { link: linkTo('MEMBER_SETTING_SCREEN') });
  await button(page, '申請變更').click();
  await button(page, '學生護照').click();
  await choose(page, '驗證方式', '新生入學通知');
  await choose(page, '學校名稱', '北湖科技大學');
  await choose(page, '性別', '不願透露');
  await button(page, '上傳照片').click();
  await button(page, '拍照').click();
  // Throws the shot away and returns to the camera. `photograph` can only start from the form,
  // hence the step back after it.
  await button(page, '重拍一次？').click();
  await expect(button(page, '拍照')).toBeVisible();
  await button(page, '返回').click();
  await photograph(page, '上傳照片');
  await button(page, '送出').click();
  await button(page, '確定').click();
  await expect(page.getByText('審核中')).toBeVisible();
});

test('who applies for the sake of jobs near the campus comes back to them', async ({ page, world }) => {
  await world.open('verified');
  await button(page, '找工作').click();
  await button(page, '立即探索').click();
  await page.getByRole('checkbox', { name: '附近最熱門' }).click();
  await button(page, '解鎖優惠').click();
  await choose(page, '驗證方式', '新生入學通知');
  await choose(page, '學校名稱', '湖畔大學');
  await choose(page, '性別', '女性');
  await photograph(page, '上傳照片');
  await button(page, '送出').click();
  await button(page, '確定').click();
  await expect(page.getByText('篩選：附近最熱門')).toBeVisible();
  // The number must not begin with a zero, so an empty list with 0 筆 fails.
  await expect(page.getByText(/^[1-9]\d* 筆$/)).toBeVisible();
});

test('an approved pass for staff', async ({ page, world }) => {
  await world.open('verified', { link: linkTo('APPLY_PASSPORT_SCREEN') });
  await button(page, '職員護照').click();
  await choose(page, '學校名稱', '湖畔大學');
  await choose(page, '性別', '男性');
  await photograph(page, '上傳正面');
  await photograph(page, '上傳反面');
  await button(page, '送出').click();
  // No decision is entered through `world` here: the application is approved as it is sent.
  await expect(page.getByText('恭喜您！已成功認證')).toBeVisible();
  await button(page, '確定').click();
  await expect(page.getByText('永久')).toBeVisible();
});

test('four photos for e-motorbikes, of which one is not taken at first', async ({ page, world }) => {
  await world.open('verified', { link: linkTo('APPLY_RENT_QUALIFICATION_SCREEN') });
  await button(page, '開啟相機').click();
  // The fourth photo stays outside the loop, because it is confirmed with another button.
  for (const next of ['拍好了，下一步', '拍好了，下一步', '拍好了，下一步']) {
    await button(page, '拍照').click();
    await button(page, next).click();
  }
  await button(page, '拍照').click();
  // Answers with a bare HTTP status, where the student's upload above failed with an error code.
  // Both have to offer another try.
  await world.fault({ path: 'account-apply/upload-attachment', kind: 'status', status: 400, times: 1 });
  await button(page, '確認上傳').click();
  await button(page, '再試一次').click();
  await expect(page.getByText('申請已送出！')).toBeVisible();
  await button(page, '返回').last().click();
  await expect(page.getByText('個人資訊')).toBeVisible();
});

test('the older form takes the papers that are missing', async ({ page, world }) => {
  await world.open('two-of-five-papers', { link: linkTo('RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN') });
  const missing = ['機車駕照正面', '學生、校友或教職員工證正面', '學生、校友或教職員工證反面'];
  for (const name of missing) {
    // Asked at the start of each round, so the form can't be confirmed while even one paper is
    // missing. After the loop the click itself waits for the button to be enabled.
    await expect(button(page, '確認')).toBeDisabled();
    await page.getByText(`點擊上傳${name}`).click();
    await button(page, '拍照').click();
    await button(page, '確認上傳').click();
    await expect(page.getByText(`已上傳${name} (等待審核)`)).toBeVisible();
  }
  await button(page, '確認').click();
  await expect(page.getByText('個人資訊')).toBeVisible();
});

test.describe('with motion', () => {
  // Without motion there would be no moment at which the sheet is still on its way up.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('a sheet that gets the focus on its way up is out of sight once it is closed', async ({ page, world }) => {
    await world.open('two-of-five-papers', { link: linkTo('RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN') });
    await page.getByText('點擊上傳機車駕照正面').click();
    // As a keyboard or a screen reader does, before the sheet stands.
    await page.waitForFunction(() => {
      const shutter = document.querySelector<HTMLElement>('[aria-label="拍照"]');
      // Tried again until the button exists and really has the focus. Browsers scroll a focused
      // element into view, which can shift a sheet that is still outside.
      shutter?.focus();
      return shutter !== null && shutter === document.activeElement;
    });
    await button(page, '拍照').click();
    await button(page, '確認上傳').click();
    await expect(page.getByText('已上傳機車駕照正面 (等待審核)')).toBeVisible();
    // Asks for the viewport and not for hidden, as a closed sheet may stay in the document.
    await expect(page.getByLabel('Bottom Sheet').first()).not.toBeInViewport();
  });
});
