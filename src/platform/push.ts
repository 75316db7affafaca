import {
  deleteToken,
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import { Platform } from 'react-native';
import { wait } from '@/utils/wait';
import type { PushMessage, PushModule } from './push.types';
import { storage } from './storage';

const ASK_AGAIN_MS = 1000;
const ASKED_AT_MOST = 15;

/** On iOS the device registers with the system's own push service at each start. Before that is done there is no token. */
async function untilRegistered(messaging: ReturnType<typeof getMessaging>) {
  if (Platform.OS !== 'ios') return;
  for (let asked = 0; asked < ASKED_AT_MOST; asked++) {
    // It fails where the very first registration is still under way.
    if (await getAPNSToken(messaging).catch(() => null)) return;
    await wait(ASK_AGAIN_MS);
  }
}

let deletion = Promise.resolve();

export const deletePushToken: PushModule['deletePushToken'] = async () => {
  deletion = deleteToken(getMessaging());
  await deletion;
};

export const getPushToken: PushModule['getPushToken'] = async () => {
  const messaging = getMessaging();
  await untilRegistered(messaging);
  // Else the next rider would get the very token that is being deleted. Whoever deletes it hears of a failure.
  await deletion.catch(() => {});
  return getToken(messaging);
};

export const onForegroundMessage: PushModule['onForegroundMessage'] = (listener) => {
  const messaging = getMessaging();
  onMessage(messaging, (message) => listener(message as PushMessage));
  // The system has shown it already; without a handler the library complains.
  setBackgroundMessageHandler(messaging, async () => {});
};

const LAST_OPENED = 'LAST_OPENED_MESSAGE';
let lastOpened: string | undefined;

/**
 * A notice goes with its first tap. The systems name the last one again each time the scripts start, and iPhones tell both
 * here and there of the tap that starts the app.
 */
async function isNewTap({ messageId }: PushMessage) {
  if (!messageId) return true;
  if (messageId === lastOpened) return false;
  lastOpened = messageId;
  const last = await storage.getItem(LAST_OPENED).catch(console.warn);
  if (last !== messageId) await storage.setItem(LAST_OPENED, messageId).catch(console.warn);
  return last !== messageId;
}

export const getOpeningMessage: PushModule['getOpeningMessage'] = async () => {
  const message = (await getInitialNotification(getMessaging())) as PushMessage | null;
  return message && (await isNewTap(message)) ? message : null;
};

export const onMessageOpened: PushModule['onMessageOpened'] = (listener) =>
  onNotificationOpenedApp(getMessaging(), async (opened) => {
    const message = opened as PushMessage;
    if (await isNewTap(message)) listener(message);
  });
