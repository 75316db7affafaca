/*
 * Checks three small parts of the interface by their results: the scaled size of a picture, the
 * state of a checkbox, and the life of a notice that is shown through the toast store.
 */
import { PortalProvider } from '@gorhom/portal';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/stores/toastStore';
import { ColoredCheckbox } from './ColoredCheckbox';
import { computeImageScaleHeight } from './imageSize';
import { ToastProvider } from './toast/ToastProvider';

// The width is cut to a whole number before the height is derived: 400 × 337 / 750 = 179.7 gives
// 179, where 337.5 would have given 180. A picture without a size gets height 0, not NaN.
test.each([
  [{ width: 750, height: 400 }, 337.5, { width: 337, height: 179 }],
  [{ width: 10, height: 10 }, 375.9, { width: 375, height: 375 }],
  [{ width: 0, height: 0 }, 100, { width: 100, height: 0 }],
])('a picture of %p at width %p', (size, width, expected) =>
  expect(computeImageScaleHeight(size, width)).toEqual(expected),
);

test('a checkbox flips at each tap, and follows its caller without telling', () => {
  const onPress = jest.fn();
  const { rerender } = render(<ColoredCheckbox question="同意" onPress={onPress} />);
  const box = () => screen.getByRole('checkbox', { name: '同意' });
  fireEvent.press(box());
  expect(box()).toBeChecked();
  fireEvent.press(box());
  expect(box()).not.toBeChecked();
  expect(onPress.mock.calls).toEqual([[true], [false]]);
  // A change of `checked` from outside moves the box but must not call `onPress`, so the count
  // stays at two.
  rerender(<ColoredCheckbox question="同意" onPress={onPress} checked />);
  expect(box()).toBeChecked();
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('a notice goes away by itself, and a new one takes its place', () => {
  jest.useFakeTimers();
  render(<ToastProvider>{null}</ToastProvider>, { wrapper: PortalProvider });
  const show = (text: string) => act(() => useToastStore.getState().toastInstance?.current?.show(text, 2000));
  show('第一');
  act(() => jest.advanceTimersByTime(1500));
  // This comes while the first notice still has time left. The second must then stand for its own
  // 2000 ms, whatever was left of the first.
  show('第二');
  expect(screen.queryByText('第一')).toBeNull();
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.getByText('第二')).toBeOnTheScreen();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByText('第二')).toBeNull();
});
