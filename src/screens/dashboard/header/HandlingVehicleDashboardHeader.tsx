/*
 * Turns the fences of the place and the logged fence states of the machine into one instruction,
 * and shows it above the map with the menu button. Both sources are subscribed to, so a change in
 * either works the instruction out anew.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { MapButton } from '@/components/MapButton';
import { useLocationSpecificEFences } from '@/hooks/queries/queryHooks';
import { SpecificEFenceSpecification } from '@/models/specificEFence';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import menuIcon from '@/styles/images/icon_menu.png';
import { CurrentSpecificEFenceInstruction } from './CurrentSpecificEFenceInstruction';

/** For riders with a machine: only what they need on the way. */
export function HandlingVehicleDashboardHeader({ onShowMenu = () => {} }: { onShowMenu?: () => void }) {
  const { data: eFences } = useLocationSpecificEFences();
  const logs = useEFenceStatusStore((state) => state.eFenceStatusLogs);
  const instruction = SpecificEFenceSpecification.getCurrentSpecificEFenceInstructionConfig(eFences, logs);
  // Without an instruction the menu button sits at 40; with the band on screen it moves up to 10.
  return (
    <View style={styles.layer} pointerEvents="box-none">
      <CurrentSpecificEFenceInstruction instruction={instruction} />
      <MapButton
        id={BUTTON_ID.MAIN.DISPLAY('menu')}
        accessibilityLabel="選單"
        icon={menuIcon}
        style={[styles.menu, { top: instruction ? 10 : 40 }]}
        onPress={onShowMenu}
      />
    </View>
  );
}

/**
 * The button is positioned absolutely and adds no height, so without minHeight the layer would
 * collapse when there is no band.
 */
const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, width: '100%', minHeight: 90 },
  menu: { position: 'absolute', left: 10, width: 60 },
});
