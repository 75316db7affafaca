/*
 * Square icon buttons that float over a map. One general button draws the box and hands its id,
 * label and press handler on to the tracked button, while the two ready-made ones fix all of these
 * but the handler, which the screen supplies.
 */
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { Colors } from '@/styles/colors';
import positionIcon from '@/styles/images/icon_30px_position_3x.png';
import helpIcon from '@/styles/images/icon_question_report_primary.png';
import { Shadows } from '@/styles/shadows';

type Props = { onPress: () => void };

/**
 * The label is required because the button shows a picture and no text that could be read aloud.
 */
type MapButtonProps = Props & {
  id: string;
  accessibilityLabel: string;
  icon: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
};

/** A white box on the map. */
export function MapButton({ icon, style, ...button }: MapButtonProps) {
  // The caller's style comes after the box's own, so it can place the button or override its size
  // and colour.
  return (
    <TrackedButton style={[styles.box, style]} {...button}>
      <Image source={icon} style={styles.icon} />
    </TrackedButton>
  );
}

export const HelpButton = ({ onPress }: Props) => (
  <MapButton
    id={BUTTON_ID.MAIN.GO_TO(ScreenNames.HELP_CENTER_SCREEN)}
    accessibilityLabel="幫助中心"
    icon={helpIcon}
    onPress={onPress}
  />
);

export const RelocateButton = ({ onPress }: Props) => (
  <MapButton id={BUTTON_ID.MAIN.RELOCATE} accessibilityLabel="回到我的位置" icon={positionIcon} onPress={onPress} />
);

/**
 * The 30-point icon is centred in the 50-point box, which leaves 10 points on each side.
 */
const styles = StyleSheet.create({
  box: {
    width: 50,
    height: 50,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.ON_MAP,
  },
  icon: { width: 30, height: 30 },
});
