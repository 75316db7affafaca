import { type ReactNode, useEffect } from 'react';
import { AccessTokenManager } from '@/api/accessToken';
import { ScreenNames } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import { getOpeningMessage, onMessageOpened } from '@/platform/push';
import type { PushMessage } from '@/platform/push.types';
import { useOpenPersonalNotification } from '../useOpenPersonalNotification';
import { useIsUserLogin } from './useIsUserLogin';

/** Asked at each tap: the listener outlives a logout, and a visitor has no notifications to read. */
async function follow(message: PushMessage | null) {
  if (!message || !(await new AccessTokenManager().get())) return;
  NavigationService.replace(ScreenNames.USER_NOTIFICATION_REDIRECTION_SCREEN, {
    notification: JSON.stringify(message),
  });
}

/** Follows notifications that open the app, or bring it back, from the first moment in which there is a rider. */
export function DetectNotificationOpenRedirection({ children }: { children: ReactNode }) {
  const { isLoading, isUserLogin } = useIsUserLogin();
  const { handleUpdateBadgeCount } = useOpenPersonalNotification();
  const isReady = !isLoading && isUserLogin;

  useEffect(() => {
    if (!isReady) return;
    const listen = async () => {
      onMessageOpened((message) => void follow(message).catch(console.warn));
      await follow(await getOpeningMessage());
    };
    listen().catch(console.warn);
    handleUpdateBadgeCount();
  }, [isReady, handleUpdateBadgeCount]);
  return children;
}
