import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { LoadingType } from '@/constants/loadingTypes';
import { ScreenNames } from '@/constants/screenNames';
import { useChangeDeviceBind } from '@/hooks/mutations/mutationHooks';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { getDeviceId, getDeviceName } from '@/platform/device';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { FailChangeDeviceBindModal } from './FailChangeDeviceBindModal';
import { takeTransferConsent } from './transferConsent';

const SUCCESS_SHOWN_MS = 2000;

/** Moves the account to this phone, and shows how that went. */
export function ChangeDeviceBindScreen() {
  const { replace } = useAppNavigation();
  const { mutateAsync: changeDevice } = useChangeDeviceBind();
  const [phase, setPhase] = useState<'transferring' | 'bound' | 'failed'>('transferring');
  useLoadingWhile(phase !== 'failed', phase === 'bound' ? LoadingType.BOUND : undefined);

  const transfer = async () => {
    let deviceId = '';
    try {
      deviceId = await getDeviceId();
      await changeDevice({ boundDeviceImei: deviceId, boundDeviceName: await getDeviceName() });
      setPhase('bound');
    } catch {
      // Only an answer may have been lost. And the rider must read the true number of changes that are left.
      await useUserProfile.fetchQuietly().catch(() => {
        // Then what the phone knows must do.
      });
      setPhase(deviceId && useUserStore.getState().user.boundDeviceImei === deviceId ? 'bound' : 'failed');
    }
  };

  const hasBegun = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: one transfer for each time that the screen is opened
  useEffect(() => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    if (takeTransferConsent()) void transfer();
    else replace(ScreenNames.DETECT_DEVICE_BIND_SCREEN);
  }, []);

  useEffect(() => {
    if (phase !== 'bound') return;
    const timer = setTimeout(() => replace(ScreenNames.REGISTER_SCREEN), SUCCESS_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [phase, replace]);

  return (
    <View style={styles.screen}>
      <FailChangeDeviceBindModal visible={phase === 'failed'} />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.WHITE } });
