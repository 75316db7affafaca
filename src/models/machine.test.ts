/*
 * Pins down when a scooter or an e-motorbike counts as on service, how station ids are compared,
 * and what the constructors do with missing or unknown fields.
 */
import { Scooter, Vehicle } from './machine';

/**
 * Free although `accountId` is set, because 0 counts as no account.
 */
const scooter = new Scooter({
  id: 5,
  imei: '860000000000005',
  isActive: true,
  accountId: 0,
  scooterRentalStationId: 7,
});

test('a scooter is on service while it is active, free and not reserved', () => {
  // Each patch is spread over the same base, so one changed field alone decides the result.
  const patches = [{}, { isReserved: true }, { accountId: 12 }, { isActive: false }];
  const results = patches.map((patch) => new Scooter({ ...scooter, ...patch }).isOnService);
  expect(results).toEqual([true, false, false, false]);
  expect(new Scooter().isOnService).toBe(false);
});

test('an e-motorbike is active from nothing, but not from a record that does not say so', () => {
  // No argument selects the defaults, where `isActive` is true; a given record isn't merged with
  // them, so there it stays undefined.
  expect(new Vehicle()).toMatchObject({ isOnService: true, power: 0, isMachineOn: true, type: 'VEHICLE' });
  expect(new Vehicle({ id: 3, BMS_Batt_SOC: 61 })).toMatchObject({ isOnService: false, power: 61 });
});

test('stands at a station by value and kind of its id', () => {
  expect([7, 8, '7' as never].map((id) => scooter.isOnServiceInStation(id))).toEqual([true, false, false]);
  expect(new Vehicle({ isActive: true, rentalStationId: 7 }).isOnServiceInStation(7)).toBe(true);
});

test('keeps its own type and drops what it does not know', () => {
  // Spreading also copies the own `type` field, which the constructor must ignore.
  const copy = new Scooter({ ...scooter, type: 'VEHICLE', updatedAt: 'today' } as never);
  expect(copy.type).toBe('SCOOTER');
  expect(copy).not.toHaveProperty('updatedAt');
});
