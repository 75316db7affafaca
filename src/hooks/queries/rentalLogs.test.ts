/*
 * Follows rides from the service's two replies, the history and the last rides, into the cached
 * history and on to the rider in the user store. Stations are joined to them from a separate
 * query, which may come before or after the rides. The last part checks the question of the first
 * ride, whose answer is kept in the store and, for experienced riders, on the device. Every test
 * starts with a signed-in rider.
 */
import { act, renderHook } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { storage } from '@/platform/storage';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { fakeService } from '@/testing/fakeService';
import {
  changeRides,
  useIsUserFirstTimeRiding,
  useLastRentalLog,
  useLastScooterRentalLog,
  useRentalLogs,
} from './rentalLogs';
import { useInitialStations } from './stations';

const ACCOUNT = 1;
/**
 * Read anew at each call, so that a check sees the store as it is by then.
 */
const user = () => useUserStore.getState().user;

const started = { lastRentalStartedAt: '2024-05-01T00:00:00Z' };
/**
 * Both rides have id 1 and start at station 7, so only their kind can tell them and their stations
 * apart. Station 99 is in neither list and stays undefined.
 */
const scooterRide = { id: 1, scootersInfoId: null, startStationId: 7, endStationId: 99, ...started };
const vehicleRide = { id: 1, ModemID: 'm', startStationId: 7, ...started };
const stationLists = {
  'GET scooter-rental-stations/active-stations': [{ id: 7, name: 'for scooters' }],
  'GET rental-stations/cache/info': [{ id: 7, name: 'for e-motorbikes' }],
};
const LOGS = 'GET rental-logs/get-rental-logs-by-account';
const LAST = 'GET rental-logs/get-last-rental-log-by-account';

beforeEach(async () => {
  transformUserInstance()({ auth: { accountId: ACCOUNT, accessToken: 't' } });
});

test('each ride gets its stations, from the list of its kind of machine', async () => {
  fakeService({ ...stationLists, [LOGS]: [scooterRide, vehicleRide] });
  await useInitialStations.fetch();
  expect(await useRentalLogs.fetch()).toMatchObject([
    { startStation: { name: 'for scooters' }, endStation: undefined, lastRentalEndedAt: null },
    { startStation: { name: 'for e-motorbikes' }, lastRentalStartedAt: new Date(started.lastRentalStartedAt) },
  ]);
  // Also without a reader.
  expect(user().rentalLogs).toHaveLength(2);
});

test('rides show without their stations when those are late, and get them when they arrive', async () => {
  // The rides wait a while for late stations; fake timers pass the five seconds at once.
  jest.useFakeTimers();
  fakeService({ ...stationLists, [LOGS]: [scooterRide] });
  renderHook(() => useRentalLogs(ACCOUNT));
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(user().latestRentalLog).toMatchObject({ id: 1, startStation: undefined });

  await act(() => useInitialStations.fetch());
  expect(user().latestRentalLog).toMatchObject({ id: 1, startStationName: 'for scooters' });
  // The history must get the stations too, since the rider's rides are copied from it.
  expect(readEntry(['user', 'rentalLogs'])).toMatchObject([{ startStation: { name: 'for scooters' } }]);
  jest.useRealTimers();
});

test('the last ride joins the history instead of replacing it', async () => {
  const { answers } = fakeService({ ...stationLists, [LOGS]: [scooterRide, vehicleRide] });
  await useInitialStations.fetch();
  renderHook(() => useRentalLogs(ACCOUNT));
  await act(async () => {});
  // Changed only after the history has loaded: ride 1 returns with a cost, and ride 2 is new.
  answers[LAST] = [
    { ...scooterRide, cost: 30 },
    { ...scooterRide, id: 2 },
  ];
  const { result } = renderHook(() => [useLastRentalLog(ACCOUNT), useLastScooterRentalLog()] as const);
  // Before the first reply there is an empty list, not undefined.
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

test('one ride does not pass for all while the history is missing', async () => {
  fakeService({ ...stationLists, [LAST]: [scooterRide] });
  await useInitialStations.fetch();
  await useLastRentalLog.fetch();
  expect(user().rentalLogs).toHaveLength(1);
  // The store shows the one ride, but the history entry stays missing, so it can't be taken for
  // loaded.
  expect(readEntry(['user', 'rentalLogs'])).toBeUndefined();
});

test('an ended ride stays ended, whichever of the two lists changes next', async () => {
  const { answers } = fakeService({ [LOGS]: [scooterRide], [LAST]: [scooterRide] });
  const [noStations, loads] = [
    { scooterStations: [{ id: 1 }], vehicleStations: [] },
    [useLastRentalLog, useRentalLogs],
  ];
  // Counts as loaded but has no station 7, so the names can arrive later as a change of their own.
  writeEntry(['stations'], noStations);
  for (const rides of loads) await rides.fetch();
  // Only the history learns of the end; the other list still holds the ride as running. Neither
  // the arriving stations nor changeRides may bring that older state back.
  answers[LOGS] = [{ ...scooterRide, lastRentalEndedAt: '2024-05-01T01:00:00Z' }];
  await useRentalLogs.fetch();
  Object.assign(answers, stationLists);
  await useInitialStations.fetch();
  changeRides((rides) => rides.map((ride) => ({ ...ride, satisfaction: 5 })));
  expect(user().latestRentalLog).toMatchObject({ startStationName: 'for scooters', satisfaction: 5 });
  expect(user().isLatestRentalRenting).toBe(false);
});

describe('whether this is the first ride', () => {
  // JSON.stringify puts whole-number keys in ascending order, so the text is the same whichever id
  // was added first.
  const KNOWN = JSON.stringify({ 5: false, [ACCOUNT]: false });

  // The columns are the rides, the device's record before, the answer, the store's value and the
  // record after. With no rides the false is kept nowhere, so that the first ride can still turn
  // it into true. One ride is kept in the store alone, as a second would make it wrong on the
  // device.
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
    // Null rides mark the case that the device's record settles without a request.
    expect(requests).toHaveLength(rides ? 1 : 0);
  });

  test('is not asked of a visitor', async () => {
    const { requests } = fakeService();
    // Replaces the sign-in done before each test; without an account id the answer is false at
    // once.
    transformUserInstance()({ auth: { accountId: null, accessToken: '' } });
    expect(await useIsUserFirstTimeRiding.fetch()).toBe(false);
    expect(requests).toEqual([]);
  });
});
