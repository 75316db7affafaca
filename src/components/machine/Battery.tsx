/*
 * Draws a battery outline with a bar whose width follows the charge and whose colour, like the
 * outline's image, tells low from sufficient. The raw power picks the look, while a value held
 * between 0 and 100 gives the width and the spoken label.
 */
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import battery from '@/styles/images/icon_battery.png';
import lowBattery from '@/styles/images/icon_low_battery.png';

/**
 * 50 itself no longer counts as low.
 */
const LOW_POWER = 50;
/**
 * From its left offset of 4 the full bar ends at 22, inside the outline's 28.
 */
const FULL_WIDTH = 18;

export const getBatteryConfig = (power: number) =>
  power < LOW_POWER ? { image: lowBattery, color: Colors.ORANGE } : { image: battery, color: Colors.PRIMARY_2 };

type Props = {
  /** Percent. */
  power?: number;
  style?: StyleProp<ViewStyle>;
};

/** A machine's charge: the battery's outline with a bar in it. */
export function Battery({ power = 0, style }: Props) {
  const { image, color } = getBatteryConfig(power);
  // The bar stays inside the outline, whatever a unit reports.
  const charge = Math.min(100, Math.max(0, power));

  return (
    <View style={style} accessible accessibilityRole="image" accessibilityLabel={`電量 ${Math.round(charge)}%`}>
      <Image source={image} style={styles.outline} />
      <View
        testID="battery-charge"
        style={[styles.charge, { backgroundColor: color, width: (charge / 100) * FULL_WIDTH }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  outline: { width: 28, height: 15 },
  charge: { position: 'absolute', left: 4, top: 4, height: 7 },
});
