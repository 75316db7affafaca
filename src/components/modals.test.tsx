/*
 * Checks when dialogs show, hide and answer presses, with the portal provider around each and a
 * fake clock. Some dialogs are hidden from outside, by a system alert or by a screen that lost its
 * focus, while their `visible` stays true. The last test adds a button whose rest must outlast the
 * hiding of its dialog.
 */
import { PortalProvider } from '@gorhom/portal';
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useEffect } from 'react';
import { Alert, Text } from 'react-native';
import { showAlert } from '@/platform/alert';
import { Modal } from './Modal';
import { TwoOptionsModal } from './TwoOptionsModal';

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

const wrapper = PortalProvider;

// `visible` stays true after the first tap, so the second one reaches a dialog that is still
// there. The expected `[[]]` means one call without arguments: the press event isn't handed on to
// `onClose`.
test('a tap beside the content closes a closable dialog, once; one on the content does not', () => {
  const onClose = jest.fn();
  render(
    <Modal type="MENU" visible maskClosable onClose={onClose}>
      <Text>內容</Text>
    </Modal>,
    { wrapper },
  );
  fireEvent.press(screen.getByText('內容'));
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.press(screen.getByLabelText('關閉'));
  fireEvent.press(screen.getByLabelText('關閉'));
  expect(onClose.mock.calls).toEqual([[]]);
});

/**
 * Reports its mount through an effect. `onBuild` is the same mock in each render, so a second call
 * would mean that the content was mounted anew.
 */
function Content({ onBuild }: { onBuild: () => void }) {
  useEffect(onBuild, [onBuild]);
  return <Text>內容</Text>;
}

// Hiding the earlier dialog changes what stands before the second one. If that shifted the
// second's place in the tree, React would mount its content again and lose its state.
test('a dialog is built once, whatever happens to an earlier one', () => {
  const build = jest.fn();
  const dialogs = (isEarlierShown: boolean) => (
    <>
      <Modal type="EARLIER" visible={isEarlierShown}>
        <Text>先前</Text>
      </Modal>
      <Modal type="HINT" visible>
        <Content onBuild={build} />
      </Modal>
    </>
  );
  const { rerender } = render(dialogs(true), { wrapper });
  rerender(dialogs(false));
  expect(screen.queryByText('先前')).toBeNull();
  expect(build).toHaveBeenCalledTimes(1);
});

test('what can wait hides until the system’s alert has been answered', () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const news = (
    <Modal type="NEWS" visible isBelowOthers>
      <Text>內容</Text>
    </Modal>
  );
  render(news, { wrapper });
  act(() => showAlert({ title: '定位權限' }));
  expect(screen.queryByText('內容')).toBeNull();
  // The third argument of `Alert.alert` is its list of buttons. The mock draws none, so the test
  // calls the first one's handler itself, then lets the timers run out before it looks for the
  // dialog.
  act(() => {
    alert.mock.lastCall?.[2]?.[0]?.onPress?.();
    jest.runAllTimers();
  });
  expect(screen.getByText('內容')).toBeOnTheScreen();
});

test('the dialog of a screen waits while another screen lies over it', () => {
  // A bare navigation object: it ignores the event's name, so focus and blur listeners share one
  // set and all hear each change.
  const listeners = new Set<() => void>();
  let isFocused = true;
  const navigation = {
    isFocused: () => isFocused,
    addListener: (_event: string, listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  } as unknown as ComponentProps<typeof NavigationContext.Provider>['value'];
  const show = (next: boolean) =>
    act(() => {
      // The flag changes before the listeners run, since they may ask `isFocused()` and must get
      // the new answer.
      isFocused = next;
      for (const listener of listeners) listener();
    });

  render(
    <NavigationContext.Provider value={navigation}>
      <Modal type="HINT" visible>
        <Text>內容</Text>
      </Modal>
    </NavigationContext.Provider>,
    { wrapper },
  );
  expect(screen.getByText('內容')).toBeOnTheScreen();
  show(false);
  expect(screen.queryByText('內容')).toBeNull();
  show(true);
  expect(screen.getByText('內容')).toBeOnTheScreen();
});

// The rest lasts 3000 ms from the first press. The press at 1000 ms is ignored although the dialog
// has been closed and reopened; 2000 ms later the time is up and the button works again.
test('a primary button that cools down rests for that time, also while the dialog is hidden', () => {
  const onPrimaryButtonPress = jest.fn();
  const dialog = (visible: boolean) => (
    <TwoOptionsModal
      type="RETURN"
      visible={visible}
      primaryButtonContent="再試一次"
      confirmButtonCoolDownTime={3000}
      onPrimaryButtonPress={onPrimaryButtonPress}
      onSecondButtonPress={() => {}}
    />
  );
  const press = () => fireEvent.press(screen.getByText('再試一次'));
  const { rerender } = render(dialog(true), { wrapper });
  press();
  rerender(dialog(false));
  act(() => jest.advanceTimersByTime(1000));
  rerender(dialog(true));
  press();
  expect(onPrimaryButtonPress).toHaveBeenCalledTimes(1);
  act(() => jest.advanceTimersByTime(2000));
  press();
  expect(onPrimaryButtonPress).toHaveBeenCalledTimes(2);
});
