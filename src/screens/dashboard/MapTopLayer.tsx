import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Where the topmost piece begins. */
export const MAP_TOP = 55;

/** For what stands along the top of a map, from above to below. It covers the map, but takes presses on its pieces only. */
export const MapTopLayer = ({ isInFront = false, children }: { isInFront?: boolean; children: ReactNode }) => (
  <View style={[styles.layer, isInFront && styles.inFront]} pointerEvents="box-none">
    {children}
  </View>
);

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, paddingTop: MAP_TOP, alignItems: 'center' },
  inFront: { zIndex: 1 },
});
