/*
 * Checks how a ride's log derives its state from the JSON text of its bill and switching record,
 * and how stations are found by id. The log cases share a helper that supplies the two required
 * fields, so each case names just what it depends on.
 */
import type { RentalLogFields } from './records/rentalLog';
import type { RideBill } from './records/rideBill';
import type { StationRecord } from './records/station';
import { RentalLog, RentalStations } from './rentalLog';

const started = new Date('2024-05-01T08:00:00Z');
const logOf = (fields: Partial<RentalLogFields> = {}) =>
  new RentalLog({ id: 1, lastRentalStartedAt: started, ...fields });

// Either `isPaid` or `checkoutParams` settles a ride: the empty object is truthy, so "checked out"
// is not unpaid although `isPaid` is false.
test.each<
  [string, RideBill | null, boolean, { unpaid: boolean; contract: boolean; minutes: boolean; linePay: boolean }]
>([
  ['no bill yet', null, false, { unpaid: true, contract: false, minutes: false, linePay: false }],
  ['paid without a bill', null, true, { unpaid: false, contract: false, minutes: false, linePay: false }],
  ['checked out', { checkoutParams: {} }, false, { unpaid: false, contract: false, minutes: false, linePay: false }],
  ['under a contract', { userContractId: 4 }, false, { unpaid: true, contract: true, minutes: false, linePay: false }],
  [
    'with plan minutes, by LINE Pay',
    { userContractId: 4, remainingMinutesToBeAppliedToTotalTimeCeilMin: 7, payType: 'linePay' },
    true,
    { unpaid: false, contract: true, minutes: true, linePay: true },
  ],
])('reads a ride: %s', (_, bill, isPaid, expected) => {
  // A null bill stays null here; stringified, it would become the text "null".
  const log = logOf({ bill: bill && JSON.stringify(bill), isPaid });
  expect({
    unpaid: log.isUnCheckout,
    contract: log.isBetweenContract,
    minutes: log.isUsingMinutes,
    linePay: log.isCheckoutByLinePay,
  }).toEqual(expected);
});

test('parses a bill once for each log, and a log built from a copy keeps every field', () => {
  const log = logOf({
    bill: '{"rentalCost":12}',
    satisfaction: null,
    startStation: { id: 3, name: 'North Gate' } as StationRecord,
  });
  // `toBe` compares identity, so parsing the text anew on the second read would fail.
  expect(log.billObject).toBe(log.billObject);
  // Spreading copies own fields but no getters, so the station's name must be derived again from
  // the copied `startStation`.
  expect(new RentalLog({ ...log, satisfaction: 4 })).toMatchObject({
    bill: log.bill,
    satisfaction: 4,
    startStationName: 'North Gate',
    lastRentalStartedAt: started,
  });
});

test('a broken bill or switching record counts as none', () => {
  const log = logOf({ bill: '{"rentalCost":', onOffActionsRecord: '<html>' });
  expect([log.billObject, log.onOffActions]).toEqual([null, []]);
});

test('appends switchings to the record', () => {
  const log = logOf({ onOffActionsRecord: null });
  log.addOnActionsRecord();
  log.addOffActionsRecord();
  // The record began as null, so the first call starts from an empty list and the second must keep
  // the first's entry.
  const actions = JSON.parse(log.onOffActionsRecord ?? '');
  expect(actions.map(({ type }: { type: string }) => type)).toEqual(['on', 'off']);
  expect(log.onOffActions).toEqual(actions);
});

test('finds stations of both kinds, whose ids overlap', () => {
  const station = (id: number, name: string) => ({ id, name, latitude: 24, longitude: 121 });
  const stations = new RentalStations({
    scooterRentalStations: [station(1, 'Library'), station(2, 'Gym')],
    vehicleRentalStations: [station(2, 'Harbour')],
  });
  // Asking for 2 first walks past 1, which must still be found afterwards; 9 runs to the end of
  // the list.
  expect([2, 1, 2, 9].map((id) => stations.findScooterRentalStation(id)?.name)).toEqual([
    'Gym',
    'Library',
    'Gym',
    undefined,
  ]);
  // Id 2 is "Gym" among the scooter stations, so one shared index would answer wrongly here.
  expect(stations.findVehicleRentalStation(2)?.name).toBe('Harbour');
  expect(new RentalStations().findVehicleRentalStation(2)).toBeUndefined();
});
