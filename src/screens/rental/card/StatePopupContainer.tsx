/*
 * Lays out the card shared by the states of a booking and a ride: a clock, the machine with its
 * plate, lock and battery, an optional instruction and two buttons. The caller supplies the
 * clock's text and both actions. The areas and the log of where the machine has been go through
 * `RentCardSpecification`, which decides whether the buttons are there, whether one is disabled
 * and what instruction is shown. Both buttons record the same machine data under an id chosen by
 * `stateType` and their own type.
 */
import { Image, type StyleProp, StyleSheet, type TextStyle, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Battery } from '@/components/machine/Battery';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useLocationSpecificEFences } from '@/hooks/queries/queryHooks';
import type { Machine } from '@/models/machine';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { Colors } from '@/styles/colors';
import lock from '@/styles/images/icon_30px_lock_3x.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { type CardButtonType, RentCardSpecification } from './rentCardSpecification';

/**
 * `type` does two jobs: it picks the id under which the press is recorded, and it decides whether
 * an area disables the button.
 */
export type CardButton = { type: CardButtonType; text: string; onPress: () => void };

type Props = {
  /** Under which the buttons are recorded. */
  stateType: 'RESERVATION' | 'TAKE_OVER';
  vehicle: Machine;
  time: string;
  /**
   * Applied last, so a font size given here also wins over the smaller size for narrow phones.
   */
  timeStyle?: StyleProp<TextStyle>;
  isLocked?: boolean;
  left: CardButton;
  right: CardButton;
};

/**
 * `SIDE` and `BETWEEN` serve both the styles and the width of the buttons. If a style stops using
 * them, the two buttons no longer fill the row exactly.
 */
const SIDE = 20;
const BETWEEN = 12;
/**
 * Exclusive: a screen 360 wide keeps the large clock. On 359, "99:59" with five characters stays
 * large and "100:00" with six gets the smaller type.
 */
const NARROW = 360;

/** What a press on the card is recorded with. */
function payloadOf({ id, type, EngineLicenseNumber, accountId, ...machine }: Machine) {
  // A machine without an `imei` property gets neither key in its payload, rather than two
  // undefined ones.
  const ofScooter = 'imei' in machine ? { imei: machine.imei, scooterRentalLogId: machine.scooterRentalLogId } : {};
  return { id, type, EngineLicenseNumber, accountId, ...ofScooter };
}

/** The frame of the card: clock and machine, what its place demands, and two things to do. */
export function StatePopupContainer({ stateType, vehicle, time, timeStyle, isLocked = false, left, right }: Props) {
  const { width } = useWindowDimensions();
  const { data: eFences } = useLocationSpecificEFences();
  const statusLogs = useEFenceStatusStore(({ eFenceStatusLogs }) => eFenceStatusLogs);
  // Asked with the button types in their places, because parking is on the left in some states and
  // the rule follows the type, not the side.
  const { disabledLeftButton, disabledRightButton, isOperationButtonsVisible, instructionConfig } =
    RentCardSpecification.getStatePopupConfig(eFences, statusLogs, left.type, right.type);

  // From 100 minutes on the clock would push the plate number out of the narrowest phones.
  const isTight = time.length > 5 && width < NARROW;

  // Half of what the margins and the gap leave: on a screen 360 wide, (360 - 40 - 12) / 2 = 154
  // for each button.
  const buttonOf = ({ type, text, onPress }: CardButton, disabled: boolean) => ({
    id: BUTTON_ID.MODAL(stateType)[type],
    title: text,
    width: (width - 2 * SIDE - BETWEEN) / 2,
    disabled,
    payload: payloadOf(vehicle),
    onPress,
  });

  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Text style={[styles.time, isTight && styles.tight, timeStyle]}>{time}</Text>
        <View style={styles.machine}>
          {isLocked && <Image source={lock} style={styles.lock} accessibilityLabel="已上鎖" />}
          <Text style={styles.plate}>{vehicle.EngineLicenseNumber}</Text>
          {vehicle.power != null && <Battery power={vehicle.power} />}
        </View>
      </View>
      {instructionConfig.isVisible && <Text style={styles.instruction}>{instructionConfig.instruction}</Text>}
      {isOperationButtonsVisible && (
        <View style={styles.buttons}>
          <TrackedButton render={SecondButton} {...buttonOf(left, disabledLeftButton)} />
          <TrackedButton render={PrimaryButton} {...buttonOf(right, disabledRightButton)} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 12,
    paddingHorizontal: SIDE,
    paddingTop: 8,
    paddingBottom: Math.max(20, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  // As high as the larger clock of the last minute needs it: the buttons stay where they are.
  row: { minHeight: 78, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  time: { ...Typography.largeTitle2, color: Colors.PRIMARY_2, fontWeight: '700' },
  tight: { ...Typography.largeTitle },
  machine: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  lock: { width: 30, height: 30 },
  plate: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '700', flexShrink: 1 },
  instruction: {
    ...Typography.caption1,
    padding: 12,
    borderRadius: 8,
    overflow: 'hidden',
    color: Colors.WARN_ORANGE,
    backgroundColor: Colors.WARN_ORANGE_BACKGROUND,
  },
  buttons: { flexDirection: 'row', gap: BETWEEN },
});
