import type { RequestError } from '@/api/errorRecord';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { HINT_MODAL_MAP } from '@/components/dialogs/hintMap';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useLocationMachine, useRentMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { useIsUserFirstTimeRiding } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useUserPermissionHandler } from '@/hooks/useUserPermissionHandler';
import type { Machine } from '@/models/machine';
import { NavigationService } from '@/navigation/NavigationService';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { useRestoringReservationStatusStore } from '@/stores/reservationRestoringStore';
import { showToast } from '@/stores/toastStore';
import { useUserStore } from '@/stores/userStore';
import { machineIdsOf } from '../machineIds';
import { rentRefusalDialog } from './rentRefusal';
import type { ScanUse } from './scanUses';

type RentOutcome =
  | 'RENTED'
  /** Nothing was rented, and a dialog of the scanner tells why. */
  | 'DIALOG'
  /** Nothing was rented. A notice, or a dialog that is not the scanner's, tells why. */
  | 'TOLD'
  /** The rider has left in the meantime. */
  | 'LEFT';

type Dialog = DialogEntry<'onRefetchReservation'>;

/** Licence, a word to the machine, then the rent. */
export function useRentFoundMachine(use: ScanUse, addModal: (dialog: Dialog) => void) {
  const isShown = useIsShown();
  const accountId = useUserStore(({ user }) => user.id);
  const { isVehicleLicenseVerified } = useUserPermissionHandler(accountId);
  const locating = useLocationMachine();
  const renting = useRentMachine();
  const firstRide = useIsUserFirstTimeRiding();
  const track = useTrackUserLogAndCustomEvent('Navigate');

  const show = (dialog: Dialog): RentOutcome => {
    addModal(dialog);
    return 'DIALOG';
  };
  const tell = async (failure: unknown): Promise<RentOutcome> => {
    const dialog = await rentRefusalDialog(failure);
    if (!isShown.current) return 'LEFT';
    if (dialog) return show(dialog);
    const words = use.wordsFor(failure as RequestError);
    if (words) showToast(words);
    else tellRider(failure);
    return 'TOLD';
  };

  /** `hasAsked`: whether the service was asked for the rent at all. */
  const rent = async (machine: Machine): Promise<{ outcome: RentOutcome; hasAsked: boolean }> => {
    const before = (outcome: RentOutcome) => ({ outcome, hasAsked: false });
    if (accountId === null) return before(show(HINT_MODAL_MAP.HAS_NO_LOGIN));
    if (use.asksForLicence && machine.type === 'VEHICLE' && !(await isVehicleLicenseVerified())) {
      return before(show(HINT_MODAL_MAP.HAS_NO_EM_QUALIFICATION));
    }
    const ids = machineIdsOf(machine);
    // Of the booking as it is now: it may run out while the machine answers.
    const request = use.rentRequest(machine);
    try {
      await locating.mutateAsync({ ...ids, accountId });
    } catch (failure) {
      return before(await tell(failure));
    }
    // Nobody is given a machine after they have left.
    if (!isShown.current) return before('LEFT');

    const reply = renting.mutateAsync({ ...ids, ...request });
    track({
      fromPage: NavigationService.getCurrentRouteName(),
      toPage: ScreenNames.DASHBOARD_SCREEN,
      toPageParams: { source: use.source, isOnboard: firstRide.data ?? false },
    });
    try {
      const imei = (await reply)?.scooter?.imei;
      const { restoringScooterReservationStatus: reservations } = useRestoringReservationStatusStore.getState();
      if (imei && use.source === 'reservation') reservations?.restoreSpecificScooterReservationStatus(imei);
      return { outcome: 'RENTED', hasAsked: true };
    } catch (failure) {
      return { outcome: await tell(failure), hasAsked: true };
    }
  };

  return {
    rent,
    isUnlocking: locating.isLoading || renting.isLoading,
    isRented: renting.isSuccess,
    isLoading: firstRide.isLoading,
  };
}
