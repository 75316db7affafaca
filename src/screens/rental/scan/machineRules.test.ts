/*
 * Checks the rules for finding a machine by number, for the form of numbers, for nearness to a
 * station and for comparing booked numbers. The functions are called directly with small records,
 * without a screen or a service.
 */
import { Scooter, Vehicle } from '@/models/machine';
import type { StationRecord } from '@/models/records/station';
import {
  checkEngineLicenseNumberValid,
  findRentDevice,
  isRentable,
  nearestStationTo,
  normalNumber,
} from './machineRules';

const scooter = new Scooter({ imei: 'S', EngineLicenseNumber: 'RS-0001', scooterRentalStationId: 3 });
const vehicle = new Vehicle({ ModemID: 'V', EngineLicenseNumber: 'RM-0001', rentalStationId: 3 });
/**
 * Bears the scooter's number, to show that e-motorbikes are searched first.
 */
const twin = new Vehicle({ ModemID: 'T', EngineLicenseNumber: 'RS-0001' });

// Blanks around a number are forgiven for the scooter but not for the e-motorbike, and small
// letters for neither.
test.each([
  ['RS-0001', [vehicle], scooter],
  [' RS-0001 ', [vehicle], scooter],
  ['rs-0001', [vehicle], null],
  ['RM-0001', [vehicle], vehicle],
  ['RM-0001 ', [vehicle], null],
  ['RS-0001', [vehicle, twin], twin],
])('the number "%s"', (number, vehicles, machine) =>
  expect(findRentDevice(number, { scooters: [scooter], vehicles })).toBe(machine),
);

// The text must fall into exactly two parts at its hyphens: "RS0001" gives one and "RS-00-01"
// three.
test.each([
  ['RS0001', false],
  ['RS-0001', true],
  ['RS-00-01', false],
])('%s has the form of a number: %s', (text, isValid) => expect(checkEngineLicenseNumberValid(text)).toBe(isValid));

// One metre is 0.000009 degrees of latitude.
const metresNorth = (metres: number) => ({ latitude: 24 + metres / 111_194.93, longitude: 121 });
const station = (id: number, metres: number) => ({ id, ...metresNorth(metres) }) as StationRecord;

// The limit is 0.02 km and is itself too far, so 19 m passes and 20.001 m doesn't. At another
// station the distance is zero, yet the id 4 isn't the machine's 3. Whatever is unknown counts as
// too far.
test.each([
  ['19 m away', scooter, [station(3, 0)], metresNorth(19), true],
  ['20 m away', scooter, [station(3, 0)], metresNorth(20.001), false],
  ['an e-motorbike at its own station', vehicle, [station(3, 500)], metresNorth(500), true],
  ['at another station', scooter, [station(4, 0)], metresNorth(0), false],
  ['stations unknown', scooter, undefined, metresNorth(0), false],
  ['position unknown', scooter, [station(3, 0)], null, false],
])('a typed number, %s', (_, machine, stations, position, expected) =>
  expect(isRentable(machine, stations, position)).toBe(expected),
);

// Station 2 replaces station 1 with 100 m against 900. Station 3 is no nearer than that, and a tie
// doesn't replace.
test('the nearest station, the earlier of two', () => {
  const stations = [station(1, 900), station(2, 100), station(3, 100)];
  expect(nearestStationTo(metresNorth(0), stations)?.id).toBe(2);
  expect(nearestStationTo(metresNorth(0), [])).toBeNull();
});

// Only the first hyphen goes: "RS-00-01" becomes "rs00-01", which "rs0001" doesn't match.
test.each([
  ['RS-0001', 'rs0001', true],
  ['RS-00-01', 'rs-00-01', true],
  ['RS-00-01', 'rs0001', false],
])('booked %s, given %s', (booked, given, isSame) => expect(normalNumber(booked) === normalNumber(given)).toBe(isSame));
