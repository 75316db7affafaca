import { fireEvent, screen } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { showAlert } from '@/platform/alert';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { useLoadingStore } from '@/stores/loadingStore';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import { lostConnection } from '@/testing/fakeService';
import { NO_AREAS, testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { GuestDashboardScreen } from './GuestDashboardScreen';

jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
jest.mock('@/platform/position');
jest.mock('@/platform/alert');

const HOME = { latitude: 24.8, longitude: 121 };
const open = () => openScreen(<GuestDashboardScreen />, { rider: null, answers: NO_AREAS });

// Refusal is the starting point for each test; those that need another answer set it themselves.
beforeEach(() => {
  jest.mocked(takePosition).mockRejectedValue({ code: 1, message: 'denied' });
  jest.mocked(requestPositionPermission).mockResolvedValue('denied');
});

test.each(['選單', '掃碼租車'])(
  '%s leads visitors to the registration, with nothing loaded left behind',
  async (name) => {
    const { moves } = await open();
    // Put there so that the last expectation has something to find gone. The modal queued below
    // serves the same end.
    writeEntry(['stations'], { scooterStations: [], vehicleStations: [] });
    await press(name);
    useModalQueueStore.getState().addModal({ category: 'BASIC_WARNING_MODAL', type: 'NETWORK_TIMEOUT' });
    await press('前往註冊');
    expect(moves).toEqual([['REGISTER_SCREEN']]);
    expect(useModalQueueStore.getState().modal).toBeNull();
    expect(readEntry(['stations'])).toBeUndefined();
  },
);

test('a question for the position that stays open covers the map for a while only', async () => {
  // The answer comes after 15 seconds. The map must be covered right after the press and free
  // again once 20 have passed.
  jest
    .mocked(requestPositionPermission)
    .mockReturnValue(new Promise((resolve) => setTimeout(resolve, 15_000, 'unanswered')));
  await open();
  await press('回到我的位置');
  const isCovered = () => useLoadingStore.getState().loadingState.length > 0;
  expect(isCovered()).toBe(true);
  await pass(20_000);
  expect(isCovered()).toBe(false);
});

test('a visitor is asked for his position when he wants to see it, and finds no stations', async () => {
  await open();
  writeEntry(['stations'], { scooterStations: [{ id: 1, ...HOME }], vehicleStations: [] });
  expect(testMap.markers()).toEqual([]);
  await press('回到我的位置');
  // Refused: the map has not moved, and the rider has seen one alert.
  expect([testMap.moves.length, jest.mocked(showAlert).mock.calls.length]).toEqual([0, 1]);

  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: HOME, timestamp: 1 });
  await press('回到我的位置');
  expect(testMap.moves.at(-1)).toEqual({ center: HOME, zoom: 16 });
  expect(screen.queryByText('掃碼租車')).toBeTruthy();
});

test('a visitor who searches is told that no station matches', async () => {
  await open();
  fireEvent.changeText(screen.getByTestId('stationSearchBar'), '館');
  await pass(500);
  expect(screen.getByText(/^嗷嗚，沒有符合「館」的站點/)).toBeOnTheScreen();
});

test('a rider who has skipped the sign-in is led on once it is known who he is', async () => {
  const PROFILE = 'GET accounts/get-user-profile';
  const { answers, moves } = await openScreen(<GuestDashboardScreen />, {
    rider: {},
    answers: { ...NO_AREAS, [PROFILE]: lostConnection(), 'GET accounts/auth/': lostConnection() },
  });
  // The way out depends on the update check as well as on the user, so that part is settled
  // beforehand.
  useUserStore.setState({ isAlreadyCheckedUpdate: true });
  await pass(5000);
  answers['GET accounts/auth/'] = { userId: 7 };
  for (let second = 0; second < 15; second++) await pass(1000);
  // The session is proved by now, but the profile still fails to load: that alone must not move
  // him on.
  expect(moves).toEqual([]);
  // Answers are changed in place, so the next request for the profile meets the new one.
  answers[PROFILE] = { id: 7 };
  for (let second = 0; second < 15; second++) await pass(1000);
  expect(moves).toEqual([['REGISTER_SCREEN']]);
});
