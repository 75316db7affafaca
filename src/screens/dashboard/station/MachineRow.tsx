/*
 * Draws one machine as a row: its picture, then its facts, then a booking button if the parent
 * passes a handler. The row keeps no state; what it shows comes from the machine, from
 * `getVehicleInfo` for its model, and from the photo button, which does its own reading. Battery,
 * model tag and photo link drop out when their value is missing, while the picture's space and the
 * plate's text stay.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Battery } from '@/components/machine/Battery';
import { VehicleModelTag } from '@/components/machine/VehicleModelTag';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { Machine } from '@/models/machine';
import { getVehicleInfo } from '@/models/vehicleModelInfo';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { ShowLastRentalPictureButton } from './ShowLastRentalPictureButton';

type Props = {
  machine: Machine;
  /** Without it there is no button: the rider rides or has booked already. */
  onBook?: () => void;
};

/** One machine that can be rented at a station. */
export function MachineRow({ machine, onBook }: Props) {
  // The ride id below asks `machine.type` and not this `type`: testing the destructured copy would
  // not narrow `machine` itself for TypeScript.
  const { type, power, VehicleModel: model } = machine;
  // A missing plate becomes an empty text, since the photo button and the labels need a string.
  const plate = machine.EngineLicenseNumber ?? '';
  // E-motorbikes don't name their last ride.
  const lastRideId = machine.type === 'SCOOTER' ? machine.scooterRentalLogId : null;
  // No `modelName` means no tag. A missing `image` still leaves its 70 by 70 space, so the facts
  // of the rows stay in line.
  const { image, modelName } = getVehicleInfo(model);

  // The `!= null` tests let a zero through: an empty battery is still drawn. With a plain `power
  // &&` a 0 would be rendered as bare text outside `Text`, which React Native refuses.
  return (
    <View style={styles.row}>
      <Image source={image ?? undefined} resizeMode="contain" style={styles.picture} />
      <View style={styles.facts}>
        {power != null && <Battery power={power} />}
        <View style={styles.name}>
          <Text style={styles.plate}>{plate}</Text>
          {modelName !== undefined && (
            <VehicleModelTag vehicleModel={model ?? ''} containerStyle={styles.tag} textStyle={styles.model} />
          )}
        </View>
        {lastRideId != null && (
          <ShowLastRentalPictureButton
            type={type}
            rentalLogId={lastRideId}
            engineLicenseNumber={plate}
            renderLoading={() => <Text style={styles.loading}>讀取還車照片...</Text>}
            render={() => <Text style={styles.link}>查看照片</Text>}
          />
        )}
      </View>
      {onBook && (
        <TrackedButton
          id={BUTTON_ID.MAIN.BOOKING}
          accessibilityLabel={`預約 ${plate}`}
          style={styles.book}
          onPress={onBook}
        >
          <Text style={styles.bookText}>預約</Text>
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * `facts` takes the width that is left, which holds the button at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  picture: { width: 70, height: 70 },
  facts: { flex: 1, alignItems: 'flex-start', gap: 4 },
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
  plate: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  tag: { paddingHorizontal: 8, borderRadius: 5, backgroundColor: Colors.LIGHT_GRAY },
  model: { ...Typography.caption2, color: Colors.TEXT_BLACK },
  loading: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  link: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
  book: {
    width: 72,
    height: 44,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.PRIMARY_2,
  },
  bookText: { ...Typography.text, color: Colors.WHITE, fontWeight: '500' },
});
