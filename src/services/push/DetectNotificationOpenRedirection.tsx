import { type ReactNode, useEffect } from 'react';
import { AccessTokenManager } from '@/api/accessToken';
import { ScreenNames } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import { getOpeningMessage, onMessageOpened } from '@/platform/push';
import type { PushMessage } from '@/platform/push.types';
import { useUserStore } from '@/stores/userStore';
import { clearBadge, useOpenPersonalNotification } from '../useOpenPersonalNotification';
import { useIsUserLogin } from './useIsUserLogin';

/** Asked at each tap: the listener outlives a logout, and a visitor has no notifications to read. */
async function follow(message: PushMessage | null) {
  if (!message || !(await new AccessTokenManager().get())) return;
  NavigationService.replace(ScreenNames.USER_NOTIFICATION_REDIRECTION_SCREEN, {
    notification: JSON.stringify(message),
  });
}

/** The number on the app's icon is that of the rider who is signed in. */
function useBadgeOfRider({ isChecked }: { isChecked: boolean }) {
  const { handleUpdateBadgeCount } = useOpenPersonalNotification();
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  useEffect(() => {
    if (!accountId) return;
    handleUpdateBadgeCount();
    return clearBadge;
  }, [accountId, handleUpdateBadgeCount]);

  useEffect(() => {
    if (!isChecked) return;
    const clearForVisitor = async () => {
      // The session may have ended while the app was closed.
      if (!(await new AccessTokenManager().get())) clearBadge();
    };
    clearForVisitor().catch(console.warn);
  }, [isChecked]);
}

/** Follows notifications that open the app, or bring it back, from the first moment in which there is a rider. */
export function DetectNotificationOpenRedirection({ children }: { children: ReactNode }) {
  const { isLoading, isUserLogin } = useIsUserLogin();
  useBadgeOfRider({ isChecked: !isLoading });
  const isReady = !isLoading && isUserLogin;

  useEffect(() => {
    if (!isReady) return;
    const listen = async () => {
      onMessageOpened((message) => void follow(message).catch(console.warn));
      await follow(await getOpeningMessage());
    };
    listen().catch(console.warn);
  }, [isReady]);
  return children;
}
