/*
 * Checks the geography helpers with plain numbers: distance, the nearest location, being inside an
 * area, lookups by location key and station number, and the address that opens a map app. The
 * nearest location builds on the distance, so a wrong distance would upset both groups.
 */
import { Platform } from 'react-native';
import {
  computeDistance,
  getNavigateToCoordUrl,
  getNearestLocation,
  getStationNumberLocations,
  isInArea,
  regionsOf,
} from './geo';

// On a sphere of radius 6371 km one degree is 6371 × π / 180 = 111.19 km, and opposite points lie
// 6371 × π = 20015 km apart.
test.each([
  ['the same point', [24.79, 120.99, 24.79, 120.99], 0],
  ['a degree along a meridian', [24, 121, 25, 121], 111.19],
  ['Taipei and Kaohsiung', [25.0478, 121.517, 22.6394, 120.3026], 295],
  ['opposite points', [0, 0, 0, 180], 20015],
] as const)('the distance of %s', (_, [lat1, lng1, lat2, lng2], kilometres) => {
  expect(Math.abs(computeDistance(lat1, lng1, lat2, lng2) - kilometres)).toBeLessThan(1);
});

describe('the nearest location', () => {
  const near = { lat: 24.8, lng: 121 };
  const far = { lat: 23, lng: 120.2 };
  const point = { latitude: 24.83, longitude: 121 }; // 3.3 km north of `near`

  // The distance is about 3.34 km, so a radius of 3.4 reaches the point and 3.3 does not. A
  // missing radius sets no limit, which lets the farther location win. A NaN distance compares as
  // false and leaves the key null.
  test.each([
    ['of none', {}, {}, null],
    ['however far it is', { far }, {}, 'far'],
    ['of two', { far, near }, {}, 'near'],
    ['of two equally near: the first', { a: near, b: near }, {}, 'a'],
    ['within its radius', { near: { ...near, effectiveRadius: 3.4 } }, { inEffectiveRadius: true }, 'near'],
    ['beyond its radius', { near: { ...near, effectiveRadius: 3.3 } }, { inEffectiveRadius: true }, null],
    ['without a radius', { far, near: { ...near, effectiveRadius: 1 } }, { inEffectiveRadius: true }, 'far'],
    ['whose centre is no number', { near: { lat: Number.NaN, lng: 121 } }, {}, null],
  ])('%s', (_, locations, options, expected) => {
    expect(getNearestLocation(point, locations, options).locationKey).toBe(expected);
  });
});

describe('inside an area', () => {
  // An L: wide in the south, its north-east missing.
  const corners = [
    [0, 0],
    [0, 4],
    [2, 4],
    [2, 2],
    [4, 2],
    [4, 0],
  ].map(([latitude = 0, longitude = 0]) => ({ latitude, longitude }));
  // Repeating the first corner adds a side without length, which crosses nothing, so both rings
  // must agree.
  const closed = [...corners, corners[0] as (typeof corners)[0]];

  // From (3, 3) the sides at longitude 3 lie at latitudes 0 and 2, both south of the point: no
  // crossing, so outside. From (1, 3) the one at 2 is crossed once: inside.
  test.each([
    ['in the south', 1, 3, true],
    ['in the north-west', 3, 1, true],
    ['in the missing part', 3, 3, false],
    ['beside it', 1, 5, false],
    ['beyond it, level with a corner', 5, 2, false],
  ])('%s', (_, latitude, longitude, expected) => {
    expect([corners, closed].map((ring) => isInArea({ latitude, longitude }, ring))).toEqual([expected, expected]);
  });
  test('no corners hold nothing', () => expect(isInArea({ latitude: 0, longitude: 0 }, [])).toBe(false));
});

// The key as written wins over its underscore form, and just the first "-" is changed. `toString`
// is inherited by every plain object, so it must not count as an entry.
test.each([
  ['north-lake', ['as written']],
  ['south-lake-1', ['with the first one changed']],
  ['east', []],
  ['toString', []],
])('regions of %s', (key, expected) => {
  const regions = {
    'north-lake': ['as written'],
    north_lake: ['other'],
    'south_lake-1': ['with the first one changed'],
  };
  expect(regionsOf<string>(regions, key)).toEqual(expected);
});

test.each([
  ['A-B_07', ['A', 'B']],
  ['A_07_B', ['A']],
  ['A-B', ['A', 'B']],
  ['', ['']],
])('the locations of station %s', (number, codes) => expect(getStationNumberLocations(number)).toEqual(codes));

test.each([
  ['ios', 'comgooglemaps://?directionsmode=walking&saddr=24.8,121&daddr=24.79,120.99'],
  ['android', 'google.navigation:?q=24.79,120.99'],
] as const)('the way to a station on %s', (system, address) => {
  // The system is set before the call, because the address is chosen during it.
  jest.replaceProperty(Platform, 'OS', system);
  const [rider, station] = [
    { latitude: 24.8, longitude: 121 },
    { latitude: 24.79, longitude: 120.99 },
  ];
  expect(getNavigateToCoordUrl(rider, station)).toBe(address);
});
