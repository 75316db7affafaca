/*
 * Checks which announcements apply to a position, which of them get a row in the modal, and how
 * long the rider's wish for quiet lasts. The first two are tables for plain functions; the last
 * goes through the storage with a faked clock.
 */
import '@/testing/cleanUp';
import { AnnouncementShowStatus } from './AnnouncementShowStatus';
import { getLocalAnnouncements, modalRowsOf } from './localAnnouncements';

const at = (lat: number) => ({ lat, lng: 121, effectiveRadius: 1 });
/**
 * 'copy' lies exactly where 'north' does, yet only 'north' is expected, so the first of two
 * equally near places wins.
 */
const LOCATIONS = { south: at(22), north: at(25), copy: at(25) };
const place = (latitude: number) => ({ coords: { latitude, longitude: 121 } });

describe('announcements for where the rider is', () => {
  // Names are split at commas and compared whole: the space in 'south, north' spoils the match,
  // and 'northern' is not 'north'.
  const forPlaces = ['', null, undefined, 'north', 'south,north', 'south, north', 'copy', 'northern'];
  const rows = forPlaces.map((location) => ({ location }));
  const everywhere = ['', null, undefined];

  test.each([
    ['near a location, far outside its radius', place(24), LOCATIONS, [...everywhere, 'north', 'south,north']],
    ['without a position', undefined, LOCATIONS, everywhere],
    ['without settings', place(25), {}, everywhere],
  ])('%s', (_, position, locations, expected) => {
    expect(getLocalAnnouncements(rows, position, locations).map(({ location }) => location)).toEqual(expected);
  });
});

// A star marks a chosen announcement. The first gets a row in any case, then chosen ones follow up
// to three in all, and the flag tells whether some were left out.
test.each([
  ['one', '1', '1', false],
  ['none chosen', '1 2 3 4 5', '1', true],
  ['all chosen', '1* 2* 3* 4* 5*', '1 2 3', true],
  ['three, all chosen', '1* 2* 3*', '1 2 3', false],
  ['the second of two not chosen', '1* 2', '1', true],
  ['chosen ones further down', '1 2 3* 4 5*', '1 3 5', true],
  ['nothing', '', '', false],
])('rows of the modal: %s', (_, list, expected, hasMore) => {
  // parseInt reads '3*' as 3, and the filter drops the empty piece that splitting an empty list
  // leaves.
  const announcements = list
    .split(' ')
    .filter(Boolean)
    .map((text) => ({ id: Number.parseInt(text, 10), isDisplay: text.endsWith('*') }));
  const { rows, ...rest } = modalRowsOf(announcements);
  expect(rows.map(({ id }) => id).join(' ')).toBe(expected);
  expect(rest).toEqual({ hasMore });
});

test('enough for today ends at midnight', async () => {
  jest.useFakeTimers({ now: new Date(2026, 4, 9, 23, 59) });
  const isNoShow = () => new AnnouncementShowStatus().getIsTodayNoShowAgain();
  expect(await isNoShow()).toBe(false);
  await new AnnouncementShowStatus().updateTodayNoShowAgainStatus(true);
  expect(await isNoShow()).toBe(true);
  // A minute later the stored day is no longer today's, so the wish ends without being deleted.
  jest.setSystemTime(new Date(2026, 4, 10));
  expect(await isNoShow()).toBe(false);
});
