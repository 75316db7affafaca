import { onForegroundMessage } from '@/platform/push';
import type { PushMessage } from '@/platform/push.types';
import { showReminder } from '@/platform/reminders';

/** All share it: a new notice takes the place of the last one. */
const ID = 'OTHER';

async function onMessageReceived({ notification }: PushMessage) {
  if (!notification) return;
  try {
    await showReminder({ id: ID, title: notification.title, body: notification.body });
  } catch (error) {
    console.warn(error);
  }
}

/** The system shows no push message while the app is open, so the app does. Called once, before anything is rendered. */
export function showForegroundMessages() {
  try {
    onForegroundMessage(onMessageReceived);
  } catch (error) {
    // A build without the keys of the push service starts all the same.
    console.warn(error);
  }
}
