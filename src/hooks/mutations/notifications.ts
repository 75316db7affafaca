/*
 * Marks push notifications as read at the service, a single one or all unread ones, choosing what
 * to send by the list in the cache.
 */
import { accountApi } from '@/api/accountApi';
import { readEntry } from '@/api/queryClient';
import { usePersonalPushNotifications } from '@/hooks/queries/notices';
import { defineMutation } from './defineMutation';
import { replyOf } from './replies';

// The list itself is left alone: the notification screens load it again and take the icon's badge from it.
const listedNotifications = () => readEntry(usePersonalPushNotifications.key()) ?? [];

export const useReadPersonalPushNotification = defineMutation({
  call: async (notificationId: number) => {
    const listed = listedNotifications().find((notification) => notification.notificationId === notificationId);
    // One that isn't in the cached list is sent all the same; only one known to be read saves the
    // request.
    if (listed?.haveRead) return true;
    return replyOf(accountApi.readPersonalPushNotifications([notificationId]));
  },
});

export const useReadAllPersonalPushNotifications = defineMutation({
  isQuiet: true,
  call: () => {
    // With no list loaded or nothing unread, the request goes out with an empty array.
    const unread = listedNotifications().filter((notification) => !notification.haveRead);
    return replyOf(accountApi.readPersonalPushNotifications(unread.map(({ notificationId }) => notificationId)));
  },
});
