/*
 * Draws a white label that floats over a lesson's map: a small orange tag, then the text the
 * caller passes in. The box is taken out of the layout and centred across its parent, while the
 * caller's style says how high it sits. Touches go through it to the map, and on Android a screen
 * reader politely announces a changed text.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';

/** Over a lesson's map: what to do there, or what it shows. */
export function MapHint({ text, style }: { text: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.box, style]} pointerEvents="none" accessibilityLiveRegion="polite">
      <Text style={styles.tag}>小提示</Text>
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    ...Shadows.ON_MAP,
  },
  tag: {
    ...Typography.caption1,
    paddingHorizontal: 8,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: Colors.LIGHT_ORANGE,
    color: Colors.BLACK,
    fontWeight: '500',
  },
  text: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
});
