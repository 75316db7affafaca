/*
 * Pins down which display windows are open at a fixed moment, which audiences let an advertisement
 * through, and in what order advertisements come out. The audience table runs each case through
 * four managers that differ in class, place and pass, and looks only at whether anything is left.
 */
import { AdvertisementManager, CarouselAdvertisementManager } from './advertisement';
import type { AdvertisementRecord } from './records/option';

/**
 * Months count from 0, so this is noon on 2 May 2024, local time.
 */
const NOW = new Date(2024, 4, 2, 12);
const hours = (count: number) => new Date(NOW.getTime() + count * 3_600_000).toISOString();
const record = (fields: Partial<AdvertisementRecord> = {}) => ({ name: '咖啡', imgSrc: '', ...fields });

// The manager reads the clock itself; it has to stand still at NOW for `hours(0)` to hit the edge
// of a window exactly.
beforeEach(() => jest.useFakeTimers({ now: NOW }));

test.each([
  ['within its window', { startAt: hours(-24), endAt: hours(24) }, true],
  ['over', { startAt: hours(-24), endAt: hours(-1) }, false],
  ['with a start alone, which lies ahead', { startAt: hours(24) }, true],
  ['at the very start', { startAt: hours(0), endAt: hours(24) }, false],
  ['at the very end', { startAt: hours(-24), endAt: hours(0) }, false],
  ['with an unreadable date', { startAt: 'soon', endAt: hours(24) }, false],
])('an advertisement %s', (_, window, isShown) => {
  const { advertisementBetweenDisplayTime } = new AdvertisementManager({ advertisements: [record(window)] });
  expect(advertisementBetweenDisplayTime).toHaveLength(isShown ? 1 : 0);
});

const here = { location: 'home' };
const there = { location: 'lake' };
const applied = { appliedPassport: true };
const notApplied = { appliedPassport: false };

// Groups are alternatives, and the entries within one must all match. So `[]` offers no group and
// reaches nobody, while `[[]]` holds a group without conditions and reaches everybody.
test.each([
  // audiences, and who sees it: at home with a pass, at home without one, anywhere on the map, nowhere on the map
  [undefined, [true, true, true, true]],
  [[], [false, false, false, false]],
  [[[]], [true, true, true, true]],
  [[[here]], [true, true, true, false]],
  [
    [[there], [here]],
    [true, true, true, false],
  ],
  [[[there]], [false, false, false, false]],
  [[[here, applied]], [true, false, true, false]],
  [[[notApplied]], [false, true, true, true]],
  [[[{ weather: 'sunny' }]], [true, true, true, true]],
  // Written wrongly.
  ['home', [false, false, false, false]],
  [here, [false, false, false, false]],
  [
    [here, [null], [here]],
    [true, true, true, false],
  ],
])('for the audiences %j', (audiences, expected) => {
  const advertisements = [record({ audiences: audiences as AdvertisementRecord['audiences'] })];
  // Only the first manager has a pass. The third still passes `[[here, applied]]`, because the
  // carousel looks at nothing but the location entry.
  const withPass = { nearestLocation: 'home', selfPassportApply: { isExistAccountPassport: true } };
  const managers = [
    new AdvertisementManager({ advertisements, ...withPass }),
    new AdvertisementManager({ advertisements, nearestLocation: 'home' }),
    new CarouselAdvertisementManager({ advertisements, nearestLocation: 'home' }),
    new CarouselAdvertisementManager({ advertisements }),
  ];
  expect(managers.map((manager) => manager.advertisementsByAudiences.length > 0)).toEqual(expected);
});

test('they stand in the order of their numbers, whatever these are written as', () => {
  // Each name repeats the number as it was written. `undefined` and 'x' both count as 0 and keep
  // their given order, as do 5a and 5b, because the sort is stable.
  const advertisements = [['2'], [5, 'a'], [1], [undefined], [5, 'b'], ['x']].map(([sortNumber, name = '']) =>
    record({ sortNumber, name: `${sortNumber}${name}` }),
  );
  const { advertisementsByAudiences } = new AdvertisementManager({ advertisements });
  expect(advertisementsByAudiences.map(({ name }) => name)).toEqual(['undefined', 'x', '1', '2', '5a', '5b']);
});
