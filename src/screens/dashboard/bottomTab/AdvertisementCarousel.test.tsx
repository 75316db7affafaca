/*
 * Renders the carousel with prepared options and checks two things: which advertisements appear
 * before and after the position is known, and what a press on them leads to.
 */
import { screen } from '@testing-library/react-native';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { openAddress } from '@/platform/links';
import { takePosition } from '@/platform/position';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { AdvertisementCarousel } from './AdvertisementCarousel';

jest.mock('@/platform/position');
jest.mock('@/platform/links');

/**
 * The rider is put at 25 / 121.3 below: roughly 15 km from LAKE and 37 km from HOME. Only the
 * lake's advertisement is expected.
 */
const HOME = { lat: 24.8, lng: 121 };
const LAKE = { lat: 25.1, lng: 121.4 };

const advertisements = [
  { name: '網頁', target: { type: 'link', url: 'https://example.com' } },
  { name: '方案', target: { type: 'screen', screen: 'PLAN_LIST_SCREEN', params: { a: 1 } } },
  { name: '未來', target: { type: 'screen', screen: 'NOT_BUILT_YET' } },
  { name: '湖邊', audiences: [[{ location: 'lake' }]] },
  { name: '家裡', audiences: [[{ location: 'home' }]] },
];
/**
 * Each `value` is itself a JSON string, hence the `stringify` inside the answer.
 */
const answers = {
  'GET ravo-options': [
    { name: 'advertisements', value: JSON.stringify(advertisements) },
    { name: 'location_settings', value: JSON.stringify({ home: HOME, lake: LAKE }) },
  ],
};

beforeEach(() => {
  // Opening always fails here, so the press on the link also covers the rejected promise.
  jest.mocked(openAddress).mockRejectedValue(new Error('No app opens this.'));
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

test('shows what is meant for here, once it is known where that is, and leads on', async () => {
  jest.mocked(takePosition).mockResolvedValue({ coords: { latitude: 25, longitude: 121.3 }, timestamp: 1 });
  const { moves } = await openScreen(<AdvertisementCarousel />, { answers });
  expect(screen.queryAllByRole('button')).toHaveLength(0);

  // Nothing is shown before this, not even what has no audience. The fetch is started by hand, as
  // only the carousel is rendered.
  void useGeoLocation.fetch();
  await pass();
  expect(screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)).toEqual([
    '網頁',
    '方案',
    '未來',
    '湖邊',
  ]);
  // An address that nothing opens, and a screen that this app doesn't have: nothing happens.
  for (const name of ['網頁', '未來', '方案']) await press(name);
  expect(openAddress).toHaveBeenCalledWith('https://example.com');
  // 方案 is pressed last, so its single move also shows that the two presses before it left none.
  expect(moves).toEqual([['PLAN_LIST_SCREEN', { a: 1 }]]);
});
