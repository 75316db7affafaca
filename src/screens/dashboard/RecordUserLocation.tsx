import { useEffect } from 'react';
import { useRecordUserLocation } from '@/hooks/mutations/mutationHooks';
import { useUserStore } from '@/stores/userStore';
import type { Coordinate } from '@/utils/geo';
import { useLatest } from '@/utils/useLatest';

type Props = {
  /** Position, ride and booking are known, or as good as they will be. */
  isEnabledRecord?: boolean;
  isBookingMachine?: boolean;
  isRentingMachine?: boolean;
  location?: { coords: Partial<Coordinate> };
};

/** Tells the service where the rider is and what he is doing, once each time he comes to the app. */
export function RecordUserLocation({
  isEnabledRecord = false,
  isBookingMachine = false,
  isRentingMachine = false,
  location,
}: Props) {
  const isRecorded = useUserStore((state) => state.isAlreadyRecordedLocationWhenActive);
  const { mutate: record } = useRecordUserLocation();
  const latest = useLatest({ isBookingMachine, isRentingMachine, location, record });

  useEffect(() => {
    if (isRecorded || !isEnabledRecord) return;
    const now = latest.current;
    const { latitude, longitude } = now.location?.coords ?? {};
    if (useUserStore.getState().user.auth.accountId && latitude && longitude) {
      const status = now.isBookingMachine ? 'reserving' : now.isRentingMachine ? 'renting' : 'idle';
      now.record({ status, latitude, longitude });
    }
    useUserStore.setState({ isAlreadyRecordedLocationWhenActive: true });
  }, [isRecorded, isEnabledRecord]);
  return null;
}
