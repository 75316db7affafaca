import {
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import type { PushMessage, PushModule } from './push.types';

export const getPushToken: PushModule['getPushToken'] = async () => {
  const messaging = getMessaging();
  // On iOS the device registers with the system's own push service first; without that there is no token.
  await getAPNSToken(messaging);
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
