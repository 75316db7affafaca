/*
 * Draws a ring, with a filled dot in its middle when selected, from its props alone.
 */
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';

type Props = { isSelected: boolean; selectedColor?: string; unselectedColor?: string; unselectedWidth?: number };

/** Shows whether its row is chosen; the row takes the presses. */
export function RadioRing({
  isSelected,
  selectedColor = Colors.LIGHT_PRIMARY_1,
  unselectedColor = Colors.LIGHT_GRAY_7,
  unselectedWidth = 1,
}: Props) {
  // The border lies inside the box of 20, so growing from 1 to 2 does not shift the row. It leaves
  // 16 inside, enough for the dot of 10.
  const border = isSelected
    ? { borderWidth: 2, borderColor: selectedColor }
    : { borderWidth: unselectedWidth, borderColor: unselectedColor };
  return (
    <View style={[styles.ring, border]}>
      {isSelected && <View style={[styles.dot, { backgroundColor: selectedColor }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
