import { AppState } from 'react-native';

/**
 * Calls back each time the rider is back in the app. `wasAway` tells whether he had left it: on iOS a call or the
 * control centre only covers it for a moment. Returns the end of the subscription.
 */
export function onAppActive(listener: (wasAway: boolean) => void): () => void {
  const awayWas = (state: string) => state === 'background';
  let isCovered = /inactive|background/.test(AppState.currentState);
  let wasAway = awayWas(AppState.currentState);
  const subscription = AppState.addEventListener('change', (state) => {
    if (state !== 'active') {
      isCovered = true;
      wasAway ||= awayWas(state);
      return;
    }
    const isBack = isCovered;
    const fromAfar = wasAway;
    isCovered = false;
    wasAway = false;
    if (isBack) listener(fromAfar);
  });
  return () => subscription.remove();
}
