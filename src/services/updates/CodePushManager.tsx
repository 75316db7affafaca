/*
 * Holds the rider back until the store and the bundle have been checked, or until it gives up. The
 * answers of `useUpdateChecks` become one step: a free way lets the rider in, a bundle update
 * first needs a press and a finished download, and a store update shows an alert. Failure and lost
 * patience both end in `giveUp`, which lets the rider in with a notice.
 */
import { useEffect, useState } from 'react';
import { BasicWarningModal } from '@/components/dialogs/BasicWarningModal';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { BasicWarningType } from '@/constants/warnings';
import { showAlert } from '@/platform/alert';
import { openAddress } from '@/platform/links';
import { useFailureStore } from '@/stores/failureStore';
import { useUserStore } from '@/stores/userStore';
import { DownloadConfirmModal, DownloadModal } from './DownloadModals';
import { stepOfChecks } from './updateRules';
import { useCodePush } from './useCodePush';
import { useUpdateChecks } from './useUpdateChecks';

/**
 * Counted from the latest answer, not from the start: if the store answers after 4 seconds, the
 * bundle has until second 14.
 */
const PATIENCE_MS = 10_000;

/**
 * The mark also switches the checks off, since they run only while it is unset.
 */
const letRiderIn = () => useUserStore.setState({ isAlreadyCheckedUpdate: true });

/**
 * Keeps the app new enough. Nobody who signs in passes the register screen before it has set
 * `isAlreadyCheckedUpdate`; a logout clears that mark, and with it the checks begin again.
 */
export function CodePushManager() {
  const isSplashShown = useUserStore((state) => state.isAlreadyShowSplash);
  const isChecked = useUserStore((state) => state.isAlreadyCheckedUpdate);
  const [hasGivenUp, setHasGivenUp] = useState(false);
  const [isConfirmed, setIsConfirmed] = useState(false);
  const [isNoticeShown, setIsNoticeShown] = useState(false);

  const { store, bundle, isAsking } = useUpdateChecks(isSplashShown && !isChecked);
  // Nothing is downloaded before the rider has confirmed, and giving up withdraws that consent.
  const { downloadProgress, isLoading, isSuccess, isFailed } = useCodePush(bundle, isConfirmed && !hasGivenUp);
  const step = stepOfChecks({ store, bundle, hasGivenUp });
  const isConfirmationShown = step === 'bundleUpdate' && !isConfirmed;
  useLoadingWhile(isAsking && !hasGivenUp);

  useEffect(() => {
    if (!store?.isNeeded) return;
    // Turns an address for the store app into a web address; others stay as they are.
    const address = (store.storeUrl ?? '').replace('itms-apps', 'https');
    showAlert({
      title: '新版更新提示',
      message: 'ravo 升級咘 ! 為了提供您更好的騎乘體驗，敬請更新您的 ravo App。',
      buttons: [{ text: '更新', onPress: () => void openAddress(address).catch(() => {}) }],
    });
  }, [store]);

  useEffect(() => {
    // A free step is not enough by itself: both answers must be in.
    if (!isChecked && store && bundle && (step === 'free' || (step === 'bundleUpdate' && isSuccess))) letRiderIn();
  }, [isChecked, store, bundle, step, isSuccess]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: every answer gives the rest its full time again
  useEffect(() => {
    // No clock runs while the rider has a choice to make, nor during a download, as both answers
    // are there by then. A download that fails arrives through `isFailed`.
    if (isChecked || step === 'storeUpdate' || isConfirmationShown || (store && bundle)) return;
    const timer = setTimeout(giveUp, PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isChecked, step, store, bundle, isConfirmationShown]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each failure
  useEffect(() => {
    if (isFailed) giveUp();
  }, [isFailed]);

  function giveUp() {
    setHasGivenUp(true);
    setIsNoticeShown(true);
    letRiderIn();
  }

  // Nothing lies over the card of a ride or a booking.
  const isCardShown = useFailureStore((failures) => failures.isCardShown);
  useEffect(() => {
    // The notice is dismissed, not just covered, so it doesn't return when the card goes.
    if (isCardShown) setIsNoticeShown(false);
  }, [isCardShown]);

  return (
    <>
      <DownloadConfirmModal visible={isConfirmationShown} onPress={() => setIsConfirmed(true)} />
      <DownloadModal visible={isLoading} downloadProgress={downloadProgress} />
      <BasicWarningModal
        type={BasicWarningType.CHECK_VERSION_FAILED}
        visible={isNoticeShown}
        onConfirm={() => setIsNoticeShown(false)}
      />
    </>
  );
}
