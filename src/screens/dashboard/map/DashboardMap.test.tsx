/*
 * Renders DashboardMap in a small wrapper, with the map and the position module mocked, and plays
 * a rider's movements, presses and fixes against it. `open` puts two stations into the query
 * cache, answers the other calls from `answers` and hands back the callbacks as mocks. `testMap`
 * plays the native map: tests send it rests, presses and drags, and read from it the markers,
 * areas and camera moves that came out. Much of what is tested depends on the order of events in
 * time, which `pass` moves on.
 */
import { act, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { writeEntry } from '@/api/queryClient';
import { useRelocate } from '@/hooks/useRelocate';
import { Scooter } from '@/models/machine';
import type { EFenceRecord } from '@/models/records/eFence';
import type { ScooterStation } from '@/models/station';
import { takePosition } from '@/platform/position';
import type { Answers } from '@/testing/fakeService';
import { testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { DashboardMap } from './DashboardMap';
import type { DashboardMapProps } from './types';

jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
jest.mock('@/platform/position');

const HOME = { latitude: 24.8, longitude: 121 };
const AWAY = { latitude: 25.1, longitude: 121.4 };
/**
 * A square with sides of `size` degrees and `place` as its lowest corner: HOME gives latitudes
 * 24.8 to 24.801 and longitudes 121 to 121.001.
 */
const corner = ({ latitude, longitude }: typeof HOME, size = 0.001): [number, number][] => [
  [latitude, longitude],
  [latitude, longitude + size],
  [latitude + size, longitude + size],
  [latitude + size, longitude],
];

const station = (id: number, stationNumber: string, place: typeof HOME): ScooterStation => ({
  ...{ type: 'SCOOTER', id, name: `站${id}`, stationNumber, totalParkingSpace: 5, ...place },
  scootersInfo: [new Scooter({ id })],
});
const near = station(1, 'home_1', HOME);
const far = station(2, 'north-lake_1', AWAY);

const eFence = (id: number, place: typeof HOME, action: string, isShown = true): EFenceRecord => ({
  id,
  properties: { polygon: corner(place), color: '#123456', isEFenceShowOnApp: isShown, enterActions: [{ action }] },
});

const fixAt = (place: typeof HOME) => jest.mocked(takePosition).mockResolvedValue({ coords: place, timestamp: 1 });

/**
 * Trial sets this and `change` while it renders, so both can be used only after `open`.
 */
let relocate: () => Promise<void>;
let change: (props: Partial<DashboardMapProps>) => void;

function Trial(given: Partial<DashboardMapProps>) {
  const [props, setProps] = useState(given);
  // Merges into the props of the latest render, so earlier changes are kept.
  change = (further) => act(() => setProps({ ...props, ...further }));
  relocate = useRelocate();
  return <DashboardMap {...props} />;
}

/**
 * Home has one service polygon and north-lake two, so the number of holes (1, 2 or 3) tells which
 * regions were cut out. Of the e-fences just 1 and 2 can be shown: 3 is switched off, 4 has no
 * polygon, 5 has a corner that is null, and the last record is itself null.
 */
const answers = {
  'GET ravo-options': [
    {
      name: 'location_settings',
      value: JSON.stringify({
        home: { lat: HOME.latitude, lng: HOME.longitude },
        'north-lake': { lat: AWAY.latitude, lng: AWAY.longitude },
      }),
    },
  ],
  'GET location-meta/cache/efence-display-ranges': [
    { name: 'home', metaValue: JSON.stringify([corner(HOME)]) },
    { name: 'north_lake', metaValue: JSON.stringify([corner(AWAY), corner(AWAY, 0.002)]) },
  ],
  'GET location-meta/multi-feature-efences': [
    eFence(1, HOME, 'slowdown'),
    eFence(2, HOME, 'slowdown'),
    eFence(3, HOME, 'noThrottle', false),
    { id: 4, properties: { isEFenceShowOnApp: true } },
    { id: 5, properties: { polygon: [...corner(HOME), null], isEFenceShowOnApp: true } },
    null,
  ],
};

async function open(props: Partial<DashboardMapProps> = {}, further: Answers = {}) {
  // Stations come from the cache and not from `answers`, so they remain when a test replaces all
  // the answers.
  writeEntry(['stations'], { scooterStations: [near, far], vehicleStations: [] });
  const calls = {
    onSelectStation: jest.fn(),
    onClearSelectedStation: jest.fn(),
    onSelectSpecificEFenceTypes: jest.fn(),
  };
  await openScreen(<Trial {...calls} {...props} />, { answers: { ...answers, ...further } });
  return calls;
}
/**
 * The id is what follows the last underscore of a marker's key: `main_selectScooterStation_2`
 * gives '2'.
 */
const shown = () => testMap.markers().map(({ key }) => key.split('_').at(-1));
/**
 * Relies on the service mask being the first of the areas.
 */
const holes = () => testMap.areas()[0]?.holes?.length;

beforeEach(() => {
  jest.mocked(takePosition).mockRejectedValue({ code: 1, message: 'denied' });
});

test('stations and service area are those of the location in sight, once the map has been still for half a second', async () => {
  await open();
  expect([shown(), holes()]).toEqual([['1', '2'], 3]);
  // This rest is overtaken after 400 ms and must have no effect. The one at HOME is counted from
  // its own beginning, so it takes hold after 400 + 100 ms.
  testMap.rest(AWAY);
  await pass(400);
  testMap.rest(HOME);
  await pass(400);
  expect(shown()).toEqual(['1', '2']);
  await pass(100);
  expect([shown(), holes()]).toEqual([['1'], 1]);
  testMap.rest(AWAY);
  await pass(500);
  expect([shown(), holes()]).toEqual([['2'], 2]);
});

test.each<[string, unknown]>([
  ['refused', new Error('DOWN')],
  ['answered by half', {}],
  ['late', new Promise(() => {})],
])('settings and areas %s: all stations, grey everywhere else', async (_, answer) => {
  // Gives the same bad answer to each call that `answers` knows. What is left is the mask alone,
  // without holes, and no e-fence.
  await open({}, Object.fromEntries(Object.keys(answers).map((call) => [call, answer])));
  testMap.rest(HOME);
  await pass(500);
  expect([shown(), holes(), testMap.areas().length]).toEqual([['1', '2'], 0, 1]);
});

test('a press on a marker selects its station, one on the map tells what lies there', async () => {
  const { onSelectStation, onClearSelectedStation, onSelectSpecificEFenceTypes } = await open();
  await press('站1，1 輛車');
  expect(onSelectStation.mock.calls).toEqual([['SCOOTER', 1]]);
  expect(onClearSelectedStation).not.toHaveBeenCalled();

  testMap.press({ latitude: HOME.latitude + 0.0005, longitude: HOME.longitude + 0.0005 });
  testMap.press(AWAY);
  testMap.press({ latitude: 0, longitude: 0 });
  // Three presses but two reports: HOME lies in two slowdown areas, which are named once, AWAY
  // lies in none, and the place 0, 0 is not looked up. The selection is given up at all three.
  expect(onSelectSpecificEFenceTypes.mock.calls).toEqual([[['SLOW_DOWN_E_FENCE']], [[]]]);
  expect(onClearSelectedStation).toHaveBeenCalledTimes(3);
});

test('the selected station is brought into sight and given up only when the map has left it', async () => {
  const { onClearSelectedStation } = await open();
  // Zoom 13 is below the nearest level, so the move to the station must bring its own zoom along.
  testMap.rest({ ...HOME, zoom: 13 });
  await pass(500);
  // The map still comes to rest from the finger's last movement when the search selects a station far away.
  testMap.rest({ ...HOME, zoom: 13 });
  change({ selectedSearchStation: far });
  expect(testMap.moves).toEqual([{ center: AWAY, zoom: 16 }]);
  await pass(500);
  expect(onClearSelectedStation).not.toHaveBeenCalled();

  // The station lies just under 0.005 degrees from the middle, half the height in sight; the tiny
  // 1e-9 keeps rounding from pushing it over the edge. A further 0.0001 puts it outside.
  const edge = { latitude: AWAY.latitude - 0.005 + 1e-9, longitude: AWAY.longitude };
  testMap.rest(edge);
  await pass(500);
  expect(onClearSelectedStation).not.toHaveBeenCalled();
  testMap.rest({ ...edge, latitude: edge.latitude - 0.0001 });
  await pass(500);
  expect(onClearSelectedStation).toHaveBeenCalledTimes(1);
});

test('the map follows the rider: with each fix, and whenever asked, changed or not', async () => {
  fixAt(HOME);
  await open({ showsStations: false });
  const home = { center: HOME, zoom: 16 };
  expect([testMap.moves, screen.queryAllByRole('button')]).toEqual([[home], []]);
  await act(relocate);
  expect(testMap.moves).toEqual([home, home]);
  jest.mocked(takePosition).mockRejectedValue({ code: 3, message: 'time-out' });
  // The fix fails this time, and the map must still go back to the last place known.
  await act(relocate);
  expect(testMap.moves).toEqual([home, home, home]);
});

// Each of these reaches `lookElsewhere` by another way: the start of a drag, a press on the map,
// and the effect that brings a selected station into sight.
test.each([
  ['has moved the map', () => testMap.drag()],
  ['has pressed an area', () => testMap.press(AWAY)],
  ['has chosen a station', () => change({ selectedSearchStation: far })],
])('an answer that comes after the rider %s leaves the map alone', async (_, choose) => {
  await open();
  jest
    .mocked(takePosition)
    .mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 9000, { coords: HOME, timestamp: 1 })));
  // Not awaited, because the rider has to act while the answer, due after 9000 ms, is still on its
  // way.
  const asked = relocate();
  await pass(1000);
  await choose();
  // Counted after the choice, since choosing a station moves the map by itself.
  const before = testMap.moves.length;
  await pass(9000);
  await asked;
  expect(testMap.moves).toHaveLength(before);

  // Asking again makes the map follow once more, so the earlier choice holds back just the answer
  // it overtook.
  fixAt(HOME);
  await act(relocate);
  expect(testMap.moves.at(-1)).toEqual({ center: HOME, zoom: 16 });
});
