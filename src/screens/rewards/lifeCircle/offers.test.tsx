/*
 * Checks when an offer counts as available, which button its details show, and how the counter
 * page behaves when a use is confirmed, refused or left without an answer. The first two tables
 * build the model alone; the other tests open a screen with a table of answers, keyed by method
 * and path. Several tests change that table after opening, so that a later read differs from the
 * first. The id 5 ties together the offer, the use records, the route params and the path of the
 * use.
 */
import { screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { RavoLifeCircleAdvertisement } from '@/models/lifeCircleAdvertisement';
import { lostConnection } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { RavoLifeCircleAdvertisementScreen } from './RavoLifeCircleAdvertisementScreen';
import { RavoLifeCircleAdvertisementUseScreen } from './RavoLifeCircleAdvertisementUseScreen';

/**
 * The span from 2000 to 2100 keeps the offer running on whatever day the tests are run; a case
 * that needs another state overrides one of these values.
 */
const running = { startDate: '2000-01-01', endDate: '2100/01/01', couponContent: '買一送一' };
/**
 * Attributes travel as a JSON string inside the record, while members are laid over the record
 * itself. JSON.stringify drops undefined values, so { endDate: undefined } yields an offer with no
 * endDate at all.
 */
const offer = (attributes: object, members = {}) => ({
  id: 5,
  subject: '轉角早餐',
  attributes: JSON.stringify({ ...running, ...attributes }),
  ...members,
});

// The second column goes into the JSON attributes, the third onto the record: isDeleted belongs to
// the latter.
test.each([
  ['running', {}, {}, true],
  ['over', { endDate: '2001-01-01' }, {}, false],
  ['without an end', { endDate: undefined }, {}, false],
  ['withdrawn', {}, { isDeleted: true }, false],
])('an offer that is %s', (_, attributes, members, expected) => {
  expect(new RavoLifeCircleAdvertisement(offer(attributes, members)).isAvailable).toBe(expected);
});

// Names are compared whole: in 'lake, hill' the space belongs to the second name, so 'hill' is not
// found. An offer bound to places does not hold when the key is undefined.
test.each([
  ['', undefined, true],
  ['lake,hill', 'hill', true],
  ['lake, hill', 'hill', false],
  ['lake,hill', undefined, false],
])('locations "%s" include %s', (locations, key, expected) => {
  expect(new RavoLifeCircleAdvertisement({ locations }).locationIncludes(key)).toBe(expected);
});

const USED = 'GET account-advertisement-records/get-self';
const USE = 'POST advertisements/action/use/5';
const params = { advertisementId: 5 };
/**
 * React elements only describe what to render, so one can be shared by several tests.
 */
const details = <RavoLifeCircleAdvertisementScreen route={{ name: 'RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN', params }} />;
const usePage = (
  <RavoLifeCircleAdvertisementUseScreen route={{ name: 'RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN', params }} />
);

// The last column is the button's name, undefined where no button may appear. In the third row the
// ctaLink decides the button although the type is DISPOSABLE.
test.each([
  ['a coupon', { type: 'DISPOSABLE' }, [], '使用優惠券'],
  ['a used one', { type: 'DISPOSABLE' }, [{ advertisementId: 5 }], '已使用'],
  ['one with a page of its own', { type: 'DISPOSABLE', ctaLink: 'https://example.test/' }, [], '前往查看'],
  ['one that is only shown', {}, [], undefined],
  ['one that is over', { type: 'DISPOSABLE', endDate: '2001-01-01' }, [], undefined],
])('the button of %s', async (_, attributes, used, expected) => {
  await openScreen(details, { answers: { 'GET advertisements': [offer(attributes)], [USED]: used } });
  // The query gives null when there is no button and throws when there are several, so this also
  // proves that there is at most one. A button without a label falls back to the element itself
  // and still counts as present.
  expect(screen.queryByRole('button')?.props.accessibilityLabel ?? screen.queryByRole('button')).toEqual(
    expected ? expect.anything() : null,
  );
  if (expected) expect(screen.getByRole('button', { name: expected })).toBeTruthy();
});

test('an offer of a place is not gone because the places could not be read', async () => {
  // Put into the cache before the screen opens, so the rider's position is known from the start.
  // It equals the position of the lake given further down, which makes 'lake' the nearest key.
  writeEntry(useGeoLocation.key(), { coords: { latitude: 24.8, longitude: 121 } } as never);
  const near = offer({ type: 'DISPOSABLE' }, { locations: 'lake' });
  const { answers } = await openScreen(details, {
    answers: { 'GET advertisements': [near], [USED]: [], 'GET ravo-options': lostConnection() },
  });
  await pass(10_000);
  // The answer must change before the press, since the retry asks for the locations again. Their
  // value is a JSON string within the option.
  answers['GET ravo-options'] = [{ name: 'location_settings', value: '{"lake":{"lat":24.8,"lng":121}}' }];
  await press('再試一次');
  expect(screen.getByRole('button', { name: '使用優惠券' })).toBeTruthy();
});

describe('at the counter', () => {
  // Each test spreads this into a new object, so answers it replaces do not leak into the next
  // test.
  const answers = { 'GET advertisements': [offer({ type: 'DISPOSABLE' })], [USED]: [] as unknown };

  test('a confirmed use stays one, though the records can no longer be read', async () => {
    const service = await openScreen(usePage, { answers: { ...answers } });
    // The connection goes only after the page has loaded: the first read found no use, and any
    // later read of the records fails.
    service.answers[USED] = lostConnection();
    await press('尚未使用');
    await pass(10_000);
    expect(screen.getByRole('button', { name: '已使用' })).toBeDisabled();
    // The second press meets a disabled button; the list of writes below must still hold a single
    // use.
    await press('已使用');
    expect(service.writes()).toEqual([USE]);
  });

  test('a refusal is told, and the records say why', async () => {
    const service = await openScreen(usePage, { answers: { ...answers, [USE]: { error: 'ALREADY_USED' } } });
    // The first read had to show no use, or the button could not have been pressed. Read anew
    // after the refusal, the records contain id 5 and the button turns to used.
    service.answers[USED] = [{ advertisementId: 5 }];
    await press('尚未使用');
    expect(screen.getByText('兌換失敗，此優惠券無法使用')).toBeTruthy();
    expect(screen.getByRole('button', { name: '已使用' })).toBeDisabled();
  });

  test('a use without an answer is looked up before the button is free', async () => {
    const service = await openScreen(usePage, { answers: { ...answers } });
    const use = () => {
      service.answers[USED] = [{ advertisementId: 5 }];
    };
    // The service records the use 3000 ms after the connection was lost, so a lookup made at once
    // would still find nothing. The wait of 5000 ms goes past that moment, and by then the page
    // must have found the record.
    service.answers[USE] = () => {
      setTimeout(use, 3000);
      return lostConnection();
    };
    await press('尚未使用');
    await pass(5000);
    expect(screen.getByRole('button', { name: '已使用' })).toBeDisabled();
  });
});
