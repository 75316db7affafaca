/*
 * Tests the hook against a mock sheet that never moves: it only logs the orders it gets and keeps
 * its latest props. The tests play the library's part by calling `onChange`, `onAnimate` and
 * `onClose` from those props, and move fake time on to let the hook repeat its orders. Log, props
 * and `onAfterClose` are shared by the tests, so the setup resets the log and the mock and renders
 * anew.
 */
import type { BottomSheetProps } from '@gorhom/bottom-sheet';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, type Ref, useImperativeHandle } from 'react';
import { Text, View } from 'react-native';
import { useBottomSheet } from './useBottomSheet';

const asked: string[] = [];
/**
 * Replaced at each render, and the handlers in it belong to that render: read it at the moment of
 * the call, don't keep a copy.
 */
let sheet: BottomSheetProps;

function MockSheet({ ref, ...props }: BottomSheetProps & { ref?: Ref<object> }) {
  sheet = props;
  useImperativeHandle(ref, () => ({
    snapToIndex: (index: number) => asked.push(`open at ${index}`),
    close: () => asked.push('close'),
  }));
  return (
    <View>
      {props.backdropComponent && <View testID="backdrop" />}
      {props.children as ReactNode}
    </View>
  );
}

// Jest lifts this call above the imports. The factory can still use `MockSheet` because function
// declarations are hoisted, and because Jest lets it refer to outer names that begin with "mock",
// in any case.
jest.mock('@gorhom/bottom-sheet', () => ({
  __esModule: true,
  default: MockSheet,
  BottomSheetView: ({ children }: { children: ReactNode }) => children,
}));

const onAfterClose = jest.fn();
const Content = ({ onClose }: { onClose: () => void }) => <Text onPress={onClose}>完成</Text>;

function Screen() {
  const { BottomSheet, handleOpen } = useBottomSheet({
    render: Content,
    bottomSheetProps: { snapPoints: [200, 400], enablePanDownToClose: false },
    onAfterClose,
  });
  return (
    <View>
      <Text onPress={handleOpen}>打開</Text>
      {BottomSheet}
    </View>
  );
}

const report = (index: number) => act(() => sheet.onChange?.(index, 0, 0));
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const open = () => fireEvent.press(screen.getByText('打開'));

beforeEach(() => {
  jest.useFakeTimers();
  asked.length = 0;
  onAfterClose.mockClear();
  render(<Screen />);
});

// One order at once and one at 500 and 1000 ms make three. The early -1 is ignored, since the
// sheet has neither stood nor set out.
test('asks again until the sheet has obeyed, also when its first layout reports it closed', () => {
  open();
  report(-1);
  wait(1000);
  expect(asked).toEqual(['open at 0', 'open at 0', 'open at 0']);
  expect(onAfterClose).not.toHaveBeenCalled();
  report(0);
  wait(2000);
  expect(asked).toHaveLength(3);

  // At another height the rider may leave it; a new order brings it back.
  report(1);
  wait(2000);
  expect(asked).toHaveLength(3);
  open();
  expect(asked).toHaveLength(4);
});

// Setting out for 0 already ends the repeats, though the sheet never reports that it stands there.
// The filter drops the order to close that follows when the hook takes over the closed state.
test('stays away when it is pushed away before it stands', () => {
  open();
  act(() => sheet.onAnimate?.(-1, 0, 0, 0));
  wait(1000);
  expect(asked).toEqual(['open at 0']);
  act(() => sheet.onClose?.());
  wait(1000);
  expect(asked.filter((order) => order !== 'close')).toEqual(['open at 0']);
  expect(screen.queryByTestId('backdrop')).toBeNull();
  expect(onAfterClose).toHaveBeenCalledTimes(1);
});

// `enablePanDownToClose` stays false because the caller's props are spread after the hook's own.
test('closes from its content, tells so once it has closed, and takes its backdrop along', () => {
  open();
  report(0);
  expect(screen.getByTestId('backdrop')).toBeOnTheScreen();
  fireEvent.press(screen.getByText('完成'));
  expect(asked.at(-1)).toBe('close');
  expect(onAfterClose).not.toHaveBeenCalled();
  report(-1);
  expect(onAfterClose).toHaveBeenCalledTimes(1);
  expect(screen.queryByTestId('backdrop')).toBeNull();
  expect(sheet).toMatchObject({ index: -1, enablePanDownToClose: false });
});

// Only the style of a sheet that is away has `visibility`. While it slides down it must stay
// visible, so the style returns with the report of -1, not with the press.
test('is out of sight as long as it is closed, wherever the library has left it', () => {
  const isInSight = () => !('visibility' in (sheet.containerStyle as object));
  expect(isInSight()).toBe(false);
  open();
  expect(isInSight()).toBe(true);
  report(0);
  fireEvent.press(screen.getByText('完成'));
  expect(isInSight()).toBe(true);
  report(-1);
  expect(isInSight()).toBe(false);
});

// The press during the opening is only remembered; the report of 0 turns it into the order to
// close.
test('closed on its way up, it arrives first: it would stop anywhere, and tell nobody', () => {
  open();
  fireEvent.press(screen.getByText('完成'));
  expect(asked).toEqual(['open at 0']);
  report(0);
  expect(asked.at(-1)).toBe('close');
  report(-1);
  expect(onAfterClose).toHaveBeenCalledTimes(1);
});
