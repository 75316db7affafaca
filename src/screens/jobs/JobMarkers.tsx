/*
 * Draws a spot of the jobs map as a round badge with its number of offers, in other colours while
 * it is selected. The container ties the badge to a map pin and gives the whole spot back when the
 * pin is pressed.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import type { JobSpot } from '@/models/jobClusters';
import { MapPin } from '@/platform/map';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

const ClusterJobMarker = ({ jobCount = 0, isSelected = false }: { jobCount?: number; isSelected?: boolean }) => (
  <View style={[styles.badge, isSelected ? styles.selected : styles.unselected]}>
    <Text style={[styles.count, isSelected && styles.selectedCount]}>{jobCount}筆</Text>
  </View>
);

/**
 * memo compares these by identity, so a pin is skipped only with the same spot object and the same
 * onPress; a handler made anew on each render would undo that. The pin's look, such as "12 true",
 * names the two values that the badge draws.
 */
type Props = { spot: JobSpot; isSelected: boolean; onPress: (spot: JobSpot) => void };

/** Dozens come and go whenever the map rests: those that stay are not rendered again. */
export const JobMarkerContainer = memo(({ spot, isSelected, onPress }: Props) => (
  <MapPin place={spot.place} look={`${spot.jobCount} ${isSelected}`} onPress={() => onPress(spot)}>
    <ClusterJobMarker jobCount={spot.jobCount} isSelected={isSelected} />
  </MapPin>
));

/**
 * A radius of 28 is more than half of 54 or 55, so both badges are circles.
 */
const styles = StyleSheet.create({
  badge: { alignItems: 'center', justifyContent: 'center', borderRadius: 28 },
  selected: { width: 54, height: 54, backgroundColor: Colors.PRIMARY_2 },
  unselected: {
    width: 55,
    height: 55,
    borderWidth: 3,
    borderColor: Colors.PRIMARY_1,
    backgroundColor: Colors.LIGHT_GREEN_6,
  },
  count: { ...Typography.caption2, color: Colors.PRIMARY_2, fontWeight: '700' },
  selectedCount: { color: Colors.WHITE },
});
