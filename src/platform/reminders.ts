import * as Notifications from 'expo-notifications';
import { Platform } from 'react-native';
import type { Authorisation, RemindersModule } from './reminders.types';

const CHANNEL = 'ravo';

Notifications.setNotificationHandler({
  handleNotification: async ({ request: { trigger } }) => {
    // The push service passes its messages on; the app shows those itself.
    const isOurs = !(trigger && 'type' in trigger && trigger.type === 'push');
    return { shouldShowBanner: isOurs, shouldShowList: isOurs, shouldPlaySound: isOurs, shouldSetBadge: false };
  },
});

/** Android shows nothing without a channel. Making it again changes nothing. */
async function channel() {
  if (Platform.OS !== 'android') return {};
  await Notifications.setNotificationChannelAsync(CHANNEL, {
    name: CHANNEL,
    importance: Notifications.AndroidImportance.HIGH,
  });
  return { channelId: CHANNEL };
}

export const showReminder: RemindersModule['showReminder'] = async ({ id, title, body }) => {
  const { channelId } = await channel();
  await Notifications.scheduleNotificationAsync({
    identifier: id,
    content: { title, body, sound: true, color: '#00513f' },
    trigger: channelId ? { channelId } : null,
  });
};

/** From Android 14 on, exact alarms are off until the rider finds their switch, and nothing here can read it. */
const mayComeLate = () => Platform.OS === 'android' && Number(Platform.Version) >= 34;

export const scheduleReminder: RemindersModule['scheduleReminder'] = async ({ id, title, body, at, earlyMs = 0 }) => {
  // One whose earlier moment has passed is due now.
  const date = mayComeLate() ? new Date(Math.max(at.getTime() - earlyMs, Date.now() + 1000)) : at;
  await Notifications.scheduleNotificationAsync({
    identifier: id,
    content: { title, body, sound: true, color: '#00513f' },
    trigger: { type: Notifications.SchedulableTriggerInputTypes.DATE, date, ...(await channel()) },
  });
};

export const cancelReminder: RemindersModule['cancelReminder'] = (id) =>
  Notifications.cancelScheduledNotificationAsync(id);

export const getHeldReminderIds: RemindersModule['getHeldReminderIds'] = async () =>
  (await Notifications.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier);

export const setBadge: RemindersModule['setBadge'] = async (count) => {
  await Notifications.setBadgeCountAsync(count);
};

function authorisationOf({ granted, canAskAgain, ios }: Notifications.NotificationPermissionsStatus): Authorisation {
  if (ios?.status === Notifications.IosAuthorizationStatus.PROVISIONAL) return 'provisional';
  // The status is no help: Android says "denied" before anybody has been asked.
  return granted ? 'authorised' : canAskAgain ? 'undetermined' : 'denied';
}

export const getAuthorisation: RemindersModule['getAuthorisation'] = async () =>
  authorisationOf(await Notifications.getPermissionsAsync());

export const requestAuthorisation: RemindersModule['requestAuthorisation'] = async () => {
  // Android asks nobody before there is one.
  await channel();
  return authorisationOf(await Notifications.requestPermissionsAsync());
};
