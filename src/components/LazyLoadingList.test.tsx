/*
 * Tests the showing of a long list step by step, on two levels. The first tests run `grow` and
 * `isWhole` as plain functions; the later ones render the list and send it scrolls, presses and
 * measurements. The rendered tests share `onShowItemsChange`, whose record is cleared before each
 * test.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from '@/components/Text';
import { NavigationService } from '@/navigation/NavigationService';
import { pass } from '@/testing/time';
import { LazyLoadingList } from './LazyLoadingList';
import { type Growth, type GrowthRules, grow, isWhole } from './listGrowth';

jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));
jest.useFakeTimers();

/**
 * New content throws this one back to its first step: 20 shown become 10.
 */
const LAZY = { step: 10, startsAgain: true };
/**
 * Keeps its count under new content, and is whole only once the end was reached: 4 items under a
 * count of 10 are not whole at first.
 */
const HISTORY = { step: 10, isEndForRider: true };
const MINUTES = { step: 2 };

// A number among the events is a new total. `shown` opens with the count before any event, so it
// has one entry more than `events`. The count goes by steps and may pass the total: 30 for 25
// items.
test.each<[string, GrowthRules, first: number, events: ('end' | number)[], shown: number[], isWhole: boolean]>([
  ['25 items', LAZY, 25, ['end'], [10, 20], false],
  ['25 items to the end, and on', LAZY, 25, ['end', 'end', 'end'], [10, 20, 30, 30], true],
  ['exactly one step', LAZY, 10, [], [10], true],
  ['new content starts again', LAZY, 25, ['end', 25], [10, 20, 10], false],
  ['a short list whose end nobody has seen', HISTORY, 4, [], [10], false],
  ['a short list, scrolled', HISTORY, 4, ['end'], [10, 20], true],
  ['another filter keeps the count', HISTORY, 3, ['end', 25], [10, 20, 20], false],
  ['and goes on from there', HISTORY, 3, ['end', 25, 'end'], [10, 20, 20, 30], true],
  ['months under a longer filter', MINUTES, 3, ['end', 6], [2, 4, 4], false],
  ['two months', MINUTES, 2, ['end'], [2, 2], true],
])('growing: %s', (_, rules, first, events, shown, whole) => {
  let total = first;
  const steps: Growth[] = [{ count: rules.step, isEndSeen: false }];
  for (const event of events) {
    // Set before `grow` runs, so that it already sees the new total; later events keep it.
    if (event !== 'end') total = event;
    steps.push(grow(steps.at(-1) as Growth, event === 'end' ? 'end' : 'newContent', total, rules));
  }
  expect(steps.map(({ count }) => count)).toEqual(shown);
  expect(isWhole(steps.at(-1) as Growth, total, rules)).toBe(whole);
});

test('more that arrives after the end was seen can still be reached', () => {
  const atEnd = grow({ count: 10, isEndSeen: false }, 'end', 4, HISTORY);
  expect(isWhole(atEnd, 25, HISTORY)).toBe(false);
  expect(grow(atEnd, 'end', 25, HISTORY).count).toBe(30);
});

const items = (length: number, name = '工作') =>
  Array.from({ length }, (_, index) => ({ name: `${name}${index + 1}` }));
const onShowItemsChange = jest.fn();
const list = (data: { name: string }[]) => (
  <LazyLoadingList
    data={data}
    headerRenderer={<Text>標題</Text>}
    emptyRenderer={<Text>沒有</Text>}
    itemRenderer={({ name }) => <Text key={name}>{name}</Text>}
    onShowItemsChange={onShowItemsChange}
  />
);
const reported = () => onShowItemsChange.mock.calls.map(([shown]) => shown.length);
const view = () => screen.UNSAFE_getByProps({ scrollEventThrottle: 16 });
const scrollTo = (y: number) =>
  fireEvent.scroll(view(), {
    nativeEvent: { contentOffset: { y }, layoutMeasurement: { height: 500 }, contentSize: { height: 1000 } },
  });

beforeEach(() => {
  onShowItemsChange.mockClear();
  jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue('JOBS_SCREEN');
});

test('scrolling near the end, or a press on the foot, shows more and tells which', async () => {
  const { rerender } = render(list(items(25)));
  // 1000 - 500 - 480 leaves 20 below, which is not near enough; at 481 it is 19, and the list
  // grows.
  scrollTo(480);
  expect(screen.queryByText('工作11')).toBeNull();
  scrollTo(481);
  expect(screen.getByText('工作20')).toBeOnTheScreen();
  // Built anew, but the same: nothing starts again.
  rerender(list(items(25)));
  expect(screen.getByText('工作20')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: '滑動查看更多' }));
  expect(screen.getByText('工作25')).toBeOnTheScreen();
  expect(screen.getByText('到達最後一筆記錄')).toBeOnTheScreen();
  scrollTo(500);
  // These are lengths of what is shown, so the last is 25, not 30. Neither the equal data nor the
  // scroll after the end adds a report.
  expect(reported()).toEqual([10, 10, 20, 25]);

  rerender(list(items(25, '新工作')));
  expect(screen.queryByText('新工作11')).toBeNull();
  expect(onShowItemsChange).toHaveBeenLastCalledWith(items(10, '新工作'));
});

test('without data: the header and the empty text, and no foot', () => {
  render(list([]));
  expect(screen.getByText('標題')).toBeOnTheScreen();
  expect(screen.getByText('沒有')).toBeOnTheScreen();
  expect(screen.queryByText(/最後|更多/)).toBeNull();
});

// Each case gives the view's height, then two content heights in turn. 300 in 500 leaves room, so
// 10 items become 20, and the 400 after it adds none. A first 600 uses up the chance, so the later
// 400 changes nothing. Without a view height nothing is filled.
test.each([
  ['shorter than the view', 500, [300, 400], '工作20', '工作21'],
  ['taller than the view', 500, [600, 400], '工作10', '工作11'],
  ['measured before the view', null, [300, 400], '工作10', '工作11'],
])('a first step %s is filled up once at most', async (_, viewHeight, heights, last, next) => {
  render(list(items(50)));
  if (viewHeight) fireEvent(view(), 'layout', { nativeEvent: { layout: { height: viewHeight } } });
  for (const height of heights) {
    fireEvent(view(), 'contentSizeChange', 320, height);
    await pass(100);
  }
  expect(screen.getByText(last)).toBeOnTheScreen();
  expect(screen.queryByText(next)).toBeNull();
});
