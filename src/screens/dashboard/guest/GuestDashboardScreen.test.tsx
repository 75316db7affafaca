import { screen } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { showAlert } from '@/platform/alert';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { useLoadingStore } from '@/stores/loadingStore';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { NO_AREAS, testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { GuestDashboardScreen } from './GuestDashboardScreen';

jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
jest.mock('@/platform/position');
jest.mock('@/platform/alert');

const HOME = { latitude: 24.8, longitude: 121 };
const open = () => openScreen(<GuestDashboardScreen />, { rider: null, answers: NO_AREAS });

beforeEach(() => {
  jest.mocked(takePosition).mockRejectedValue({ code: 1, message: 'denied' });
  jest.mocked(requestPositionPermission).mockResolvedValue('denied');
});

test.each(['選單', '掃碼租車'])(
  '%s leads visitors to the registration, with nothing loaded left behind',
  async (name) => {
    const { moves } = await open();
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
  jest.mocked(requestPositionPermission).mockReturnValue(new Promise(() => {}));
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
  expect([testMap.moves.length, jest.mocked(showAlert).mock.calls.length]).toEqual([0, 1]);

  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: HOME, timestamp: 1 });
  await press('回到我的位置');
  expect(testMap.moves.at(-1)).toEqual({ center: HOME, zoom: 16 });
  expect(screen.queryByText('掃碼租車')).toBeTruthy();
});
