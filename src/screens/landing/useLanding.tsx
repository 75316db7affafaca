import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { hasChainTold } from '@/api/errorChain';
import * as Category from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { fetchAuth } from '@/hooks/queries/session';
import { routeTo, type ScreenRoute } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { getDeviceId } from '@/platform/device';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { type Outcome, screen, wayBackFrom } from './outcomes';

/** What a link asks for, once it is known who asks. Throws when something that it needs can't be read. */
type Decide = (accountId: number, params: Record<string, unknown>) => Promise<Outcome>;

async function outcomeOf(decide: Decide, params: Record<string, unknown>): Promise<Outcome> {
  try {
    const { accountId } = await fetchAuth();
    return accountId ? await decide(accountId, params) : { kind: 'register' };
  } catch (error) {
    // One dialog is enough: the register screen checks again, and leads on by itself.
    if (hasChainTold(error)) return screen(ScreenNames.REGISTER_SCREEN);
    tellRider(error);
    return { kind: 'register' };
  }
}

async function wayBackOf(route: ScreenRoute) {
  const deviceId = await getDeviceId().catch(() => null);
  return wayBackFrom(route, useUserStore.getState().user, deviceId);
}

/**
 * The way of every link: prove the session, read what is needed under the loading layer, decide once, and go there.
 * What it answers is the landing's whole picture.
 */
export function useLanding(decide: Decide) {
  const { params } = useRoute();
  const navigation = useAppNavigation();
  const [isDeciding, setIsDeciding] = useState(true);
  // Not in the app's queue: a link opens on top of the screen that was shown, which draws the queue too.
  const [notice, setNotice] = useState<DialogEntry | null>(null);
  useLoadingWhile(isDeciding);

  const latest = useLatest({ navigation, decide, params });

  useEffect(() => {
    // A link may have started the app: what waits for the splash must not wait for ever.
    useUserStore.setState({ isAlreadyShowSplash: true });
    let isHere = true;
    const { decide: ask, params: given } = latest.current;
    outcomeOf(ask, { ...given }).then(async (outcome) => {
      const wayBack = outcome.kind === 'screen' ? await wayBackOf(outcome.route) : [];
      if (!isHere) return;
      setIsDeciding(false);
      const { reset, resetAndBackToPreviousRoute, hasPerviousRoute } = latest.current.navigation;
      if (outcome.kind === 'screen') reset({ routes: [...wayBack, outcome.route] });
      else if (outcome.kind === 'register') setNotice({ category: Category.HINT_TWO_OPTIONS_MODAL, type: 'REGISTER' });
      else if (outcome.kind === 'warning') setNotice({ category: Category.WARNING_CONFIRM_MODAL, type: outcome.type });
      else if (hasPerviousRoute) resetAndBackToPreviousRoute();
      else reset({ routes: [routeTo(ScreenNames.DASHBOARD_SCREEN)] });
    });
    return () => {
      isHere = false;
    };
  }, []);

  const host = useDialogHost({
    modal: notice,
    onClose: () => setNotice(null),
    onNavigate: (screen) => navigation.reset({ routes: [routeTo(screen)] }),
    // Behind the dialog there is nothing to go back to.
    isCloseIconHidden: true,
  });
  return <ModalsRenderer {...host} />;
}
