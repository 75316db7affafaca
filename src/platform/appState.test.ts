/*
 * Feeds a made-up series of app states to the listener and checks which of them count as a return.
 */
import { AppState, type AppStateStatus } from 'react-native';
import { onAppActive } from './appState';

test('the rider is back after having left the app, or after something covered it, and not otherwise', () => {
  let change = (_: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    change = listener;
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const returns: boolean[] = [];
  onAppActive((wasAway) => returns.push(wasAway));

  // The first 'active' and the repeated one follow no cover and report nothing. The first
  // 'inactive' gives false; the last return gives true, since the 'inactive' after 'background'
  // does not undo the absence.
  for (const state of ['active', 'inactive', 'active', 'active', 'inactive', 'background', 'inactive', 'active']) {
    change(state as AppStateStatus);
  }
  expect(returns).toEqual([false, true]);
});
