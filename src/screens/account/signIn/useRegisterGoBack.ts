import { useCallback } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { endSession, revokeGoogleAccess } from '@/hooks/queries/session';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';

/** Abandons a registration: the phone forgets the account, and the rider may begin anew. */
export function useRegisterGoBack() {
  const { reset } = useAppNavigation();
  const handleRegisterGoBack = useCallback(async () => {
    const { isAlreadyCheckedUpdate } = useUserStore.getState();
    const ending = endSession();
    // Still true, and nobody gets past the register screen without it.
    useUserStore.setState({ isAlreadyCheckedUpdate });
    await ending;
    void revokeGoogleAccess();
    reset({ routes: [{ name: ScreenNames.REGISTER_SCREEN }] });
  }, [reset]);
  return { handleRegisterGoBack };
}
