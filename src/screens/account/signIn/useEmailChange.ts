import { useRef } from 'react';
import { changeProfile } from '@/hooks/mutations/profile';
import { isSameAddress } from '@/hooks/mutations/signIn';
import { fetchAuth, renewToken } from '@/hooks/queries/session';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import type { EmailUpdated } from '@/models/records/socket';
import { useAppActive } from '@/services/useAppActive';
import { useUserStore } from '@/stores/userStore';

/** Waits until the account has the new address. `onMessage` takes what the socket tells of it. */
export function useEmailChange(email: string, onChanged: () => void) {
  const isDone = useRef(false);
  const { refetch: loadProfile } = useUserProfile(null);

  const finish = () => {
    if (isDone.current) return;
    isDone.current = true;
    onChanged();
  };

  useAppActive({
    onAppActivated: async () => {
      if (!email) return;
      // The socket may have been cut while the rider read the mail. The check takes over the token of the new address.
      await fetchAuth().catch(() => null);
      await loadProfile();
      if (isSameAddress(useUserStore.getState().user.email, email)) finish();
    },
  });

  const onMessage = async ({ email: newEmail, accessToken }: Partial<EmailUpdated>) => {
    if (!newEmail) return;
    changeProfile({ email: newEmail });
    if (accessToken) {
      await renewToken(accessToken.id).catch(() => {
        // The phone can't keep it. The service does, for the next check.
      });
    }
    finish();
  };
  return { onMessage };
}
