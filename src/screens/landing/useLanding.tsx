import { useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { ErrorRecord } from '@/api/errorRecord';
import { queryClient } from '@/api/queryClient';
import * as Category from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ScreenNames } from '@/constants/screenNames';
import { fetchAuth } from '@/hooks/queries/session';
import { showErrorToast } from '@/hooks/useQueryErrorHandler';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import type { ModalEntry } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import type { Outcome } from './outcomes';

/** What a link asks for, once it is known who asks. Throws when something that it needs can't be read. */
type Decide = (accountId: number, params: Record<string, unknown>) => Promise<Outcome>;

async function outcomeOf(decide: Decide, params: Record<string, unknown>): Promise<Outcome> {
  try {
    const { accountId } = await fetchAuth();
    return accountId ? await decide(accountId, params) : { kind: 'register' };
  } catch (error) {
    if (error instanceof ErrorRecord) showErrorToast(error.data);
    return { kind: 'register' };
  }
}

/**
 * The way of every link: prove the session, read what is needed under the loading layer, decide once, and go there.
 * What it answers is the landing's whole picture.
 */
export function useLanding(decide: Decide) {
  const { params } = useRoute();
  const navigation = useAppNavigation();
  const { goToQuestionReport } = useGoToQuestionReport();
  const { goToHelpCenter } = useGoToHelpCenter();
  const [isDeciding, setIsDeciding] = useState(true);
  // Not in the app's queue: a link opens on top of the screen that was shown, which draws the queue too.
  const [notice, setNotice] = useState<ModalEntry | null>(null);
  const close = () => setNotice(null);
  useLoadingWhile(isDeciding);

  const latest = useRef({ navigation, decide, params });
  latest.current = { navigation, decide, params };

  useEffect(() => {
    // A link may have started the app: what waits for the splash must not wait for ever.
    useUserStore.setState({ isAlreadyShowSplash: true });
    let isHere = true;
    const { decide: ask, params: given } = latest.current;
    outcomeOf(ask, { ...given }).then((outcome) => {
      if (!isHere) return;
      setIsDeciding(false);
      const { reset, resetAndBackToPreviousRoute, hasPerviousRoute } = latest.current.navigation;
      if (outcome.kind === 'screen') reset({ routes: [outcome.route] });
      else if (outcome.kind === 'register') setNotice({ category: Category.HINT_TWO_OPTIONS_MODAL, type: 'REGISTER' });
      else if (outcome.kind === 'warning') setNotice({ category: Category.WARNING_CONFIRM_MODAL, type: outcome.type });
      else if (hasPerviousRoute) resetAndBackToPreviousRoute();
      else reset({ routes: [{ name: ScreenNames.DASHBOARD_SCREEN }] });
    });
    return () => {
      isHere = false;
    };
  }, []);

  const toRegister = () => {
    queryClient.clear();
    navigation.reset({ routes: [{ name: ScreenNames.REGISTER_SCREEN }] });
  };
  return (
    <ModalsRenderer
      isLoading={false}
      modal={notice}
      onClose={close}
      onConfirm={close}
      hintTwoOptionsModalProps={{
        // Behind the hint there is nothing to go back to.
        isCloseIconHidden: true,
        onGoToRegister: toRegister,
        onReportQuestion: goToQuestionReport,
        onGoToHelpCenter: goToHelpCenter,
      }}
      warningConfirmModalProps={{ isCloseIconVisible: false }}
    />
  );
}
