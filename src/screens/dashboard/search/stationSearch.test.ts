/*
 * Checks the search as plain functions on a small set of stations: which names match, in what
 * order they come, what a result carries, and how distances and the notice read.
 */
import { Scooter, Vehicle } from '@/models/machine';
import { distanceLabel, noMatchNotice, searchStations } from './stationSearch';

const HERE = { latitude: 24.8, longitude: 121 };
/**
 * Places a station due north of `HERE`. A degree of latitude is about 111.19 km, so dividing by it
 * turns kilometres into degrees.
 */
const at = (id: number, name: string, kilometres: number, totalParkingSpace?: number) => ({
  ...{ id, name, totalParkingSpace, latitude: 24.8 + kilometres / 111.19, longitude: 121 },
});
/**
 * Id 2 occurs in both lists, and two stations at the same spot, 1 km away, make a tie.
 */
const stations = {
  scooterStations: [
    { ...at(1, '圖書館西側', 2, 3), type: 'SCOOTER' as const, scootersInfo: [new Scooter(), new Scooter()] },
    { ...at(2, '圖書館', 1), type: 'SCOOTER' as const, scootersInfo: [] },
  ],
  vehicleStations: [
    { ...at(2, '體育館', 1, 4), type: 'VEHICLE' as const, vehiclesInfo: [new Vehicle()] },
    { ...at(3, '校門', 3), type: 'VEHICLE' as const, vehiclesInfo: [] },
  ],
};

// In the tie 體育館 precedes 圖書館, because vehicle stations are put first and the sort is stable.
test.each([
  ['', HERE, false, []],
  ['館', HERE, false, ['體育館', '圖書館', '圖書館西側']],
  ['圖書館西', HERE, false, ['圖書館西側']],
  ['月球', HERE, true, ['體育館', '圖書館', '圖書館西側', '校門']],
  // Nobody knows where the rider is: in the order of the lists.
  ['館', null, false, ['體育館', '圖書館西側', '圖書館']],
])('"%s" from %j', (keyword, rider, isSuggestion, names) => {
  const result = searchStations(keyword, stations, rider);
  expect(result.stations.map(({ title }) => title)).toEqual(names);
  expect(result.isSuggestion).toBe(isSuggestion);
});

test('a station without a place comes last, without a distance', () => {
  // The cast gets coordinates past the compiler that the station type doesn't allow.
  const lost = { ...stations.vehicleStations[1], latitude: null, longitude: undefined } as never;
  // The lost station goes in first, so its last place must come from the sorting.
  const given = { vehicleStations: [lost], scooterStations: stations.scooterStations };
  expect(searchStations('月球', given, HERE).stations.map(({ title, distance }) => [title, distance === null])).toEqual(
    [
      ['圖書館', false],
      ['圖書館西側', false],
      ['校門', true],
    ],
  );
});

test('a found station tells of machines, bays and the way there', () => {
  const [found] = searchStations('西側', stations, HERE).stations;
  expect(found).toMatchObject({ type: 'SCOOTER', availableAmount: 2, parkingSpace: 3, img: null });
  // A precision of -1 accepts a difference below 5 metres, which leaves room for the rounded
  // 111.19.
  expect(found?.distance).toBeCloseTo(2000, -1);
  expect(searchStations('西側', stations, null).stations[0]?.distance).toBeNull();
  expect(searchStations('西側', {}, HERE)).toEqual({ stations: [], isSuggestion: true });
});

// 999.6 is still below 1000, so it is rounded as metres and doesn't switch to kilometres.
test.each([
  [0, '0公尺'],
  [999.6, '1000公尺'],
  [1000, '1.0 公里'],
  [12_345, '12.3 公里'],
])('%d metres read %s', (metres, label) => expect(distanceLabel(metres)).toBe(label));

test.each([
  [19, false],
  [20, true],
  [25, true],
])('a keyword of %d characters', (length, isCut) => {
  // The dots begin at 20 characters: 19 show as they are, and 25 show the first 20 with dots.
  const shown = '站'.repeat(Math.min(length, 20)) + (isCut ? '...' : '');
  expect(noMatchNotice('站'.repeat(length))).toContain(`「${shown}」`);
});
