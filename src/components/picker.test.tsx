/*
 * Checks the wheel, the list of rows and the button that opens a picker. The wheel and the list
 * take the same props and share a contract: a confirmed value is reported first, then the close.
 * The tests record both calls in one array, so their order is checked too.
 */
import { PortalProvider } from '@gorhom/portal';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { AndroidPicker } from './AndroidPicker';
import { IosPicker } from './IosPicker';
import { Picker } from './Picker';

// The native wheel is replaced by a plain view that shows the selected value as its accessibility
// value and takes `valueChange` events. The factory loads React Native itself, because Jest hoists
// it above the imports.
jest.mock('@react-native-picker/picker', () => {
  const { View } = jest.requireActual('react-native');
  const Wheel = ({ selectedValue, onValueChange }: { selectedValue: string; onValueChange: () => void }) => (
    <View testID="wheel" accessibilityValue={{ text: selectedValue }} onValueChange={onValueChange} />
  );
  return { Picker: Object.assign(Wheel, { Item: () => null }) };
});

const wrapper = PortalProvider;
/**
 * JavaScript puts integer-like keys first, in rising order, so the rows come out as 1, 2, b, a,
 * however they are written here.
 */
const ITEMS = { b: '乙', 2: '二', a: '甲', 1: '一' };

test('the wheel keeps its place while hidden, whatever the value becomes, and confirms it', () => {
  const calls: unknown[] = [];
  const list = {
    itemsNameMap: ITEMS,
    onConfirm: (value: unknown) => calls.push(value),
    onClose: () => calls.push('close'),
  };
  const { rerender } = render(<IosPicker {...list} visible value="a" />, { wrapper });
  fireEvent(screen.getByTestId('wheel'), 'valueChange', 'b');
  fireEvent.press(screen.getByLabelText('關閉'));
  // The value changes to `1` while the wheel is hidden, yet on reopening it still stands on `b`,
  // the row it was turned to.
  rerender(<IosPicker {...list} value="1" />);
  rerender(<IosPicker {...list} visible value="1" />);
  expect(screen.getByTestId('wheel')).toHaveAccessibilityValue({ text: 'b' });
  fireEvent.press(screen.getByText('確認'));
  expect(calls).toEqual(['close', 'b', 'close']);
});

// The first row is `1`, though `b` is written first; an empty list has no row and confirms `null`.
test.each([
  [ITEMS, '1'],
  [{}, null],
])('an untouched wheel without a value confirms the first row of %p', (itemsNameMap, value) => {
  const onConfirm = jest.fn();
  render(<IosPicker visible value="" itemsNameMap={itemsNameMap} onConfirm={onConfirm} onClose={() => {}} />, {
    wrapper,
  });
  fireEvent.press(screen.getByText('確認'));
  expect(onConfirm).toHaveBeenCalledWith(value);
});

test('a row confirms at once; with a footer it is only marked', () => {
  const calls: unknown[] = [];
  const list = {
    value: 'a',
    itemsNameMap: ITEMS,
    onConfirm: (value: unknown) => calls.push(value),
    onClose: () => calls.push('close'),
  };
  const { rerender } = render(<AndroidPicker {...list} visible />, { wrapper });
  // `a` is the last of the four rows in key order, so the last one is checked.
  expect(screen.getAllByRole('radio').map((row) => row.props.accessibilityState?.checked)).toEqual([
    false,
    false,
    false,
    true,
  ]);
  expect(screen.queryByText('取消')).toBeNull();
  fireEvent.press(screen.getByText('二'));
  // `splice(0)` returns the calls and empties the array, so the part with the footer starts from
  // none.
  expect(calls.splice(0)).toEqual(['2', 'close']);

  rerender(<AndroidPicker {...list} visible displayFooter />);
  fireEvent.press(screen.getByText('二'));
  expect(calls).toEqual([]);
  fireEvent.press(screen.getByText('確定'));
  expect(calls).toEqual(['2', 'close']);
});

// With no rows to press, the cancel button appears even without a footer, whereas the filled list
// above has none.
test('an empty list has a way out', () => {
  const onClose = jest.fn();
  render(<AndroidPicker visible value="" onConfirm={() => {}} onClose={onClose} />, { wrapper });
  fireEvent.press(screen.getByText('取消'));
  expect(onClose).toHaveBeenCalled();
});

test('the button shows the label or what to do, and tells of each opening', () => {
  const onOpenPicker = jest.fn();
  const { rerender } = render(<Picker value="a" title="紀錄" itemsNameMap={ITEMS} onOpenPicker={onOpenPicker} />, {
    wrapper,
  });
  fireEvent.press(screen.getByRole('button', { name: '紀錄 甲' }));
  fireEvent.press(screen.getByLabelText('關閉'));
  fireEvent.press(screen.getByText('甲'));
  expect(onOpenPicker).toHaveBeenCalledTimes(2);
  // `x` has no label in the map, so the prompt to choose stands in.
  rerender(<Picker value="x" itemsNameMap={ITEMS} />);
  expect(screen.getByText('請選擇')).toBeOnTheScreen();
});
