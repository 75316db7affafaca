/*
 * Checks when a header offers a way back and what a press on it does. Each case fills the route
 * store first, then renders a header through getScreenHeader and looks for the button by its test
 * id.
 */
import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ScreenHeaderOptions } from '@/navigation/headerOptions';
import { routeStore } from '@/stores/routeStore';
import { BUTTON_ID } from './buttonId';
import { getScreenHeader } from './ScreenHeader';

const own = jest.fn();
/**
 * Answers null where there is no button, since a query doesn't throw as a get would; the table
 * relies on that for its false cases.
 */
const show = (options: ScreenHeaderOptions) => {
  const Header = getScreenHeader(options);
  render(
    <NavigationContainer>
      <Header />
    </NavigationContainer>,
  );
  return screen.queryByTestId(BUTTON_ID.HEADER.GO_BACK);
};

// Options, whether there is a history, whether the button shows. The last row proves that an own
// way back outweighs both a hidden icon and an empty history.
test.each<[ScreenHeaderOptions, boolean, boolean]>([
  [{}, true, true],
  [{}, false, false],
  [{ goBackIconShown: false }, true, false],
  [{ goBackIconShown: false, goBack: own }, false, true],
])('a header with %j shows a way back, with a history %s: %s', (options, hasHistory, isShown) => {
  routeStore.previousRoutes = hasHistory ? [{ name: 'ABOUT_SCREEN' }] : [];
  expect(Boolean(show(options))).toBe(isShown);
});

test("a screen's own way back leaves the history alone", () => {
  routeStore.previousRoutes = [{ name: 'ABOUT_SCREEN' }];
  fireEvent.press(show({ goBack: own }) as never);
  // The table passes this mock too but never presses it, so the one call comes from here.
  expect(own).toHaveBeenCalledTimes(1);
  expect(routeStore.previousRoutes).toHaveLength(1);
});
