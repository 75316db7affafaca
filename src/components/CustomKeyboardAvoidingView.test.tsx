/*
 * Checks the height left for a page when the Android keyboard opens, with a status bar and a
 * header above it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, Platform, StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { CustomKeyboardAvoidingView } from './CustomKeyboardAvoidingView';

test('on Android a page below a header ends where the keyboard begins', async () => {
  // Set before the render, as React Native's view chooses its keyboard events by platform when it
  // mounts.
  jest.replaceProperty(Platform, 'OS', 'android');
  const [statusBar, header, keyboardTop] = [30, 60, 500];
  const insets = { top: statusBar, bottom: 48, left: 0, right: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ frame: { x: 0, y: 0, width: 360, height: 800 }, insets }}>
      <CustomKeyboardAvoidingView testID="page" keyboardVerticalOffset={header} />
    </SafeAreaProvider>,
  );
  // 800 - 30 - 60 - 48 = 662. The layout must come before the keyboard, since the overlap is
  // reckoned from it: 662 - (500 - 90) = 252, which leaves 410.
  const layout = { x: 0, y: 0, width: 360, height: 800 - statusBar - header - insets.bottom };
  await act(async () => fireEvent(screen.getByTestId('page'), 'layout', { nativeEvent: { layout }, persist() {} }));
  const endCoordinates = { screenX: 0, screenY: keyboardTop, width: 360, height: 252 };
  await act(async () => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  expect(StyleSheet.flatten(screen.getByTestId('page').props.style)).toMatchObject({
    height: keyboardTop - statusBar - header,
  });
});
