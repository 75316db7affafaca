import { useCallback } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { endSession, revokeGoogleAccess } from '@/hooks/queries/session';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';

/**
 * Abandons a registration: the phone forgets the account, and the rider may begin anew. Dialogs and links bring members
 * to the same pages: those just go back.
 */
export function useRegisterGoBack() {
  const { reset, goBack, hasPerviousRoute } = useAppNavigation();
  const handleRegisterGoBack = useCallback(async () => {
    const { isAlreadyCheckedUpdate, user } = useUserStore.getState();
    // Without a profile nobody knows whose session is stored, or how far he has come: the register screen finds out.
    if (user.id === null || user.isMobileVerified) {
      if (user.id !== null && hasPerviousRoute) goBack();
      else reset({ routes: [{ name: ScreenNames.REGISTER_SCREEN }] });
      return;
    }
    const ending = endSession();
    // Still true, and nobody gets past the register screen without it.
    useUserStore.setState({ isAlreadyCheckedUpdate });
    await ending;
    void revokeGoogleAccess();
    reset({ routes: [{ name: ScreenNames.REGISTER_SCREEN }] });
  }, [reset, goBack, hasPerviousRoute]);
  return { handleRegisterGoBack };
}
