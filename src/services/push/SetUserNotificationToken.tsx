import { type ReactNode, useEffect, useRef } from 'react';
import { useSaveUserNotificationInfo } from '@/hooks/mutations/mutationHooks';
import { getPushToken } from '@/platform/push';
import { getAuthorisation } from '@/platform/reminders';
import { holdSession } from '@/stores/heldSession';
import { getSessionNumber, useUserStore } from '@/stores/userStore';
import { PlatformOS } from '@/utils/platformOS';

/** Tells the service where to send a rider's messages, if the rider wants any. */
export function SetUserNotificationToken({ children }: { children: ReactNode }) {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  // A token ends with its session, also where the same rider signs in again.
  const session = useUserStore(getSessionNumber);
  const { mutateAsync: save } = useSaveUserNotificationInfo();

  const register = useRef(async () => {
    const { isSameRider } = holdSession();
    // A provisional permission is the system's own guess, not the rider's word.
    if ((await getAuthorisation()) !== 'authorised') return;
    const token = await getPushToken();
    if (token && isSameRider()) await save({ token, platformOS: new PlatformOS().value });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each session needs a token of its own
  useEffect(() => {
    if (accountId) register.current().catch(console.warn);
  }, [accountId, session]);
  return children;
}
