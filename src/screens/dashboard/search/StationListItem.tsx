/*
 * Draws one search result as a pressable row: picture, name, and small figures for machines, free
 * bays and distance. It gets plain values and works out the free bays itself, while the press goes
 * back to the list through `onSelectedStation`.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { MachineType } from '@/models/records/machine';
import { Colors } from '@/styles/colors';
import positionIcon from '@/styles/images/icon_30px_position_3x.png';
import arrow from '@/styles/images/icon_arrow_right_green.png';
import parkingIcon from '@/styles/images/icon_parking.png';
import scooterIcon from '@/styles/images/scooterIcon.png';
import defaultCover from '@/styles/images/stationDefaultCover.png';
import vehicleIcon from '@/styles/images/vehicleIcon.png';
import { Typography } from '@/styles/typography';
import { distanceLabel } from './stationSearch';

/**
 * Exported because the list computes row positions from it without measuring. The row's style has
 * to keep exactly this height, whatever the content.
 */
export const STATION_ROW_HEIGHT = 86;

type Props = {
  /**
   * Goes into the button's id and is not shown.
   */
  stationId: number;
  /**
   * Anything other than 'SCOOTER' gets the vehicle icon.
   */
  type: MachineType;
  title?: string;
  /**
   * Null and an empty string both lead to the default cover.
   */
  img?: string | null;
  /**
   * All bays, taken or not; the row shows what the machines leave over. With 3 bays and 2 machines
   * that is 1, and with 0 bays and 2 machines it stays at 0 instead of going negative.
   */
  parkingSpace?: number;
  availableAmount?: number;
  /** Metres; null: not known. */
  distance?: number | null;
  onSelectedStation: () => void;
};

/**
 * `accessible` joins icon and number into one element, so a screen reader says what the number
 * means instead of a bare figure.
 */
const Figure = ({ icon, what, text }: { icon: ImageSourcePropType; what: string; text: string | number }) => (
  <View style={styles.figure} accessible accessibilityLabel={`${what} ${text}`}>
    <Image source={icon} style={styles.icon} />
    <Text style={styles.text}>{text}</Text>
  </View>
);

/** One station of the search. */
export function StationListItem({
  stationId,
  type,
  title = '',
  img = null,
  parkingSpace = 0,
  availableAmount = 0,
  distance = 0,
  onSelectedStation,
}: Props) {
  // The default of 0 replaces an undefined distance but not null: null drops the figure, whereas 0
  // is shown as a real distance.
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.SELECT(`scooterStation_${stationId}`)}
      hitSlop={0}
      style={styles.row}
      onPress={onSelectedStation}
    >
      <Image source={img ? { uri: img } : defaultCover} style={styles.picture} />
      <View style={styles.facts}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <View style={styles.figures}>
          <Figure icon={type === 'SCOOTER' ? scooterIcon : vehicleIcon} what="可借車輛" text={availableAmount} />
          <Figure icon={parkingIcon} what="可停空位" text={Math.max(parkingSpace - availableAmount, 0)} />
          {distance !== null && <Figure icon={positionIcon} what="距離" text={distanceLabel(distance)} />}
        </View>
      </View>
      <Image source={arrow} style={styles.arrow} />
    </TrackedButton>
  );
}

/**
 * `overflow: 'hidden'` cuts the square picture to the row's rounded corners.
 */
const styles = StyleSheet.create({
  row: {
    height: STATION_ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
  },
  picture: { width: STATION_ROW_HEIGHT, height: STATION_ROW_HEIGHT },
  facts: { flex: 1, gap: 6, paddingLeft: 10 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  figures: { flexDirection: 'row', gap: 8 },
  figure: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  icon: { width: 16, height: 16 },
  text: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  arrow: { width: 20, height: 20, marginHorizontal: 6 },
});
