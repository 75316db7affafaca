/*
 * Compares the phone that the account is bound to with this one, then lets the rider on, binds
 * this phone or asks about a transfer. A check loads the profile if the store has none and has the
 * device rules decide. It ends by replacing this page with the next step, or in an alert whose
 * answers sign out or lead to the transfer. An error on the way sets the phase to failed, which
 * shows a page with a retry and a sign-out and turns on a repeated read of the profile. The phase
 * drives the loading display and the page, while a ref tells a running check that a sign-out has
 * begun.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { findNextStep, useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { forgetDeviceChange, hasUnusedDeviceChange } from '@/hooks/mutations/deviceChange';
import { useUpdateProfileQuietly } from '@/hooks/mutations/mutationHooks';
import { useLogout, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useRepeatedRead } from '@/hooks/useRepeatedRead';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import { getDeviceId, getDeviceName } from '@/platform/device';
import { finishBeginning } from '@/screens/onboarding/beginRegistration';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { inTime } from '@/utils/inTime';
import { useLatest } from '@/utils/useLatest';
import { decideDevice, transferOffer, transferRefusal } from './deviceRules';
import { giveTransferConsent } from './transferConsent';

const PROGRESS_MS = 4000;

type Phase = 'checking' | 'asking' | 'signingOut' | 'failed';

/** Every signed-in start passes here: the account belongs to one phone. */
export function DetectDeviceBind() {
  const { replace } = useAppNavigation();
  const logout = useLogout();
  const { mutateAsync: updateProfile } = useUpdateProfileQuietly();
  const { finishedRegisterProcess } = useFinishedRegisterProcess();
  const isShown = useIsShown();
  const [phase, setPhase] = useState<Phase>('checking');

  /** A check may still run, and must not open the map then. */
  const isLeaving = useRef(false);
  const signOut = () => {
    isLeaving.current = true;
    setPhase('signingOut');
    logout.refetch();
  };

  /** By the progress of the registration. Whoever has been here before may be riding: he isn't kept from the map by it. */
  const redirectToNextPage = async (isKnownHere: boolean) => {
    const next = finishBeginning(finishedRegisterProcess).then(findNextStep);
    // For a phone that was only just bound there is no time limit here, and an error goes on to
    // checkQuietly, which shows the failed page. For a known phone an error and 4000 ms without an
    // answer both lead to the dashboard.
    const step = await (isKnownHere
      ? inTime(next, { ms: PROGRESS_MS, error: () => new Error('The progress is late.') }).catch(
          () => ScreenNames.DASHBOARD_SCREEN,
        )
      : next);
    if (isShown.current && !isLeaving.current) replace(step);
  };

  const detect = async () => {
    // Whoever has just registered comes without a profile, and so without the phone that the account is bound to.
    if (!useUserStore.getState().user.id) await useUserProfile.fetchQuietly();
    // Read anew, because the fetch above may just have filled the store.
    const { user } = useUserStore.getState();
    if (!user.id) throw new Error('There is no profile to compare this device with.');

    const deviceId = await getDeviceId();
    const decision = decideDevice(user, deviceId, await hasUnusedDeviceChange(user));
    // A change that was lost on the way has arrived after all.
    if (decision === 'pass') await forgetDeviceChange(user);
    if (decision === 'bind') {
      // Awaited before moving on, so that a binding that fails ends on the failed page and not in
      // the app.
      await updateProfile({ boundDeviceImei: deviceId, boundDeviceName: await getDeviceName() });
    }
    if (decision === 'bind' || decision === 'pass') return redirectToNextPage(decision === 'pass');
    if (!isShown.current) return;

    // Leaving 'checking' ends the loading display before the alert asks for an answer.
    setPhase('asking');
    if (decision === 'refuse') {
      showAlert({ ...transferRefusal, buttons: [{ text: '確定', onPress: signOut }] });
      return;
    }
    const transfer = () => {
      // Must come before the replace: the transfer screen takes the consent when it mounts, and
      // without it sends the rider straight back here.
      giveTransferConsent();
      replace(ScreenNames.CHANGE_DEVICE_BIND_SCREEN);
    };
    showAlert({
      ...transferOffer(user),
      buttons: [
        { text: '取消', onPress: signOut },
        { text: '確定', onPress: transfer },
      ],
    });
  };

  // detect is made anew in each render. Calling it through the ref keeps check the same function,
  // so the effect below runs on mounting and not after each change of phase.
  const latest = useLatest(detect);
  const checkQuietly = useCallback(() => latest.current().catch(() => setPhase('failed')), []);
  const check = useCallback(() => {
    // After a failed sign-out this is still true, and a check that succeeds would then not
    // navigate.
    isLeaving.current = false;
    setPhase('checking');
    void checkQuietly();
  }, [checkQuietly]);
  useEffect(check, [check]);

  // The phase stays 'failed' during this check, so the page and its buttons remain until there is
  // a result.
  useRepeatedRead({
    isMissing: phase === 'failed',
    isFetching: false,
    // Only once the service answers again is the check worth another try.
    read: () => useUserProfile.fetchQuietly(useUserStore.getState().user.auth.accountId).then(checkQuietly),
  });

  // A sign-out that fails brings the page back, but not while another attempt is running.
  const hasFailed = phase === 'failed' || (phase === 'signingOut' && logout.isError && !logout.isFetching);
  useLoadingWhile(phase === 'checking' || logout.isFetching);

  if (!hasFailed) return <View style={styles.screen} />;
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        無法確認您的裝置
      </Text>
      <Text style={styles.text}>{'請確認網路連線後再試一次，\n或登出後重新登入。'}</Text>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.RETRY('deviceBind')}
        title="再試一次"
        width="100%"
        onPress={check}
      />
      <View style={styles.second}>
        <TrackedButton render={SecondButton} id={BUTTON_ID.MAIN.LOGOUT} title="登出" width="100%" onPress={signOut} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'center', padding: 20, backgroundColor: Colors.WHITE },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginTop: 8, marginBottom: 32 },
  second: { marginTop: 12 },
});
