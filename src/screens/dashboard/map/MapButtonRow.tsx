import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { HelpButton, RelocateButton } from '@/components/MapButton';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { SIDE_MARGIN } from '@/styles/space';

/** The row at the bottom of the map: help, what the rider came for, and back to where he is. */
export function MapButtonRow({ children, onRelocate }: { children: ReactNode; onRelocate: () => void }) {
  const { goToHelpCenter } = useGoToHelpCenter();
  return (
    <View style={styles.row} pointerEvents="box-none">
      <HelpButton onPress={() => goToHelpCenter()} />
      <View style={styles.main}>{children}</View>
      <RelocateButton onPress={onRelocate} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingHorizontal: SIDE_MARGIN },
  // On the narrowest phones it gives way to its neighbours.
  main: { width: 200, flexShrink: 1 },
});
