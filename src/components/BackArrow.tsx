import { Image, StyleSheet } from 'react-native';
import backArrow from '@/styles/images/icon_30px_arrow_back_3x.png';
import { BUTTON_ID } from './buttonId';
import { TrackedButton } from './TrackedButton';

/** The way back on pages that draw their own top. It brings its 44 points itself, so that nothing moves. */
export const BackArrow = ({ onPress }: { onPress: () => void }) => (
  <TrackedButton
    id={BUTTON_ID.MAIN.GO_BACK}
    accessibilityLabel="返回"
    style={styles.button}
    hitSlop={0}
    onPress={onPress}
  >
    <Image source={backArrow} style={styles.arrow} />
  </TrackedButton>
);

const styles = StyleSheet.create({
  button: { padding: 7 },
  arrow: { width: 30, height: 30 },
});
