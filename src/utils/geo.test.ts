import { computeDistance, getNearestLocation } from './geo';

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
