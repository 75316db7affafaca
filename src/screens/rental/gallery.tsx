/*
 * Offers two samples for the gallery: a booking shortly before it runs out, and the photo
 * information in four states. Both are drawn from fixed values, with callbacks that do nothing, so
 * no ride or service is needed to see them.
 */
import { ScrollView, View } from 'react-native';
import type { Sample } from '@/components/gallery/sample';
import { Scooter } from '@/models/machine';
import { ReservationState } from './card/ReservationState';
import { TakePhotoInfo } from './returnPhoto/TakePhotoInfo';

const nothing = () => {};
const scooter = new Scooter({ id: 1, imei: '1', EngineLicenseNumber: 'RS-0001', power: 40 });
const NOW = Date.parse('2024-05-01T08:00:00Z');

/**
 * The booking began 255 seconds before `now`; of the 300 it lasts, 45 are left.
 */
const LastMinute = () => (
  <View style={{ flex: 1, justifyContent: 'flex-end' }}>
    <ReservationState
      now={NOW}
      vehicle={scooter}
      startedRentedAt={NOW - 255_000}
      onShowCancelReservationModal={nothing}
      onQrCodeDecode={nothing}
      onBookedTimeout={nothing}
    />
  </View>
);

/**
 * `as const` keeps the names as literal types, which `type` needs instead of plain strings.
 */
const PhotoStates = () => (
  <ScrollView>
    {(['NONE', 'TAKEN_PHOTO', 'NO_TAKEN', 'FAILED_TO_TAKE'] as const).map((type) => (
      <TakePhotoInfo key={type} type={type} onNavigate={nothing} />
    ))}
  </ScrollView>
);

/** Parts of these screens in states that are hard to reach. */
export const rentalSamples: Sample[] = [
  { name: 'A booking in its last minute', group: 'rental', render: LastMinute },
  { name: 'Photo of the return', group: 'rental', render: PhotoStates },
];
