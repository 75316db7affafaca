/*
 * Shows a small alert card while the network store reports a missing or unstable connection, and
 * nothing otherwise. The store's flags choose one of two fixed variants, which supply the colours,
 * icon and texts and decide whether there is a close button. Closing is remembered by a hook, not
 * by the store.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { Colors } from '@/styles/colors';
import errorIcon from '@/styles/images/NetworkInfo/error_icon.png';
import closeIcon from '@/styles/images/NetworkInfo/warn_close_icon.png';
import warnIcon from '@/styles/images/NetworkInfo/warn_icon.png';
import { Typography } from '@/styles/typography';
import { useClosedForAWhile } from './useClosedForAWhile';

/**
 * Without a close button, as nothing loads until the rider acts on the text.
 */
const OFFLINE = {
  backgroundColor: Colors.ERROR_RED_BACKGROUND,
  color: Colors.ERROR_RED,
  icon: errorIcon,
  title: '無網路連線',
  text: '請開啟行動數據或連接Wi-Fi',
  canClose: false,
};
const UNSTABLE = {
  backgroundColor: Colors.WARN_ORANGE_BACKGROUND,
  color: Colors.WARN_ORANGE,
  icon: warnIcon,
  title: '網路連線不穩定',
  text: '請確認確認連線品質',
  canClose: true,
};

/** The card over a map that tells of a missing or weak network. */
export function NetInfoNotification() {
  const netInfo = useNetInfoStore((state) => state.netInfo);
  // Has to stay above the early return, since React needs the same hooks in the same order on each
  // render.
  const [isClosed, close] = useClosedForAWhile();
  // Disconnected is checked first, so it wins when both flags are set.
  const variant = netInfo.isDisconnected ? OFFLINE : netInfo.isUnstableNetwork ? UNSTABLE : null;
  if (!variant || isClosed) return null;

  const { backgroundColor, color, icon, title, text, canClose } = variant;
  return (
    <View role="alert" style={[styles.card, { backgroundColor }]}>
      <Image source={icon} style={styles.icon} />
      <View style={styles.texts}>
        <Text style={[styles.title, { color }]}>{title}</Text>
        <Text style={[Typography.caption2, { color }]}>{text}</Text>
      </View>
      {canClose && (
        <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.touch} onPress={close}>
          <Image source={closeIcon} style={styles.cross} />
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * The card is laid over its parent at a fixed place and takes no room in the layout. The touch
 * area is 44 points wide around a cross of 8, to be easy to hit.
 */
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    top: 180,
    right: 20,
    width: 260,
    minHeight: 55,
    paddingLeft: 12,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
  },
  icon: { width: 20, height: 19 },
  texts: { flex: 1, marginLeft: 12 },
  title: { ...Typography.caption1, fontWeight: '600' },
  touch: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  cross: { width: 8, height: 8 },
});
