/*
 * Draws a coloured band across the top of the map with the icon, title and description of one
 * fence instruction. The caller works out which instruction applies; this component keeps no
 * state.
 */
import { Image, StyleSheet, View } from 'react-native';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import type { EFenceInstruction } from '@/models/specificEFence';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/** What has happened to the machine in this area, and what to do now. */
export function CurrentSpecificEFenceInstruction({ instruction = null }: { instruction?: EFenceInstruction | null }) {
  // Null means that there is nothing to tell, and then the band takes no room at all.
  if (!instruction) return null;
  const { icon, color, title, description } = instruction;
  // The alert role marks the band as urgent for screen readers.
  return (
    <View role="alert" style={[styles.band, { backgroundColor: color }]}>
      <Image source={icon} style={styles.icon} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <EvenText style={styles.description}>{description}</EvenText>
      </View>
    </View>
  );
}

/**
 * The texts take what the icon leaves, so a long description wraps within the band.
 */
const styles = StyleSheet.create({
  band: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    // Clear of the status bar; the texts also of the menu button.
    gap: 22,
    paddingTop: 50,
    paddingBottom: 12,
    paddingHorizontal: SIDE_MARGIN,
    ...Shadows.ON_MAP,
  },
  icon: { width: 36, height: 36 },
  texts: { flex: 1 },
  title: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '700' },
  description: { ...Typography.caption1, color: Colors.TEXT_BLACK },
});
