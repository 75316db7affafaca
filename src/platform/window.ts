import { Platform, useWindowDimensions as useWholeWindow } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * The window as far as the app draws in it, for whatever goes by its height. Android counts the system's bars to the
 * window, but the app keeps clear of them.
 */
export function useWindowDimensions() {
  const window = useWholeWindow();
  const { top, bottom } = useSafeAreaInsets();
  return Platform.OS === 'android' ? { ...window, height: window.height - top - bottom } : window;
}
