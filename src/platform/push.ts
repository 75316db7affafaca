import {
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import { Platform } from 'react-native';
import type { PushMessage, PushModule } from './push.types';

const ASK_AGAIN_MS = 1000;
const ASKED_AT_MOST = 15;

/** On iOS the device registers with the system's own push service at each start. Before that is done there is no token. */
async function untilRegistered(messaging: ReturnType<typeof getMessaging>) {
  if (Platform.OS !== 'ios') return;
  for (let asked = 0; asked < ASKED_AT_MOST; asked++) {
    // It fails where the very first registration is still under way.
    if (await getAPNSToken(messaging).catch(() => null)) return;
    await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN_MS));
  }
}

export const getPushToken: PushModule['getPushToken'] = async () => {
  const messaging = getMessaging();
  await untilRegistered(messaging);
  return getToken(messaging);
};

export const onForegroundMessage: PushModule['onForegroundMessage'] = (listener) => {
  const messaging = getMessaging();
  onMessage(messaging, (message) => listener(message as PushMessage));
  // The system has shown it already; without a handler the library complains.
  setBackgroundMessageHandler(messaging, async () => {});
};

export const getOpeningMessage: PushModule['getOpeningMessage'] = async () =>
  (await getInitialNotification(getMessaging())) as PushMessage | null;

export const onMessageOpened: PushModule['onMessageOpened'] = (listener) =>
  onNotificationOpenedApp(getMessaging(), (message) => listener(message as PushMessage));
