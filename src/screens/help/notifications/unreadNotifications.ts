import { usePersonalPushNotifications } from '@/hooks/queries/userQueryHooks';
import { unreadCountOf } from '@/services/useOpenPersonalNotification';

/** How many notifications wait for the rider, counted afresh by each reader that mounts. */
export const useAppIconBadgeNumber = () => unreadCountOf(usePersonalPushNotifications().data);

export const useHasUnreadPersonalPushNotifications = () => useAppIconBadgeNumber() > 0;
