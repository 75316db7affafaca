import { type ReactNode, useEffect, useRef } from 'react';
import { useSaveUserNotificationInfo } from '@/hooks/mutations/mutationHooks';
import { getPushToken } from '@/platform/push';
import { getAuthorisation } from '@/platform/reminders';
import { getSessionNumber, useUserStore } from '@/stores/userStore';
import { PlatformOS } from '@/utils/platformOS';

/** Tells the service where to send a rider's messages, if the rider wants any. */
export function SetUserNotificationToken({ children }: { children: ReactNode }) {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const { mutateAsync: save } = useSaveUserNotificationInfo();

  const register = useRef(async () => {
    const session = getSessionNumber();
    // A provisional permission is the system's own guess, not the rider's word.
    if ((await getAuthorisation()) !== 'authorised') return;
    const token = await getPushToken();
    if (token && session === getSessionNumber()) await save({ token, platformOS: new PlatformOS().value });
  });
  useEffect(() => {
    if (accountId) register.current().catch(console.warn);
  }, [accountId]);
  return children;
}
