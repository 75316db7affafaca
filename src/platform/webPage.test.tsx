/*
 * Renders the phone's page view and calls by hand the handlers that it passes to the library's web
 * view.
 */
import { act, render, screen } from '@testing-library/react-native';
import { WebView } from 'react-native-webview';
import { WebPage } from './webPage';

test('a load that Android reports as finished and then as failed has failed', () => {
  jest.useFakeTimers();
  const [onLoad, onError] = [jest.fn(), jest.fn()];
  render(<WebPage source={{ uri: 'https://desk.example' }} onLoad={onLoad} onError={onError} />);
  const view = screen.UNSAFE_getByType(WebView as never).props;
  view.onLoad();
  // The failure comes within the 100 ms for which a finished load is held back, so it clears that
  // timer, and running all timers finds no `onLoad` to call.
  view.onError({ preventDefault: () => {} });
  act(() => jest.runAllTimers());
  expect(onError).toHaveBeenCalledTimes(1);
  expect(onLoad).not.toHaveBeenCalled();

  // With no failure after it, the load is told once its timer has run.
  view.onLoad();
  act(() => jest.runAllTimers());
  expect(onLoad).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});

test('iOS gets a listener in any case: only then does it run the script that fits the page to the phone', () => {
  render(<WebPage source={{ uri: 'https://web.example/helpChat' }} injectedJavaScript="true" />);
  expect(screen.UNSAFE_getByType(WebView as never).props.onMessage).toBeInstanceOf(Function);
});
