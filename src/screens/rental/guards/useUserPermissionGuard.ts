import { useRef, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { HINT_MESSAGES } from '@/constants/hints';
import { useAnHourReservations, useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { useUserPermissionHandler } from '@/hooks/useUserPermissionHandler';
import type { Machine } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { useUserStore } from '@/stores/userStore';
import { type Coordinate, computeDistance } from '@/utils/geo';
import { BOOK_GUARDS, type GuardResult, judge, RENT_GUARDS } from './rentGuards';
import { useUserUnCheckoutChecker } from './useUserUnCheckoutChecker';

/** Asks for the permission and proves it with a fix. The rider has been told when there is none. */
const isLocated = () => useUserStore.getState().user.checkHasLocationPermission();
const NOT_LOCATED: GuardResult = { isValid: false };

/** Loads the entry afresh; what it held before serves when that fails. */
const renewed = async <Data>(read: Promise<Data>, known: () => Data | undefined) => read.catch(known);

async function kilometresTo({ latitude, longitude }: Coordinate) {
  const fix = await renewed(useGeoLocation.fetch(), () => readEntry(useGeoLocation.key()));
  // Nobody knows where the rider is: then it is too far.
  return computeDistance(latitude, longitude, fix?.coords.latitude || 0, fix?.coords.longitude || 0);
}

/** What is checked before a machine is booked or rented. Guards show nothing: the caller hands the code to the hint. */
export function useUserPermissionGuard() {
  const accountId = useUserStore(({ user }) => user.id);
  const { getUserPermissionHandlerAfterRefetch: refreshRider, isVehicleLicenseVerified } =
    useUserPermissionHandler(accountId);
  const checkout = useUserUnCheckoutChecker();
  const latestCheckout = useRef(checkout);
  latestCheckout.current = checkout;

  // The search for the first fix counts too: it can take 15 seconds indoors.
  const [running, setRunning] = useState(0);
  const covered = async (check: () => Promise<GuardResult>) => {
    setRunning((count) => count + 1);
    try {
      return await check();
    } finally {
      setRunning((count) => count - 1);
    }
  };

  return {
    isFetching: running > 0,
    netInfoGuard: () => ({ isValid: !useNetInfoStore.getState().netInfo.isDisconnected }),

    permissionGuard: (rentingMachine: Machine | null) =>
      covered(async () => {
        if (!(await isLocated())) return NOT_LOCATED;
        const rider = await refreshRider();
        return judge(RENT_GUARDS, { rider, rentingMachine, isCheckedOut: latestCheckout.current.isValid });
      }),

    bookGuard: (rentingMachine: Machine | null, station: Coordinate) =>
      covered(async () => {
        if (!(await isLocated())) return NOT_LOCATED;
        const kilometres = await kilometresTo(station);
        const anHourReservations = await renewed(useAnHourReservations.fetch(), () =>
          readEntry(useAnHourReservations.key()),
        );
        return judge(BOOK_GUARDS, { rentingMachine, anHourReservations, kilometres });
      }),

    vehicleLicenseGuard: (type: MachineType) =>
      covered(async () =>
        type === 'SCOOTER' || (await isVehicleLicenseVerified())
          ? { isValid: true, message: '' }
          : { isValid: false, message: HINT_MESSAGES.HAS_NO_EM_QUALIFICATION },
      ),
  };
}
