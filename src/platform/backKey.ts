/*
 * Holds Android's back key until the returned function is called; elsewhere there is nothing to
 * release.
 */
import { BackHandler, Platform } from 'react-native';
import type { BackKeyModule } from './backKey.types';

export const holdBackKey: BackKeyModule['holdBackKey'] = () => {
  if (Platform.OS !== 'android') return;
  // Answering true ends the handling: older listeners and the default exit are not reached.
  const listener = BackHandler.addEventListener('hardwareBackPress', () => true);
  return () => listener.remove();
};
