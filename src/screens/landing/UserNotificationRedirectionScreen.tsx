import { useEffect, useRef } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ScreenNames } from '@/constants/screenNames';
import { usePersonalPushNotifications } from '@/hooks/queries/userQueryHooks';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { PushMessage } from '@/platform/push.types';
import { PersonalPushNotificationsFactory, useOpenPersonalNotification } from '@/services/useOpenPersonalNotification';
import { parseJsonText } from '@/utils/jsonText';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `notification`: JSON text of the push message that was tapped. */
    USER_NOTIFICATION_REDIRECTION_SCREEN: { notification?: string };
  }
}

/** A message names the row of the rider's list by `id`, as a text. */
async function notificationOf(message: string | undefined) {
  const id = Number(parseJsonText<PushMessage>(message, {}).data?.notificationId);
  const rows = await usePersonalPushNotifications.fetch();
  return PersonalPushNotificationsFactory.createPersonalPushNotifications(rows).find((known) => known.id === id);
}

/** Where a rider arrives who has tapped a notification: on the way to what it tells of, or to the dashboard. */
export function UserNotificationRedirectionScreen({ route }: ScreenProps<'USER_NOTIFICATION_REDIRECTION_SCREEN'>) {
  const { isByGoBack, notification: message } = route.params ?? {};
  const { push, replace } = useAppNavigation();
  const { handleOpenPersonalNotification } = useOpenPersonalNotification();
  useLoadingWhile(true);

  const open = useRef(async () => {
    if (isByGoBack) {
      // The way back must not open the notification again.
      replace(ScreenNames.DASHBOARD_SCREEN);
      return;
    }
    let hasMovedOn = false;
    try {
      hasMovedOn = await handleOpenPersonalNotification(await notificationOf(message));
    } catch (error) {
      // The error chain has told the rider; here is no place to stay.
      console.warn(error);
    }
    if (!hasMovedOn) push(ScreenNames.DASHBOARD_SCREEN);
  });
  useEffect(() => void open.current(), []);
  return null;
}
