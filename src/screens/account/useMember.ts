import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useCheckAuth, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';

/** The signed-in rider. A page that a link or a message has opened may be the first to need the account's record. */
export function useMember() {
  const user = useUserStore((state) => state.user);
  const { isLoading } = useUserProfile(user.id ? null : user.auth.accountId);
  const { isFetching: isProvingSession } = useCheckAuth();
  useLoadingWhile(!user.id && (isLoading || isProvingSession));
  return user;
}
