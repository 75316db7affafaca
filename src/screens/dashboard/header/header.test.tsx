import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Button as MockButton } from 'react-native';
import { Scooter } from '@/models/machine';
import type { AnnouncementRecord } from '@/models/records/announcement';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { useLoadingStore } from '@/stores/loadingStore';
import { useUserStore } from '@/stores/userStore';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { AnnouncementShowStatus, useLocalAnnouncements } from '../standIns';
import { DashboardHeader } from './DashboardHeader';

jest.mock('../standIns', () => ({
  ...jest.requireActual('../standIns'),
  useLocalAnnouncements: jest.fn(),
  TopAnnouncement: () => <MockButton title="公告列" />,
  AnnouncementModalScreen: ({ visible, onClose }: { visible: boolean; onClose: () => void }): ReactNode =>
    visible && <MockButton title="公告視窗" onPress={onClose} />,
}));

const news = { data: [{ id: 1 } as AnnouncementRecord], isLoading: false };
const refusedToday = (isRefused: boolean) =>
  jest.spyOn(AnnouncementShowStatus.prototype, 'getIsTodayNoShowAgain').mockResolvedValue(isRefused);

beforeEach(() => {
  jest.mocked(useLocalAnnouncements).mockReturnValue(news);
  refusedToday(false);
});

test('announcements come up once in each run of the app', async () => {
  const first = await openScreen(<DashboardHeader />);
  await pass(10);
  fireEvent.press(screen.getByText('公告視窗'));
  expect(screen.queryByText('公告視窗')).toBeNull();
  first.unmount();

  const { unmount } = await openScreen(<DashboardHeader />);
  await pass(10);
  expect(screen.getByText('公告列')).toBeOnTheScreen();
  expect(screen.queryByText('公告視窗')).toBeNull();
  unmount();
});

test.each([false, true])('had enough for today: %s', async (isRefused) => {
  refusedToday(isRefused);
  const { unmount } = await openScreen(<DashboardHeader />);
  await pass(10);
  expect(screen.queryAllByText('公告視窗')).toHaveLength(isRefused ? 0 : 1);
  unmount();

  // Nobody waits for what won't come up.
  act(() => useUserStore.setState({ isAlreadyShowAnnouncementModal: false }));
  jest.mocked(useLocalAnnouncements).mockReturnValue({ data: [], isLoading: true });
  await openScreen(<DashboardHeader />);
  await pass(10);
  expect(useLoadingStore.getState().loadingState).toHaveLength(isRefused ? 0 : 1);
});

test('the bar gives way to the search, and to the areas that were pressed', async () => {
  const { unmount } = await openScreen(<DashboardHeader />);
  fireEvent.changeText(screen.getByTestId('stationSearchBar'), '館');
  expect(screen.queryByText('公告列')).toBeNull();
  await press('返回');
  expect(screen.getByText('公告列')).toBeOnTheScreen();
  unmount();

  await openScreen(<DashboardHeader specificEFenceTypes={['NORMAL_SPEED_E_FENCE']} />);
  expect(screen.queryByText('公告列')).toBeNull();
});

test('a rider with a machine is told what has happened to it', async () => {
  useEFenceStatusStore.getState().setEFenceStatusLogs({ efence: { outside: 1 } });
  await openScreen(<DashboardHeader rentingMachine={new Scooter({ id: 1 })} />);
  expect(screen.getByText('您已超出電子圍籬範圍')).toBeOnTheScreen();
  expect(screen.queryByTestId('stationSearchBar')).toBeNull();
});
