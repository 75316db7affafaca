/*
 * Checks that a scroll view reports its end once per scroll, by the one event that counts on each
 * phone system, and only at the foot of the content.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Platform, Text } from 'react-native';
import { ScrollEndView } from './ScrollEndView';

/**
 * A window of 600 on content of 1000: the foot is reached at 400, while 300 is still 100 short.
 */
const at = (y: number) => ({
  nativeEvent: { contentOffset: { y }, layoutMeasurement: { height: 600 }, contentSize: { height: 1000 } },
});

test.each([
  ['android', 'momentumScrollEnd', 'scrollEndDrag'],
  ['ios', 'scrollEndDrag', 'momentumScrollEnd'],
] as const)('on %s a scroll has ended with its %s alone', (system, end, other) => {
  // Before rendering, as the view picks its handler while it renders.
  jest.replaceProperty(Platform, 'OS', system);
  const onScrollEnd = jest.fn();
  render(
    <ScrollEndView onScrollEnd={onScrollEnd}>
      <Text>list</Text>
    </ScrollEndView>,
  );
  // Each of these two misses one condition: the right event too high up, then the wrong event at
  // the foot.
  fireEvent(screen.getByText('list'), end, at(300));
  fireEvent(screen.getByText('list'), other, at(400));
  expect(onScrollEnd).not.toHaveBeenCalled();
  fireEvent(screen.getByText('list'), end, at(400));
  expect(onScrollEnd).toHaveBeenCalledTimes(1);
});
