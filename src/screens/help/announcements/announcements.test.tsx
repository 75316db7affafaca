/*
 * Opens the modal and the full screen of an announcement with prepared answers of the service,
 * presses what a rider would press, and checks the texts, the moves and the opened addresses.
 * Several tests are about what must not be said yet: that there is no announcement, while a read
 * is still under way or has failed.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Image } from 'react-native';
import { writeEntry } from '@/api/queryClient';
import type { Announcement } from '@/hooks/queries/notices';
import { useAnnouncements } from '@/hooks/queries/userQueryHooks';
import { openAddress } from '@/platform/links';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { AnnouncementModalScreen } from './AnnouncementModalScreen';
import { AnnouncementScreen } from './AnnouncementScreen';
import { AnnouncementShowStatus } from './AnnouncementShowStatus';

jest.mock('@/platform/reminders', () => ({}));
// Resolves, because the screen chains a catch to what it gets back.
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));

const HOUR_MS = 3_600_000;
/**
 * Running unless told otherwise: it began an hour before the call and ends an hour after it.
 */
const announcement = (id: number, rest: Partial<Announcement> = {}): Announcement => ({
  id,
  title: `公告 ${id}`,
  announcementType: 'safe',
  startAt: new Date(Date.now() - HOUR_MS).toISOString(),
  endAt: new Date(Date.now() + HOUR_MS).toISOString(),
  ...rest,
});

test('the modal keeps the tick, and each of its rows leads on and closes it', async () => {
  const onClose = jest.fn();
  // Neither of the two is marked for display, so the modal gives only the first a row of its own
  // and leaves the second to 查看更多. That way both kinds of row can be pressed.
  const modal = (
    <AnnouncementModalScreen visible announcements={[announcement(4), announcement(5)]} onClose={onClose} />
  );
  const { moves, unmount } = await openScreen(modal);
  // A new instance reads from the storage, which shows that the tick was stored and not only
  // drawn.
  const isNoShow = () => new AnnouncementShowStatus().getIsTodayNoShowAgain();
  const tick = async () => {
    fireEvent.press(screen.getByRole('checkbox', { name: '今日不再顯示' }));
    await pass(1000);
  };
  await tick();
  expect(await isNoShow()).toBe(true);
  await tick();
  expect(await isNoShow()).toBe(false);
  // Ticking and unticking must leave the modal open.
  expect(onClose).not.toHaveBeenCalled();

  // The mark lies within the button of the newest row, so the press opens announcement 4.
  fireEvent.press(screen.getByText('NEW'));
  await pass();
  expect(moves).toEqual([['ANNOUNCEMENT_SCREEN', { id: 4 }]]);
  unmount();
  const second = await openScreen(modal);
  await press('查看更多');
  expect(second.moves).toEqual([['NOTIFICATION_SCREEN']]);
  // The mock is shared by both openings: one close from each.
  expect(onClose).toHaveBeenCalledTimes(2);
});

describe('one announcement in full', () => {
  // The list is asked for again after ten minutes only.
  beforeEach(() => jest.setSystemTime(Date.now() + HOUR_MS));

  // The id may be a number or a text, and the answer a list, a refusal or a promise that is still
  // open.
  const open = (id: unknown, answer: unknown) =>
    openScreen(<AnnouncementScreen route={{ name: 'ANNOUNCEMENT_SCREEN', params: { id } }} />, {
      answers: { 'GET announcements': answer },
    });

  test.each([
    ['https://example.test/news', true],
    ['無', false],
    [null, false],
  ])('for another place, named by a text, with the address %s', async (url, hasButton) => {
    // The text '5' has to find the number 5, and the foreign location must not hide it.
    await open('5', [announcement(5, { url, location: 'elsewhere', description: '**注意**路況' })]);
    expect(screen.getByText('注意')).toBeOnTheScreen();
    expect(screen.queryAllByText('詳細資訊')).toHaveLength(hasButton ? 1 : 0);
    if (hasButton) await press('詳細資訊');
    expect(jest.mocked(openAddress).mock.calls).toEqual(hasButton ? [[url]] : []);
  });

  test('"none" is said only after a read that succeeded', async () => {
    const { answers } = await open(9, refusal('FORBIDDEN', 403));
    expect(screen.queryByText('目前沒有公告')).toBeNull();
    // The second read succeeds but doesn't hold 9 either, so only now is it true that there is
    // none.
    answers['GET announcements'] = [announcement(5)];
    await press('再試一次');
    expect(screen.getByText('目前沒有公告')).toBeOnTheScreen();
  });

  test('newer than the list that is known', async () => {
    // The screen starts with a known list that lacks 9 while the read for a newer one is pending.
    writeEntry(useAnnouncements.key(), [announcement(5)]);
    // Replaced by the promise's resolve, so that the test decides when the answer comes.
    let answer = (_: unknown) => {};
    await open(
      9,
      new Promise((resolve) => {
        answer = resolve;
      }),
    );
    expect(screen.queryByText('目前沒有公告')).toBeNull();
    answer([announcement(9)]);
    await pass();
    expect(screen.getByText('公告 9')).toBeOnTheScreen();
  });

  test('its picture stands for the title only if it could be loaded', async () => {
    await open(5, [announcement(5, { coverResource: { link: 'https://example.test/gone.png' } })]);
    expect(screen.queryByText('公告 5')).toBeNull();
    // The query throws unless there is exactly one image, which holds as the banner has no close
    // button here.
    fireEvent(screen.UNSAFE_getByType(Image), 'error');
    expect(screen.getByText('公告 5')).toBeOnTheScreen();
  });
});
