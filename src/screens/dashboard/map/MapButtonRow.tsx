import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { Colors } from '@/styles/colors';
import positionIcon from '@/styles/images/icon_30px_position_3x.png';
import helpIcon from '@/styles/images/icon_question_report_primary.png';

/** The row at the bottom of the map: help, what the rider came for, and back to where he is. */
export function MapButtonRow({ children, onRelocate }: { children: ReactNode; onRelocate: () => void }) {
  const { goToHelpCenter } = useGoToHelpCenter();
  return (
    <View style={styles.row} pointerEvents="box-none">
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.HELP_CENTER_SCREEN)}
        accessibilityLabel="幫助中心"
        style={styles.box}
        onPress={() => goToHelpCenter()}
      >
        <Image source={helpIcon} style={styles.icon} />
      </TrackedButton>
      <View style={styles.main}>{children}</View>
      <TrackedButton
        id={BUTTON_ID.MAIN.RELOCATE}
        accessibilityLabel="回到我的位置"
        style={styles.box}
        onPress={onRelocate}
      >
        <Image source={positionIcon} style={styles.icon} />
      </TrackedButton>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingHorizontal: 20 },
  box: {
    width: 50,
    height: 50,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    boxShadow: `0px 2px 8px ${Colors.PRIMARY_2_OPACITY30}`,
  },
  icon: { width: 30, height: 30 },
  // On the narrowest phones it gives way to its neighbours.
  main: { width: 200, flexShrink: 1 },
});
