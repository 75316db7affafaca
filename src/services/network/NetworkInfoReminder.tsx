import { type ReactNode, useEffect } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { SCREENS } from '@/navigation/screenRegistry';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { onNetworkChange } from '@/platform/network';
import { keepAtHand } from '@/platform/pictures';
import { NetInfoFactory, type RecordNetInfoDecorator, useNetInfoStore } from '@/stores/netInfoStore';
import { useCurrentRouteStore } from '@/stores/routeStore';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/NetworkInfo/button_warn_close_icon.png';
import errorIcon from '@/styles/images/NetworkInfo/error_icon.png';
import disconnectedPicture from '@/styles/images/NetworkInfo/network_disconnected.png';
import { useLatest } from '@/utils/useLatest';
import { useClosedForAWhile } from './useClosedForAWhile';

/** These carry the notice on their own map. */
export const DIRECT_NOTIFICATION_SCREENS: string[] = SCREENS.filter((row) => row.keepsItsPlaceOffline).map(
  ({ name }) => name,
);

/** Whoever was on the way in has not proved phone or device yet, and the register screen leads on by itself. */
const isOnTheWayIn = (name: string | undefined) => SCREENS.some((row) => row.name === name && row.isOnTheWayIn);

/** Shorter losses, as in a lift, don't disturb the rider. */
const LOSS_COUNTS_AFTER_MS = 10_000;
/** The move normally takes one turn; the real screens come back even if it does not happen. */
const MOVE_AT_MOST_MS = 500;

/** Watches the network: a lasting loss enters the store, its end leads the rider to a fresh first screen. */
function useNetworkWatch() {
  const navigation = useAppNavigation();
  const latest = useLatest(navigation);

  useEffect(() => {
    const { setNetInfo } = useNetInfoStore.getState();
    const losses = new Set<ReturnType<typeof setTimeout>>();
    let isMovingOn = false;

    const moveOn = (state: RecordNetInfoDecorator) => {
      if (isMovingOn) return;
      isMovingOn = true;
      const { user } = useUserStore.getState();
      // Shown too early, the screen that was left would be mounted for one turn, and a return would be sent twice.
      let stop = () => {};
      const show = () => {
        clearTimeout(timer);
        stop();
        isMovingOn = false;
        setNetInfo(state);
      };
      const timer = setTimeout(show, MOVE_AT_MOST_MS);
      stop = latest.current.addListener('state', show);
      const met = latest.current.getState()?.routes.at(-1)?.name;
      const isIn = user.isLogin && !isOnTheWayIn(met);
      latest.current.replace(isIn ? ScreenNames.DASHBOARD_SCREEN : ScreenNames.REGISTER_SCREEN);
    };

    const stopWatching = onNetworkChange((reported) => {
      const state = NetInfoFactory.create(reported);
      if (state.isConnected) {
        for (const loss of losses) clearTimeout(loss);
        losses.clear();
        if (useNetInfoStore.getState().netInfo.isDisconnected) moveOn(state);
        return;
      }
      const loss = setTimeout(() => {
        losses.delete(loss);
        setNetInfo(state);
      }, LOSS_COUNTS_AFTER_MS);
      losses.add(loss);
    });
    return () => {
      for (const loss of losses) clearTimeout(loss);
      stopWatching();
    };
  }, []);
}

function UnstableBanner() {
  const route = useCurrentRouteStore(({ currentRoute }) => currentRoute?.name ?? '');
  const isUnstable = useNetInfoStore(({ netInfo }) => netInfo.isUnstableNetwork);
  const [isClosed, close] = useClosedForAWhile();
  if (!isUnstable || isClosed || DIRECT_NOTIFICATION_SCREENS.includes(route)) return null;
  return (
    <View role="alert" style={styles.banner}>
      <Text style={styles.text}>網路連線不穩定！請確認連線品質～</Text>
      <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.touch} onPress={close}>
        <Image source={closeIcon} style={styles.cross} />
      </TrackedButton>
    </View>
  );
}

export function NetworkInfoReminder({ children }: { children: ReactNode }) {
  useNetworkWatch();
  useEffect(() => keepAtHand([disconnectedPicture, errorIcon]), []);
  return (
    <>
      {children}
      <UnstableBanner />
    </>
  );
}

const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    bottom: 30,
    left: '10%',
    width: '80%',
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
    borderRadius: 5,
    backgroundColor: Colors.GREY,
  },
  text: { flex: 1, color: Colors.WHITE },
  touch: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  cross: { width: 8, height: 8, tintColor: Colors.WHITE },
});
