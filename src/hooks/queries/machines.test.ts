/*
 * Runs the machine, station and booking queries against a fake service and checks what ends up in
 * the stores, the query cache and the rendered hooks. Each test installs its answers with
 * `service` and swaps single ones later to play the next load. An answer may be a function that
 * runs when its request comes in, which is how a test slips a socket message or a booking between
 * a request and its reply. The rider is signed in before each test, because whose ride it is
 * depends on comparing account ids.
 */
import { act, renderHook } from '@testing-library/react-native';
import { readEntry } from '@/api/queryClient';
import { scooterMessageTransform, vehicleMessageTransform } from '@/hooks/fleet/machinePatches';
import { useBookMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { Scooter, Vehicle } from '@/models/machine';
import type { Stations } from '@/models/station';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { fakeService, refusal } from '@/testing/fakeService';
import { pass, settle } from '@/testing/time';
import { useUserBookingMachine } from './booking';
import { useInitialMachines, useRentingMachine } from './machines';
import { useInitialStations, useSelectedStation } from './stations';

/**
 * The signed-in account. Any other holder in these tests, such as 5 or 99, is somebody else.
 */
const RIDER = 1;
const free = { accountId: null, isActive: true };
/**
 * Carries no power, so a power seen in the store came from a status or a message. `imei` follows
 * from the id: a status for `imei-1` belongs to scooter 1.
 */
const scooterRow = (id: number, fields: object = {}) => ({
  id,
  imei: `imei-${id}`,
  scooterRentalStationId: 7,
  ...free,
  ...fields,
});
/**
 * Told by `ModemID` where scooters have `imei`. Its status names the charge `BMS_Batt_SOC`, which
 * the store shows as `power`.
 */
const vehicleRow = (id: number, fields: object = {}) => ({
  id,
  ModemID: `modem-${id}`,
  rentalStationId: 7,
  ...free,
  ...fields,
});

/**
 * By default only scooter 1 has a status, and that names holder 99 although the list says nobody:
 * the list has to win. Entries in `answers` replace the defaults call by call, and the object
 * returned lets a test change them afterwards.
 */
function service(answers: Record<string, unknown> = {}) {
  return fakeService({
    'GET scooters-infos': [scooterRow(1), scooterRow(2)],
    'GET scooter-statuses': [{ imei: 'imei-1', power: 80, accountId: 99 }],
    'GET vehicles-infos': [vehicleRow(1)],
    'GET vehicle-statuses': [{ ModemID: 'modem-1', BMS_Batt_SOC: 60 }],
    'GET scooter-rental-stations/active-stations': [{ id: 7 }, { id: 8 }],
    'GET rental-stations/cache/info': [{ id: 7 }],
    ...answers,
  });
}

/**
 * A function, because each `setState` makes a new state object and one kept from before would be
 * out of date.
 */
const store = () => useMachinesStore.getState();
const stations = () => readEntry<Stations>(['stations']);

beforeEach(() => {
  transformUserInstance()({ auth: { accountId: RIDER, accessToken: 't' } });
});

test('the first load fills the store, and the stations count their machines from it', async () => {
  service();
  await useInitialMachines.fetch();
  // Holder 99 from the status is not taken over, and scooter 2 is there without any status.
  expect(store()).toMatchObject({
    isAlreadyTakenMachines: true,
    scooters: [{ imei: 'imei-1', power: 80, accountId: null }, { imei: 'imei-2' }],
    vehicles: [{ ModemID: 'modem-1', power: 60 }],
  });

  // Asked for after the machines, so the grouping has to take them from the store. Station 8 has
  // none and gets an empty list.
  await useInitialStations.fetch();
  expect(stations()).toMatchObject({
    scooterStations: [
      { id: 7, type: 'SCOOTER', scootersInfo: [{ id: 1 }, { id: 2 }] },
      { id: 8, scootersInfo: [] },
    ],
    vehicleStations: [{ id: 7, type: 'VEHICLE', vehiclesInfo: [{ id: 1 }] }],
  });
  const selected = (type?: 'SCOOTER' | 'VEHICLE', id?: number) =>
    renderHook(() => useSelectedStation({ type, id })).result.current;
  // `toBe` asks for the very object in the cache, not for an equal copy.
  expect(selected('VEHICLE', 7)).toBe(stations()?.vehicleStations[0]);
  // Station 8 exists for scooters only, so the id alone is not enough. Without an id or a type
  // nothing is selected.
  expect([selected('VEHICLE', 8), selected('SCOOTER'), selected(undefined, 7)]).toEqual([null, null, null]);
});

test.each([
  ['GET vehicle-statuses', { scooters: [{ power: 80 }, {}], vehicles: [{ power: undefined }] }],
  ['GET scooter-statuses', { scooters: [{ power: undefined }, {}], vehicles: [{ power: 60 }] }],
])('without %s the machines are there all the same, and learn of it later', async (list, expected) => {
  service({ [list]: refusal('BUSY', 503) });
  // False, since the refused status list stays among the missing ones. The machines still count as
  // taken, which depends on the two machine lists alone.
  expect(await refetchMachinesAndStations()).toBe(false);
  expect(store()).toMatchObject({ isAlreadyTakenMachines: true, ...expected });

  const mended = service();
  const rows = mended.answers[list];
  // The message arrives while the list is on its way. When that list is the scooter statuses, its
  // older 80 must not replace the 79; in the other case scooter statuses aren't asked for, and 79
  // simply stays.
  mended.answers[list] = () => {
    scooterMessageTransform([{ key: 1, transformData: { power: 79 } }]);
    return rows;
  };
  expect(await refetchMachinesAndStations(true)).toBe(true);
  // Three lists came the first time and so did the stations, so only the one that failed is
  // requested again.
  expect(mended.requests.map(({ call }) => call)).toEqual([list]);
  expect(store()).toMatchObject({ scooters: [{ power: 79 }, {}], vehicles: [{ power: 60 }] });
  // The stations list the renewed vehicles too, without having been loaded again.
  expect(stations()?.vehicleStations).toMatchObject([{ vehiclesInfo: [{ power: 60 }] }]);
});

test('a status list that is refused waits for the next return to the app', async () => {
  service({ 'GET vehicle-statuses': refusal('FORBIDDEN', 403) });
  // True in spite of the gap: a final refusal takes the list off the missing ones, as asking again
  // at once can't help. The next call without `isRepeated` marks all four as missing and so asks
  // for it anew.
  expect(await refetchMachinesAndStations()).toBe(true);
  service();
  expect(await refetchMachinesAndStations()).toBe(true);
  expect(store().vehicles).toMatchObject([{ power: 60 }]);
});

test.each([
  ['GET vehicles-infos', 'GET scooters-infos', scooterRow(1, { accountId: RIDER })],
  ['GET scooters-infos', 'GET vehicles-infos', vehicleRow(1, { accountId: RIDER })],
])('without %s a ride in the other list shows, and no ride is not taken for none', async (missing, list, ridden) => {
  const { answers } = service({ [missing]: refusal('BUSY') });
  const { result } = renderHook(() => useRentingMachine());
  // The load rejects whenever a machine list fails. That is swallowed here, because the test looks
  // at what the hook makes of it.
  const load = () => act(() => useInitialMachines.fetch().catch(() => {}));
  await load();
  // The list that came holds no ride, but the other could, so the answer is not NONE.
  expect(result.current).toMatchObject({ kind: 'FAILED', data: null });

  answers[list] = [ridden];
  await load();
  expect(result.current).toMatchObject({ kind: 'RIDING', data: { id: 1 } });

  Object.assign(answers, service().answers, { [list]: refusal('BUSY') });
  await load();
  expect(store()).toMatchObject({ isAlreadyTakenMachines: true, scooters: [{}, {}], vehicles: [{}] });
});

test('a ride shows as soon as its own list is there, whatever else is silent', async () => {
  // Never settles, so the load can't either. It is therefore not awaited below, and `settle` only
  // lets through what has been answered.
  const silent = new Promise(() => {});
  const ridden = scooterRow(1, { accountId: RIDER });
  service({ 'GET scooters-infos': [ridden], 'GET scooter-statuses': silent, 'GET vehicles-infos': silent });
  const { result } = renderHook(() => useRentingMachine());
  useInitialMachines.fetch().catch(() => {});
  await settle();
  expect(result.current).toMatchObject({ kind: 'RIDING', data: { id: 1 } });
  // A ride may show before the lists are complete: the vehicles are still missing, so the flag
  // stays down.
  expect(store().isAlreadyTakenMachines).toBe(false);
});

test('what changes while the first load is on its way is not lost', async () => {
  const { answers } = service();
  const rows = answers['GET scooters-infos'];
  // Both messages come before the store holds any machine to change. They have to be kept and laid
  // over the rows once those arrive.
  answers['GET scooters-infos'] = () => {
    scooterMessageTransform([{ key: 2, transformData: { accountId: RIDER } }]);
    vehicleMessageTransform({ key: 'modem-1', transformData: { isActive: false } });
    return rows;
  };
  await useInitialMachines.fetch();
  expect(store()).toMatchObject({ scooters: [{}, { accountId: RIDER }], vehicles: [{ isActive: false }] });
});

describe('a further load', () => {
  beforeEach(async () => {
    service();
    await useInitialMachines.fetch();
    await useInitialStations.fetch();
  });

  test('renews holders of both kinds, adds new machines and leaves the others alone', async () => {
    // Kept to compare identity later: a machine without news must stay the same object, and so
    // must a station whose machines didn't change.
    const [, untouched] = store().scooters;
    const emptyStation = stations()?.scooterStations[1];
    service({
      'GET scooters-infos': [scooterRow(1, { accountId: 5, power: 1 }), scooterRow(2), scooterRow(3)],
      'GET scooter-statuses': [{ imei: 'imei-3', power: 33 }],
      'GET vehicles-infos': [vehicleRow(1, { accountId: RIDER }), vehicleRow(2)],
    });
    await useInitialMachines.fetch();
    const { scooters, vehicles } = store();
    // For a known scooter the list renews the holder but not the power: the row says 1, the store
    // keeps 80. Scooter 3 is new and gets its 33 from the status.
    expect(scooters).toMatchObject([{ accountId: 5, power: 80 }, { id: 2 }, { id: 3, power: 33 }]);
    expect(scooters[1]).toBe(untouched);
    expect(vehicles).toMatchObject([{ accountId: RIDER, power: 60 }, { id: 2 }]);
    // A missed socket message no longer hides a running ride.
    expect(renderHook(() => useRentingMachine()).result.current.data).toBe(vehicles[0]);

    // Scooter 1 now has a holder and leaves its station, while the new scooter 3 joins it.
    expect(stations()?.scooterStations[0]?.scootersInfo).toEqual([scooters[1], scooters[2]]);
    expect(stations()?.scooterStations[1]).toBe(emptyStation);
  });

  test('tells what the machines have told meanwhile, but for what has changed since', async () => {
    service({
      'GET scooter-statuses': () => {
        // Sent after the request, so 50 beats the 51 of the reply. Scooter 1 had no message and
        // takes the 4.
        scooterMessageTransform([{ key: 2, transformData: { power: 50 } }]);
        return [
          { imei: 'imei-1', power: 4, accountId: 99 },
          { imei: 'imei-2', power: 51 },
        ];
      },
    });
    await refetchMachinesAndStations();
    expect(store().scooters).toMatchObject([{ power: 4, accountId: null }, { power: 50 }]);
  });

  test('never undoes a change that came after it was sent', async () => {
    // The rows returned still say that nobody holds the scooters, as they did before the message.
    const rent = () => {
      scooterMessageTransform([{ keys: [1, 2], transformData: { accountId: RIDER } }]);
      return [scooterRow(1), scooterRow(2)];
    };
    service({ 'GET scooters-infos': rent });
    await useInitialMachines.fetch();
    expect(store().scooters).toMatchObject([{ accountId: RIDER }, { accountId: RIDER }]);
  });

  test.each([
    ['still holds it', RIDER, 1],
    ['no longer holds it: returned without the phone', null, null],
    ['was followed by somebody else', 5, null],
  ])('ends the ride on a rented scooter unless the rider %s', async (_, accountId, rentingScooterId) => {
    // Set before the load starts: a ride is ended only if the rented id is the same when the rows
    // arrive as when they were asked for.
    useMachinesStore.setState({ rentingScooterId: 1 });
    service({ 'GET scooters-infos': [scooterRow(1, { accountId }), scooterRow(2)] });
    await useInitialMachines.fetch();
    expect(store().rentingScooterId).toBe(rentingScooterId);
  });
});

describe('the ridden machine', () => {
  // All cases share these arrays, and lookups are remembered per array. A result found for one
  // account or rented id must not be given to the next. Scooter 1 has no holder, so it is found by
  // the rented id alone, even ahead of scooter 2, which the rider holds.
  const scooters = [new Scooter({ id: 1 }), new Scooter({ id: 2, accountId: RIDER })];
  const vehicles = [new Vehicle({ id: 1, accountId: 5 })];

  test.each([
    ['just rented', RIDER, 1, scooters[0]],
    ['by its holder when the rented one is unknown', RIDER, 99, scooters[1]],
    ['an e-motorbike', 5, null, vehicles[0]],
    ['none', 6, null, null],
    ['none without an account', null, 1, null],
  ])('%s', (_, accountId, rentingScooterId, expected) => {
    transformUserInstance()({ auth: { accountId, accessToken: '' } });
    useMachinesStore.setState({ scooters, vehicles, rentingScooterId });
    const { result } = renderHook(() => useRentingMachine());
    const first = result.current;
    expect(first.data).toBe(expected);
    // A new array with the same vehicle forces another lookup. The hook must still return the same
    // object, or its readers would render for nothing.
    act(() => useMachinesStore.setState({ vehicles: [...vehicles] }));
    expect(result.current).toBe(first);
  });
});

test('no ridden machine is told from one that is not known', async () => {
  const { answers } = service({ 'GET scooters-infos': new Error('BUSY') });
  const { result } = renderHook(() => useRentingMachine());
  // Mounting the hook loads nothing, so nothing is known yet.
  expect(result.current.kind).toBe('UNKNOWN');
  await act(async () => result.current.reload());
  expect(result.current.kind).toBe('FAILED');
  answers['GET scooters-infos'] = [scooterRow(1)];
  await act(async () => result.current.reload());
  expect(result.current.kind).toBe('NONE');
  // Renting needs no reload to show: scooter 1 is already in the store.
  act(() => useMachinesStore.setState({ rentingScooterId: 1 }));
  expect(result.current).toMatchObject({ kind: 'RIDING', data: { id: 1 } });
});

describe('the booked machine', () => {
  const BOOKED = ['machine', 'booking'];
  // `type` and `scootersInfoId` together point to the scooter below.
  const reservation = { id: 3, type: 'SCOOTER', scootersInfoId: 1, createdAt: '2024-01-01' };
  const scooter = new Scooter({ id: 1, imei: 'imei-1' });

  test('is found by the reservation, also when the machines come later', async () => {
    service({ 'GET reservation/current': reservation });
    const { result } = renderHook(() => useUserBookingMachine());
    expect(result.current.data).toBeNull();
    await settle();
    // The reservation is there by now, but the store has no scooter 1 to show for it.
    expect(result.current.data).toBeNull();
    await act(async () => useMachinesStore.setState({ scooters: [scooter] }));
    expect(result.current.data).toBe(scooter);
    expect(readEntry(BOOKED)).toBe(scooter);
    expect(useUserStore.getState().user.reservation).toMatchObject({ id: 3 });

    // A change to the vehicles doesn't concern a booked scooter, so the result stays the same
    // object.
    const seen = result.current;
    act(() => useMachinesStore.setState({ vehicles: [] }));
    expect(result.current).toBe(seen);
  });

  test('is gone with the reservation, and does not show while a reload may tell so', async () => {
    const { answers } = service({ 'GET reservation/current': reservation });
    useMachinesStore.setState({ scooters: [scooter] });
    const { result } = renderHook(() => useUserBookingMachine());
    await settle();
    expect(result.current.data).toBe(scooter);

    let answer = (_reply: string) => {};
    // Held open, so that the state during the reload can be looked at before the reply is given.
    answers['GET reservation/current'] = new Promise<string>((resolve) => {
      answer = resolve;
    });
    await act(async () => result.current.refetch());
    expect(result.current).toMatchObject({ data: null, isFetching: true });
    // The clock is replaced before the reply, so that the wait for the second request runs on fake
    // time. That request's answer must be in place by then too.
    jest.useFakeTimers();
    answers['GET reservation/current'] = '';
    await act(async () => answer(''));
    // A service in trouble answers so too: it is asked twice.
    await pass(2000);
    jest.useRealTimers();
    expect(result.current.data).toBeNull();
    expect(useUserStore.getState().user.reservation).toEqual({});
  });

  test('stays when it was booked while the reservation was being asked for', async () => {
    const { answers } = service({
      'GET reservation/current': async () => {
        // Changed before booking, so that a request sent after it finds the reservation. Only the
        // one already on its way brings the outdated reply.
        answers['GET reservation/current'] = reservation;
        await booking.current.mutateAsync({ engineLicenseNumber: 'AB-1' });
        return '';
      },
      'POST reservation/scooters-info': reservation,
    });
    // The booking hook is rendered ahead of the reading one, because the answer above uses
    // `booking` as soon as the reservation is asked for.
    useMachinesStore.setState({ scooters: [scooter] });
    const { result: booking } = renderHook(() => useBookMachine());
    const { result } = renderHook(() => useUserBookingMachine());
    await settle();
    expect(result.current.data).toBe(scooter);
    expect(useUserStore.getState().user.reservation).toMatchObject({ id: 3 });
  });
});
