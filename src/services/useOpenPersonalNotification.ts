import { useMemo } from 'react';
import { type ScreenName, ScreenNames } from '@/constants/screenNames';
import { useReadAllPersonalPushNotifications, useReadPersonalPushNotification } from '@/hooks/mutations/mutationHooks';
import { usePersonalPushNotifications } from '@/hooks/queries/userQueryHooks';
import { PersonalPushNotification } from '@/models/personalPushNotification';
import type { NotificationRecord } from '@/models/records/notification';
import { isScreenName } from '@/navigation/linkRules';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { setBadge } from '@/platform/reminders';
import { useLatest } from '@/utils/useLatest';

export const PersonalPushNotificationsFactory = {
  createPersonalPushNotifications: (rows?: readonly Partial<NotificationRecord>[] | null) =>
    (rows ?? []).map((row) => new PersonalPushNotification(row)),
};

export type Destination = { screen: ScreenName; params: object } | { address: string };

/** Where a notification leads. One without a usable destination leads to the dashboard. */
export function destinationOf(notification?: PersonalPushNotification | null): Destination {
  const { destinationType, destination, destinationTypes } = notification ?? {};
  if (destinationType === destinationTypes?.link && typeof destination === 'string') return { address: destination };
  if (
    destinationType === destinationTypes?.screen &&
    typeof destination === 'object' &&
    isScreenName(destination.name)
  ) {
    return { screen: destination.name, params: destination.params ?? {} };
  }
  return { screen: ScreenNames.DASHBOARD_SCREEN, params: {} };
}

export const unreadCountOf = (rows: readonly NotificationRecord[]) =>
  PersonalPushNotificationsFactory.createPersonalPushNotifications(rows).filter(({ isRead }) => !isRead).length;

let lastBadgeOrder = 0;

async function updateBadge() {
  lastBadgeOrder += 1;
  const order = lastBadgeOrder;
  const count = unreadCountOf(await usePersonalPushNotifications.fetchQuietly());
  // The list may have been opened meanwhile, or the rider be gone.
  if (order === lastBadgeOrder) await setBadge(count);
}

/** The number on the icon is a help: without it, or without a permission for it, everything else goes on. */
const ignoringFailure = (work: Promise<unknown>) => void work.catch(console.warn);

/** Takes the number off the icon. Nothing is marked as read by it. */
export function clearBadge() {
  lastBadgeOrder += 1;
  ignoringFailure(setBadge(0));
}

/** Opens notifications of the rider and keeps the number on the app's icon. The three operations stay the same. */
export function useOpenPersonalNotification() {
  const { push } = useAppNavigation();
  const { mutateAsync: read } = useReadPersonalPushNotification();
  const { mutate: readAll } = useReadAllPersonalPushNotifications();
  const latest = useLatest({ push, read, readAll });

  return useMemo(() => {
    const handleUpdateBadgeCount = () => ignoringFailure(updateBadge());
    return {
      /**
       * Marks it read and goes where it leads. Answers false when the rider is still where they were: an address opens
       * outside the app. Rejects when it could not be marked read or its address not be opened.
       */
      handleOpenPersonalNotification: async (notification?: PersonalPushNotification | null) => {
        if (notification?.notificationId) await latest.current.read(notification.notificationId);
        const destination = destinationOf(notification);
        if ('address' in destination) await openAddress(destination.address);
        else latest.current.push(destination.screen, destination.params);
        handleUpdateBadgeCount();
        return !('address' in destination);
      },
      handleUpdateBadgeCount,
      handleClearBadgeCount: () => {
        latest.current.readAll();
        clearBadge();
      },
    };
  }, []);
}
