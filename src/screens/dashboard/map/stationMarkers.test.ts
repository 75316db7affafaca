/*
 * Checks which stations get a marker, what number it bears, and which objects survive a change of
 * the data. The stations are chosen so that their numbers differ in each view: 0, 3 and 6 scooters
 * on 4 bays, and one e-motorbike on 9.
 */
import { Scooter, Vehicle } from '@/models/machine';
import type { Stations } from '@/models/station';
import { type MarkerView, stationMarkers, zoomLevelOf } from './stationMarkers';

const scooters = (count: number) => Array.from({ length: count }, (_, id) => new Scooter({ id, power: 50 }));
const scooterStation = (id: number, count: number, further: object = {}) => ({
  ...{ type: 'SCOOTER' as const, id, name: `站${id}`, latitude: 24 + id / 100, longitude: 121 },
  ...{ totalParkingSpace: 4, stationNumber: 'hsinchu_1', scootersInfo: scooters(count), ...further },
});
const vehicleStation = {
  ...{ type: 'VEHICLE' as const, id: 1, name: '車站', latitude: 24, longitude: 121, totalParkingSpace: 9 },
  ...{ stationNumber: 'elsewhere_1', vehiclesInfo: [new Vehicle({ id: 1 })] },
};
const stations: Stations = {
  scooterStations: [
    scooterStation(1, 0),
    scooterStation(2, 3),
    scooterStation(3, 6, { stationNumber: 'north-lake_1' }),
  ],
  vehicleStations: [vehicleStation],
};
const everywhere: MarkerView = { zoomLevel: 0, rentingType: null, locationKey: null, selected: null };

test.each([
  [15.01, 0],
  [15, 1],
  [11, 2],
  [9, 3],
])('a zoom of %d is level %d', (zoom, level) => expect(zoomLevelOf(zoom)).toBe(level));

// Expected texts are the station's name and the number on its marker. Free bays are 4 - 0 = 4, 4 -
// 3 = 1 and, for 6 scooters on 4 bays, 0 instead of -2; the e-motorbike station has 9 - 1 = 8.
test.each<[string, Partial<MarkerView>, string[]]>([
  ['all, with their machines', {}, ['站1 0', '站2 3', '站3 6', '車站 1']],
  ['those of the location in sight, and all e-motorbikes', { locationKey: 'lake' }, ['站3 6', '車站 1']],
  ['free bays for the rider of a scooter, never below none', { rentingType: 'SCOOTER' }, ['站1 4', '站2 1', '站3 0']],
  ['free bays for the rider of an e-motorbike', { rentingType: 'VEHICLE' }, ['車站 8']],
  ['all but the selected one', { selected: { type: 'SCOOTER', id: 1 } }, ['站2 3', '站3 6', '車站 1']],
  ['without numbers from farther away', { zoomLevel: 1 }, ['站1', '站2', '站3', '車站']],
])('markers: %s', (_, view, expected) => {
  const markers = stationMarkers()(stations, { ...everywhere, ...view });
  // The name is what stands before the full-width comma of the label. From farther away `text` is
  // undefined, which `join` turns into nothing and `trim` tidies up.
  expect(markers.map(({ label, look }) => [label.split('，')[0], look.text].join(' ').trim())).toEqual(expected);
});

test('odd stations: one without a place is left out, one whose number is no text is shown everywhere', () => {
  // The cast lets in values that the types forbid: a latitude of null and a station number that is
  // not a string.
  const scooterStations = [
    scooterStation(1, 1, { latitude: null }),
    scooterStation(2, 1, { stationNumber: 7 }),
  ] as Stations['scooterStations'];
  const markers = stationMarkers()({ scooterStations }, { ...everywhere, locationKey: 'north' });
  expect(markers.map(({ key }) => key)).toEqual(['main_selectScooterStation_2']);
});

test('a change that alters no number leaves the list alone, and one that does only its own marker', () => {
  const markersOf = stationMarkers();
  const [first, , third] = stations.scooterStations as [never, never, never];
  const before = markersOf(stations, everywhere);
  // Station 2 is a new object with the same three scooters, while its neighbours are the old
  // objects.
  const renewed = { ...stations, scooterStations: [first, scooterStation(2, 3), third] };
  expect(markersOf(renewed, everywhere)).toBe(before);
  const after = markersOf({ ...stations, scooterStations: [first, scooterStation(2, 2), third] }, everywhere);
  // With two scooters instead of three, the second marker alone is replaced; the others are the
  // very same objects.
  expect(after.map((marker, index) => marker === before[index])).toEqual([true, false, true, true]);
});
