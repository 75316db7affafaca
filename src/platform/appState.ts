import { AppState } from 'react-native';

export const currentAppState = (): string => AppState.currentState;

/** "active", "inactive" (iOS only) and "background". Returns the end of the subscription. */
export function onAppStateChange(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}
