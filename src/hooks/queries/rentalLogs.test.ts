import { notifyManager } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import { queryClient, readEntry } from '@/api/queryClient';
import { fakeService } from '@/hooks/mutations/fakeService';
import { storage } from '@/platform/storage';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { useIsUserFirstTimeRiding, useLastRentalLog, useLastScooterRentalLog, useRentalLogs } from './rentalLogs';
import { useInitialStations } from './stations';

notifyManager.setScheduler(queueMicrotask);

const ACCOUNT = 1;
const user = () => useUserStore.getState().user;

const started = { lastRentalStartedAt: '2024-05-01T00:00:00Z' };
const scooterRide = { id: 1, scootersInfoId: null, startStationId: 7, endStationId: 99, ...started };
const vehicleRide = { id: 1, ModemID: 'm', startStationId: 7, ...started };
const stationLists = {
  'GET scooter-rental-stations/active-stations': [{ id: 7, name: 'for scooters' }],
  'GET rental-stations/cache/info': [{ id: 7, name: 'for e-motorbikes' }],
};
const LOGS = 'GET rental-logs/get-rental-logs-by-account';
const LAST = 'GET rental-logs/get-last-rental-log-by-account';

beforeEach(async () => {
  queryClient.clear();
  StoreCleanerInvoker.clear();
  transformUserInstance()({ auth: { accountId: ACCOUNT, accessToken: 't' } });
  await storage.removeItem('FIRST_TIME_RIDING_RECORD');
});

test('each ride gets its stations, from the list of its kind of machine', async () => {
  fakeService({ ...stationLists, [LOGS]: [scooterRide, vehicleRide] });
  await useInitialStations.fetch();
  expect(await useRentalLogs.fetch()).toMatchObject([
    { startStation: { name: 'for scooters' }, endStation: undefined, lastRentalEndedAt: null },
    { startStation: { name: 'for e-motorbikes' }, lastRentalStartedAt: new Date(started.lastRentalStartedAt) },
  ]);
  // Nobody reads the entry, so the user keeps his rides.
  expect(user().rentalLogs).toEqual([]);
});

test('rides show without their stations when those are late, and get them when they arrive', async () => {
  jest.useFakeTimers();
  fakeService({ ...stationLists, [LOGS]: [scooterRide] });
  renderHook(() => useRentalLogs(ACCOUNT));
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(user().latestRentalLog).toMatchObject({ id: 1, startStation: undefined });

  await act(() => useInitialStations.fetch());
  expect(user().latestRentalLog).toMatchObject({ id: 1, startStationName: 'for scooters' });
  expect(readEntry(['user', 'rentalLogs'])).toMatchObject([{ startStation: { name: 'for scooters' } }]);
  jest.useRealTimers();
});

test('the last ride joins the history instead of replacing it', async () => {
  const { answers } = fakeService({ ...stationLists, [LOGS]: [scooterRide, vehicleRide] });
  await useInitialStations.fetch();
  renderHook(() => useRentalLogs(ACCOUNT));
  await act(async () => {});
  answers[LAST] = [
    { ...scooterRide, cost: 30 },
    { ...scooterRide, id: 2 },
  ];
  const { result } = renderHook(() => [useLastRentalLog(ACCOUNT), useLastScooterRentalLog()] as const);
  expect(result.current[1].data).toEqual([]);
  await act(async () => {});
  // Scooter ride 1 is renewed; e-motorbike ride 1 is another ride.
  expect(user().rentalLogs.map(({ id, ModemID, cost }) => [id, ModemID, cost])).toEqual([
    [1, undefined, 30],
    [2, undefined, undefined],
    [1, 'm', undefined],
  ]);
  expect(result.current[1].data).toHaveLength(2);
});

describe('whether this is the first ride', () => {
  const KNOWN = JSON.stringify({ 5: false, [ACCOUNT]: false });

  test.each([
    ['before any ride: no, but it is asked again', [], null, false, null, null],
    ['with one ride', [scooterRide], null, true, true, null],
    ['with two rides: no, for good', [scooterRide, vehicleRide], '{"5":false}', false, false, KNOWN],
    ['for a known rider, without asking', null, KNOWN, false, false, KNOWN],
  ])('%s', async (_, rides, before, answer, inStore, after) => {
    const { requests } = fakeService({ [LOGS]: rides });
    if (before) await storage.setItem('FIRST_TIME_RIDING_RECORD', before);
    expect(await useIsUserFirstTimeRiding.fetch()).toBe(answer);
    expect(useUserStore.getState().isFirstTimeRiding).toBe(inStore);
    expect(await storage.getItem('FIRST_TIME_RIDING_RECORD')).toBe(after);
    expect(requests).toHaveLength(rides ? 1 : 0);
  });

  test('is not asked of a visitor', async () => {
    const { requests } = fakeService();
    transformUserInstance()({ auth: { accountId: null, accessToken: '' } });
    expect(await useIsUserFirstTimeRiding.fetch()).toBe(false);
    expect(requests).toEqual([]);
  });
});
