/*
 * Reads the rider's notifications, turns the rows into models and lists them, each one a button
 * that opens it. The loading cover is shared by the first read and by opening an item. With
 * nothing to list, the state of the read decides between an empty screen, a retry and the picture
 * for none.
 */
import { useEffect, useMemo, useState } from 'react';
import { FlatList } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { isAwaited } from '@/hooks/queries/locations';
import { usePersonalPushNotifications } from '@/hooks/queries/userQueryHooks';
import type { PersonalPushNotification } from '@/models/personalPushNotification';
import { PersonalPushNotificationsFactory, useOpenPersonalNotification } from '@/services/useOpenPersonalNotification';
import { NoNotification } from './NoNotification';
import { PersonalPushNotificationItem } from './PersonalPushNotificationItem';

/** The rider's notifications. Whoever opens the list has read what was known by then. */
export function PersonalPushNotificationList() {
  const read = usePersonalPushNotifications();
  const { data: rows, isError, refetch } = read;
  // Rebuilds the models only when the rows change, not when the opening state does.
  const notifications = useMemo(() => PersonalPushNotificationsFactory.createPersonalPushNotifications(rows), [rows]);
  const { handleOpenPersonalNotification, handleClearBadgeCount } = useOpenPersonalNotification();
  // Runs after the first render, and again if the hook returns another function.
  useEffect(handleClearBadgeCount, [handleClearBadgeCount]);

  const [isOpening, setIsOpening] = useState(false);
  const isFirstLoad = isAwaited(read);
  useLoadingWhile(isFirstLoad || isOpening);

  const open = async (notification: PersonalPushNotification) => {
    setIsOpening(true);
    try {
      // Awaited, so the cover stays until opening has ended.
      await handleOpenPersonalNotification(notification);
    } catch (error) {
      // The error stops here. The button starts this function without waiting for it, so nobody
      // else would catch it.
      tellRider(error);
    } finally {
      // Runs after success and failure alike, or a failed opening would leave the cover in place.
      setIsOpening(false);
    }
  };

  // Asked before the error: if a later read fails, notifications that are already there stay in
  // view. During the first load nothing is drawn, as the cover shows.
  if (notifications.length === 0) {
    if (isFirstLoad) return null;
    return isError ? <LoadFailed what="通知" onRetry={refetch} /> : <NoNotification currentTab="個人通知" />;
  }
  return (
    <FlatList
      data={notifications}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => (
        <TrackedButton id={BUTTON_ID.MAIN.OPEN(item.id)} hitSlop={0} onPress={() => void open(item)}>
          <PersonalPushNotificationItem notification={item} />
        </TrackedButton>
      )}
    />
  );
}
