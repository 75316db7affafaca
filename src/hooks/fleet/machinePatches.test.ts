/*
 * Checks how patches reach the machines store and the cached stations, and how the queue gathers
 * them into batches. The tests build a small fleet of three scooters and one vehicle, send patches
 * through the transforms, and compare the store and the station lists afterwards. Several compare
 * with `toBe`, since unchanged machines and lists have to remain the same objects.
 */
import { readEntry, writeEntry } from '@/api/queryClient';
import { Scooter, Vehicle } from '@/models/machine';
import type { Stations } from '@/models/station';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance } from '@/stores/userStore';
import { scooterMessageTransform, vehicleMessageTransform } from './machinePatches';
import { HandlerQueue } from './scooterPatchQueue';

jest.mock('@/utils/crashReport', () => ({ captureMessageToSentry: jest.fn() }));

const scooter = (id: number, station: number) =>
  new Scooter({ id, imei: `86000000${id}`, isActive: true, accountId: null, scooterRentalStationId: station });
const station = (id: number, machines: object) => ({ id, name: `${id}`, latitude: 0, longitude: 0, ...machines });

const one = scooter(1, 10);
const two = scooter(2, 10);
const three = scooter(3, 20);
const bike = new Vehicle({ id: 5, ModemID: 'modem5', isActive: true, accountId: null, rentalStationId: 30 });

// The stations list the very objects that the store holds. Regrouping finds a changed machine in
// its old station by identity, so copies here would stay where they were.
beforeEach(() => {
  useMachinesStore.setState({ scooters: [one, two, three], vehicles: [bike], rentingScooterId: null });
  writeEntry(['stations'], {
    scooterStations: [station(10, { scootersInfo: [one, two] }), station(20, { scootersInfo: [three] })],
    vehicleStations: [station(30, { vehiclesInfo: [bike] })],
  });
});

const stations = () => readEntry<Stations>(['stations']) as Stations;
const scootersAt = (index: number) => stations().scooterStations[index]?.scootersInfo.map(({ id }) => id);

test('patches for one scooter merge, whether they name it by id or by imei', () => {
  scooterMessageTransform([
    { key: 1, transformData: { power: 40, speed: 3 } },
    { key: one.imei, transformData: { power: 39 } },
    { key: 'nobody', transformData: { power: 1 } },
  ]);
  // The later patch wins for `power`, while `speed` from the first one stays. The key `nobody`
  // matches no scooter and is passed over.
  expect(useMachinesStore.getState().scooters[0]).toMatchObject({ power: 39, speed: 3 });
});

test('a scooter with a new unit is found by its new number only', () => {
  scooterMessageTransform([{ key: 1, transformData: { imei: '99' } }]);
  // A changed `imei` means the index of the former list cannot be taken over, so this batch is
  // looked up in a new one where the old number is missing.
  scooterMessageTransform([
    { key: '99', transformData: { power: 50 } },
    { key: one.imei, transformData: { power: 1 } },
  ]);
  expect(useMachinesStore.getState().scooters[0]).toMatchObject({ imei: '99', power: 50 });
});

test('a scooter that moves changes its two stations in the order of the fleet, and nothing else', () => {
  const before = stations();
  scooterMessageTransform([{ key: 1, transformData: { scooterRentalStationId: 20 } }]);
  // Scooter 1 comes before 3 although it arrived later, because a station's list follows the order
  // of the fleet.
  expect([scootersAt(0), scootersAt(1)]).toEqual([[2], [1, 3]]);
  expect(useMachinesStore.getState().scooters[1]).toBe(two);
  expect(stations().vehicleStations).toBe(before.vehicleStations);
  // `keys` applies one patch to several machines. Reserved scooters leave their lists, so only
  // scooter 1 is left at station 20.
  scooterMessageTransform([{ keys: [2, 3], transformData: { isReserved: true } }]);
  expect([scootersAt(0), scootersAt(1)]).toEqual([[], [1]]);
});

test('a patch that says nothing new changes no object', () => {
  const { scooters } = useMachinesStore.getState();
  scooterMessageTransform([{ key: 1, transformData: { accountId: null } }]);
  expect(useMachinesStore.getState().scooters).toBe(scooters);
});

test('a ride that ends elsewhere is over here too', () => {
  transformUserInstance('auth')({ accountId: 7, accessToken: 't' });
  useMachinesStore.setState({ rentingScooterId: 1 });
  scooterMessageTransform([{ key: 1, transformData: { accountId: 7 } }]);
  // The account went from null to the rider's own 7, which is the start of this ride and not its
  // end.
  expect(useMachinesStore.getState().rentingScooterId).toBe(1);
  scooterMessageTransform([{ key: 1, transformData: { accountId: null } }]);
  expect(useMachinesStore.getState().rentingScooterId).toBeNull();
});

test('an e-motorbike leaves its station when somebody rides it', () => {
  vehicleMessageTransform({ key: 'modem5', transformData: { accountId: 8 } });
  expect(stations().vehicleStations[0]?.vehiclesInfo).toEqual([]);
});

test('patches that never pause go out after two seconds, and a bad batch blocks nothing', () => {
  jest.useFakeTimers();
  const batches: number[] = [];
  const queue = new HandlerQueue<number>((batch) => {
    batches.push(batch.length);
    if (batches.length === 1) throw new Error('bad');
  });
  // Pushes 200 ms apart never leave 500 ms of quiet. The ten from 0 to 1800 ms go out at 2000 ms,
  // the longest wait, and the last two after the pause that follows.
  for (let count = 0; count < 12; count++) {
    queue.push(count);
    jest.advanceTimersByTime(200);
  }
  expect(batches).toEqual([10]);
  jest.advanceTimersByTime(500);
  expect(batches).toEqual([10, 2]);
  jest.useRealTimers();
});
