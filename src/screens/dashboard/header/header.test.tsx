/*
 * Tests the header of the map as a whole, through DashboardHeader, with faked answers and a clock
 * that is moved by hand. Most cases turn on the announcements: when the modal comes up, what holds
 * it back, and when the bar beneath the search shows. What was shown and what was refused live
 * outside the component, so several tests unmount it and open it again to see what lasts.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { writeEntry } from '@/api/queryClient';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { Scooter } from '@/models/machine';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { useLoadingStore } from '@/stores/loadingStore';
import type { Answers } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { AnnouncementShowStatus } from '../../help/announcements/AnnouncementShowStatus';
import { DashboardHeader } from './DashboardHeader';

jest.mock('@/platform/reminders', () => ({}));

const DAY_MS = 86_400_000;
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();
/**
 * The id also sets the age: announcement 2 began two days ago. Each ends tomorrow, so they are all
 * running.
 */
const announcement = (id: number, title: string, location = '') => ({
  id,
  title,
  location,
  announcementType: 'safe',
  startAt: inDays(-id),
  endAt: inDays(1),
});

async function openHeader(props: ComponentProps<typeof DashboardHeader> = {}, answers: Answers = {}) {
  // Answers given by a test come last and replace the usual announcement under the same key.
  const opened = await openScreen(<DashboardHeader {...props} />, {
    answers: { 'GET announcements': [announcement(1, '步道施工')], ...answers },
  });
  // The choice for today and the announcements arrive asynchronously; the modal can come up only
  // after both.
  await pass(10);
  return opened;
}

// The list is asked for again after ten minutes only.
beforeEach(() => jest.setSystemTime(Date.now() + DAY_MS));

const bar = () => screen.queryByTestId('main_goToNOTIFICATION_SCREEN');
const isModalOpen = () => screen.queryByText('今日不再顯示') !== null;

test('announcements come up once in each run of the app', async () => {
  const { unmount } = await openHeader();
  expect(isModalOpen()).toBe(true);
  fireEvent.press(screen.getByTestId('modal_announcement_close'));
  expect(isModalOpen()).toBe(false);
  unmount();

  // A second opening in the same run: the mark in the user store has outlived the first component.
  await openHeader();
  expect(bar()).toBeOnTheScreen();
  expect(isModalOpen()).toBe(false);
});

test('announcements neither lie over the checklist of a new member nor over the gift that follows it', async () => {
  // The order matters. Null leaves the matter open, true marks the announcements as shown without
  // showing them, and so false finds them used up. False in first place would open the modal.
  for (const isNewMember of [null, true, false]) {
    const { unmount } = await openHeader({ isNewMember });
    expect(isModalOpen()).toBe(false);
    expect(bar()).toBeOnTheScreen();
    unmount();
  }
});

describe.each([false, true])('had enough for today: %s', (isRefused) => {
  beforeEach(() => new AnnouncementShowStatus().updateTodayNoShowAgainStatus(isRefused));

  test('the bar stays, the modal does as it was told', async () => {
    await openHeader();
    expect(isModalOpen()).toBe(!isRefused);
    expect(bar()).toBeOnTheScreen();
  });

  test('nobody waits for what will not come up, nor long for what may', async () => {
    // This promise is never settled, so the announcements stay loading for the whole test.
    await openHeader({}, { 'GET announcements': new Promise(() => {}) });
    // One loading entry while the modal may still come up, none if the rider has refused it for
    // today.
    expect(useLoadingStore.getState().loadingState).toHaveLength(isRefused ? 0 : 1);
    // The same 3000 as the patience of the header, after which the cover has to go although
    // nothing has arrived.
    await pass(3000);
    expect(useLoadingStore.getState().loadingState).toHaveLength(0);
  });
});

test('the modal waits until it is known which announcements are for here', async () => {
  const place = { lat: 24.8, lng: 121, effectiveRadius: 1 };
  const settings = [{ name: 'location_settings', value: JSON.stringify({ here: place }) }];
  // Replaced by the resolver below, so that the test itself decides when the settings arrive.
  let answer = (_: unknown) => {};
  writeEntry(useGeoLocation.key(), {
    coords: { latitude: 23, longitude: 120 },
    timestamp: 0,
    canGetLocation: true,
  });
  await openHeader(
    {},
    {
      'GET announcements': [announcement(1, '只在這裡', 'here'), announcement(2, '各地都有')],
      'GET ravo-options': new Promise((resolve) => {
        answer = resolve;
      }),
    },
  );
  // The announcements are there, but the settings that tell which belong to this place are not.
  expect(isModalOpen()).toBe(false);
  await act(async () => answer(settings));
  await pass(10);
  expect(isModalOpen()).toBe(true);
  expect(bar()).toHaveTextContent('只在這裡');
});

test('the bar gives way to the search, and to the areas that were pressed', async () => {
  // With the modal refused, only the bar is left to watch.
  await new AnnouncementShowStatus().updateTodayNoShowAgainStatus(true);
  const { unmount } = await openHeader();
  fireEvent.changeText(screen.getByTestId('stationSearchBar'), '館');
  expect(bar()).toBeNull();
  await press('返回');
  expect(bar()).toBeOnTheScreen();
  unmount();

  // The description of the pressed areas takes the place of the bar, even without a search.
  await openHeader({ specificEFenceTypes: ['NORMAL_SPEED_E_FENCE'] });
  expect(bar()).toBeNull();
});

test('a rider with a machine is told what has happened to it', async () => {
  // The log is written before the header opens, so the instruction is there from the first render.
  useEFenceStatusStore.getState().setEFenceStatusLogs({ efence: { outside: 1 } });
  await openScreen(<DashboardHeader rentingMachine={new Scooter({ id: 1 })} />);
  expect(screen.getByText('您已超出電子圍籬範圍')).toBeOnTheScreen();
  expect(screen.queryByTestId('stationSearchBar')).toBeNull();
});
