/*
 * Checks the spelling of button ids and what the buttons do when pressed. The store's recorder is
 * replaced by one that fills `recorded`, and the route name is fixed, so whole records can be
 * compared. Time is faked, which lets a test step through the 800 ms in which a tracked button
 * takes a single press. The plain primary button is also tried without tracking.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { NavigationService } from '@/navigation/NavigationService';
import { type UserAction, useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { Colors } from '@/styles/colors';
import { BUTTON_ID } from './buttonId';
import { PrimaryButton } from './PrimaryButton';
import { SecondButton } from './SecondButton';
import { TrackedButton } from './TrackedButton';

/**
 * Emptied before each test by setting its length, since a constant can't be given a new array.
 */
const recorded: UserAction[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  recorded.length = 0;
  useUserActionRecorderStore.getState().setRecord((action) => recorded.push(action));
  jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue('DASHBOARD_SCREEN');
});

test.each([
  [BUTTON_ID.HEADER.GO_BACK, 'header_goBack'],
  [BUTTON_ID.MAIN.GO_TO('PAY_SETTING_SCREEN'), 'main_goToPAY_SETTING_SCREEN'],
  [BUTTON_ID.MAIN.SELECT('rate_4'), 'main_selectRate_4'],
  [BUTTON_ID.MAIN.DISPLAY(true), 'main_displayTrue'],
  [BUTTON_ID.MAIN.TYPE('rate'), 'main_rate'],
  [BUTTON_ID.MODAL('NETWORK_TIMEOUT').CONFIRM, 'modal_NETWORK_TIMEOUT_confirm'],
  [BUTTON_ID.MODAL().CLOSE, 'modal_close'],
])('the id %s', (id, expected) => expect(id).toBe(expected));

/**
 * `reported` holds the arguments that the marker passes to `onPress`, so a test can imitate a
 * press event as well as a result.
 */
type MarkerProps = { reported: unknown[]; onPress?: (...args: unknown[]) => void };

/** Map markers ignore `disabled`, so a second report comes through. */
const Marker = ({ reported, onPress }: MarkerProps) => (
  <View
    testID="marker"
    onTouchEnd={() => {
      // Both calls fall within one touch with no time between them, which is the shortest gap the
      // 800 ms have to cover.
      onPress?.(...reported);
      onPress?.(...reported);
    }}
  />
);

describe('a tracked button', () => {
  const press = (name: string) => fireEvent.press(screen.getByText(name));

  test('takes one press in 800 ms, whatever other buttons take', () => {
    const [first, second] = [jest.fn(), jest.fn()];
    render(
      <View>
        <TrackedButton render={PrimaryButton} id="main_confirm" title="一" onPress={first} />
        <TrackedButton render={PrimaryButton} id="main_cancel" title="二" onPress={second} payload={{}} />
      </View>,
    );
    press('一');
    press('二');
    // This press comes 300 ms after the first and is ignored. It doesn't start the period anew:
    // 500 ms later, at 800 ms from the first press, the button works again.
    act(() => jest.advanceTimersByTime(300));
    press('一');
    // One call for each button, with an empty argument list: the press event is not handed on.
    expect([first, second].map(({ mock }) => mock.calls)).toEqual([[[]], [[]]]);
    // The ignored press leaves no record either. The route name comes before the id, and an empty
    // payload is recorded as it is.
    expect(recorded).toEqual([
      { type: 'Press', event: { buttonId: 'DASHBOARD_SCREEN_main_confirm' } },
      { type: 'Press', event: { buttonId: 'DASHBOARD_SCREEN_main_cancel' }, payload: {} },
    ]);
    act(() => jest.advanceTimersByTime(500));
    press('一');
    expect(first).toHaveBeenCalledTimes(2);
  });

  // Only a lone argument with `nativeEvent` is dropped. The same object followed by 1 arrives
  // whole, as does a result without `nativeEvent`.
  test.each([
    ['a press event', [{ nativeEvent: {} }], []],
    ['a sign-in result', [{ idToken: 'x' }], [{ idToken: 'x' }]],
    ['an event with more', [{ nativeEvent: {} }, 1], [{ nativeEvent: {} }, 1]],
  ])('%s: what the action gets', (_name, reported, received) => {
    const onPress = jest.fn();
    render(<TrackedButton render={Marker} reported={reported} onPress={onPress} />);
    fireEvent(screen.getByTestId('marker'), 'touchEnd');
    // A list of exactly one call also shows that the marker's second report was dropped.
    expect(onPress.mock.calls).toEqual([received]);
  });
});

test('buttons have the names that riders read, and their ids for tests', () => {
  render(
    <View>
      <TrackedButton render={PrimaryButton} id="main_confirm" title="下一步" isPlayLoadingAnimation />
      <TrackedButton render={SecondButton} id="main_cancel" title="稍後再試" disabled />
    </View>,
  );
  // The `testID` is the id without the route name, unlike the `buttonId` in the records.
  expect(screen.getByRole('button', { name: '下一步', busy: true })).toHaveProp('testID', 'main_confirm');
  expect(screen.getByRole('button', { name: '稍後再試', disabled: true })).toHaveProp('testID', 'main_cancel');
});

test('a disabled primary button is light and takes no presses; one with rings still does', () => {
  const onPress = jest.fn();
  const { rerender } = render(<PrimaryButton title="下一步" disabled onPress={onPress} />);
  expect(screen.getByRole('button')).toHaveStyle({ backgroundColor: Colors.LIGHT_GREEN_5 });
  fireEvent.press(screen.getByRole('button'));
  expect(onPress).not.toHaveBeenCalled();
  // This render leaves out `disabled`, so only the loading animation is left to affect the press.
  rerender(<PrimaryButton title="下一步" isPlayLoadingAnimation onPress={onPress} />);
  // The rings take the place of the title, so from here on the button can be found by its role but
  // not by its text.
  expect(screen.queryByText('下一步')).toBeNull();
  fireEvent.press(screen.getByRole('button'));
  expect(onPress).toHaveBeenCalledTimes(1);
});
