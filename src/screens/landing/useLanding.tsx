import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { DeadToken } from '@/api/sessionProof';
import { BUTTON_ID } from '@/components/buttonId';
import * as Category from '@/components/dialogs/categories';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoticeButton, PageNotice } from '@/components/PageNotice';
import { SubjectGate } from '@/components/SubjectGate';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { fetchAuth } from '@/hooks/queries/session';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { isRiderSettled } from '@/hooks/settledRider';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useIsShown } from '@/hooks/useIsShown';
import { type PlainScreenName, routeTo, type ScreenRoute } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { LOOK_AGAIN } from '@/screens/checkout/kit/CheckoutPage';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { isForSettledRiders, type Outcome, stackOf } from './outcomes';

/**
 * What a link asks for, once it is known who asks. Throws when something that it needs can't be read. `begun`: what was
 * read beside the check of the session.
 */
type Decide<Begun> = (accountId: number, params: Record<string, unknown>, begun: Begun) => Promise<Outcome>;

async function outcomeOf<Begun>(
  decide: Decide<Begun>,
  params: Record<string, unknown>,
  begin: () => Begun,
): Promise<Outcome | { kind: 'unread' }> {
  try {
    const begun = begin();
    const { accountId } = await fetchAuth();
    return accountId ? await decide(accountId, params, begun) : { kind: 'register' };
  } catch (error) {
    // His session stands, and the link stays good.
    if (!(error instanceof DeadToken)) return { kind: 'unread' };
    tellRider(error);
    return { kind: 'register' };
  }
}

async function stackTo(route: ScreenRoute) {
  const { user } = useUserStore.getState();
  // A link that has started the app comes before the profile.
  if (isForSettledRiders(route) && user.id === null) {
    await useUserProfile.fetch(user.auth.accountId).catch(() => {
      // Then the register screen finds out who the rider is.
    });
  }
  return stackOf(route, await isRiderSettled());
}

/**
 * The way of every link: prove the session, read what is needed under the loading layer, decide once, and go there.
 * Without an answer the rider may try again. What it answers is the landing's whole picture.
 */
export function useLanding<Begun = void>(decide: Decide<Begun>, begin: () => Begun = () => undefined as Begun) {
  const { params } = useRoute();
  const navigation = useAppNavigation();
  const [state, setState] = useState<'deciding' | 'unread' | 'unpaid' | 'decided'>('deciding');
  // Not in the app's queue: a link opens on top of the screen that was shown, which draws the queue too.
  const [notice, setNotice] = useState<DialogEntry | null>(null);
  useLoadingWhile(state === 'deciding');

  const latest = useLatest({ navigation, decide, params });

  const leave = (home: PlainScreenName) => {
    const { reset, resetAndBackToPreviousRoute, hasPerviousRoute } = latest.current.navigation;
    if (hasPerviousRoute) resetAndBackToPreviousRoute();
    else reset({ routes: [routeTo(home)] });
  };

  const isShown = useIsShown();
  const decideNow = async () => {
    const { decide: ask, params: given } = latest.current;
    const outcome = await outcomeOf(ask, { ...given }, begin);
    const routes = outcome.kind === 'screen' ? await stackTo(outcome.route) : [];
    if (!isShown.current) return;
    const isStaying = outcome.kind === 'unpaid' && !latest.current.navigation.hasPerviousRoute;
    setState(outcome.kind === 'unread' ? 'unread' : isStaying ? 'unpaid' : 'decided');
    if (outcome.kind === 'screen') latest.current.navigation.reset({ routes });
    else if (outcome.kind === 'register') setNotice({ category: Category.HINT_TWO_OPTIONS_MODAL, type: 'REGISTER' });
    else if (outcome.kind === 'warning') setNotice({ category: Category.WARNING_CONFIRM_MODAL, type: outcome.type });
    else if (outcome.kind !== 'unread' && !isStaying) leave(ScreenNames.DASHBOARD_SCREEN);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each try
  useEffect(() => {
    if (state !== 'deciding') return;
    // A link may have started the app: what waits for the splash must not wait for ever.
    useUserStore.setState({ isAlreadyShowSplash: true });
    void decideNow();
  }, [state]);
  useAskingOn(state === 'unpaid', decideNow);

  const host = useDialogHost({
    modal: notice,
    onClose: () => setNotice(null),
    onNavigate: (screen) => navigation.reset({ routes: [routeTo(screen)] }),
    // Behind the dialog there is nothing to go back to.
    isCloseIconHidden: true,
  });
  if (state === 'unread') {
    // The register screen finds out who the rider is.
    const goBack = () => leave(ScreenNames.REGISTER_SCREEN);
    return (
      <SubjectGate subject={undefined} onRetry={() => setState('deciding')} goBack={goBack}>
        {() => null}
      </SubjectGate>
    );
  }
  if (state === 'unpaid') {
    return (
      <PageNotice text={LOOK_AGAIN.callout}>
        <NoticeButton id={BUTTON_ID.MAIN.RELOAD} isMain title={LOOK_AGAIN.text} onPress={() => setState('deciding')} />
        <NoticeButton
          id={BUTTON_ID.MAIN.GO_BACK}
          title="返回主頁"
          onPress={() => leave(ScreenNames.DASHBOARD_SCREEN)}
        />
      </PageNotice>
    );
  }
  return <ModalsRenderer {...host} />;
}
