import { useRef, useState } from 'react';
import { type HintCode, hintOf, readForHint } from '@/components/dialogs/hintMap';
import { tellRider } from '@/components/tellRider';
import { useBookMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { Machine } from '@/models/machine';
import type { Station } from '@/models/station';
import { showAlert } from '@/platform/alert';
import type { GuardResult } from '../rental/guards/rentGuards';
import { useUserPermissionGuard } from '../rental/guards/useUserPermissionGuard';
import type { Booking } from './station/StationInfoBottomSheet';

type Options = {
  rentingMachine: Machine | null;
  onHint: (code: HintCode | null) => void;
  /** The booking is on its way. */
  onSent: () => void;
};

/** The checks before a ride or a booking, and the booking itself: one run at a time, from the press to its outcome. */
export function useBookingRoad({ rentingMachine, onHint, onSent }: Options) {
  const { netInfoGuard, permissionGuard, vehicleLicenseGuard, bookGuard } = useUserPermissionGuard();
  const { mutateAsync: book } = useBookMachine();
  const isShown = useIsShown();
  const isRunning = useRef(false);
  const [isBusy, setIsBusy] = useState(false);

  const alone = async (road: () => Promise<boolean>) => {
    if (isRunning.current) return false;
    isRunning.current = true;
    setIsBusy(true);
    try {
      return await road();
    } finally {
      isRunning.current = false;
      setIsBusy(false);
    }
  };

  /** Whether the rider may go on. One who has left the map meanwhile may not. */
  const passes = async (guard: Promise<GuardResult>) => {
    const { isValid, message } = await guard;
    if (!isShown.current) return false;
    onHint(message || null);
    return isValid;
  };

  const mayRent = async () => {
    if (netInfoGuard().isValid) return passes(permissionGuard(rentingMachine));
    showAlert({ title: '您目前為離線狀態', message: '提醒您，若要租借 ravo vava，則需保持上線狀態。' });
    return false;
  };

  const send = async (booking: Booking) => {
    onSent();
    try {
      await book(booking);
      return true;
    } catch (error) {
      const hint = hintOf(error);
      if (hint) await readForHint(hint);
      if (hint && isShown.current) onHint(hint);
      else tellRider(error);
      return false;
    }
  };

  return {
    isBusy,
    rentGuard: () => alone(mayRent),
    /** The station is that of the press: the map may have moved on before the checks are done. */
    bookMachine: (booking: Booking, station: Station) =>
      alone(
        async () =>
          (await mayRent()) &&
          (booking.type !== 'VEHICLE' || (await passes(vehicleLicenseGuard(booking.type)))) &&
          (await passes(bookGuard(rentingMachine, station))) &&
          send(booking),
      ),
  };
}
