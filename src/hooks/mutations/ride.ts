import { refusalCode } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { invalidateEntries, overtakeLoads, removeEntries, writeEntry } from '@/api/queryClient';
import { LINE_PAY_TRADE_ID, MACHINE_COMMAND_TYPES } from '@/constants/app';
import { vehicleMessageTransform } from '@/hooks/fleet/machinePatches';
import { scooterMessageTransformQueue } from '@/hooks/fleet/scooterPatchQueue';
import { untilNobodyWaits } from '@/hooks/queries/appStart';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { changeRides, useIsUserFirstTimeRiding, useLastRentalLog } from '@/hooks/queries/rentalLogs';
import type { Scooter, Vehicle } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { RentalLog } from '@/models/rentalLog';
import { storage } from '@/platform/storage';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { endBooking, reloadBooking } from './booking';
import { defineMutation, useDefinedMutation } from './defineMutation';
import { rentReply, returnReply } from './lostRideAnswers';
import { lookLater, Unconfirmed } from './outcomeOf';
import { orCodeError, replyOf } from './replies';
import { RETURNING_MACHINE, reloadRides } from './rideCheckout';

type MachineIds = { type: MachineType; imei?: string; modemID?: string };

/** Changes the machine on the phone, so that a ride neither begins nor ends only with the next socket message. */
function patchMachine({ type, imei, modemID }: MachineIds, { scooter, vehicle }: { scooter: object; vehicle: object }) {
  if (type === 'VEHICLE') {
    if (modemID) vehicleMessageTransform({ key: modemID, transformData: vehicle });
  } else if (imei) {
    scooterMessageTransformQueue.push({ key: imei, transformData: scooter });
  }
}

/** The service may carry a rent out after the rider has heard that nobody knows: he has to learn that he pays. */
function lookForLateRide() {
  useLastRentalLog.fetch().catch(() => {
    // The next look may get through.
  });
}

type Rent = Partial<MachineIds> & { engineLicenseNumber?: string; reservationId?: number | null };

export const useRentMachine = defineMutation({
  call: ({ type = 'SCOOTER', imei, modemID, engineLicenseNumber, reservationId = null }: Rent, assertSameRider) =>
    rentReply(
      () => replyOf(machineApi[type].rentMachine({ imei, modemID, engineLicenseNumber, reservationId })),
      assertSameRider,
      { type, imei, modemID },
    ),
  onSuccess: (reply, { type = 'SCOOTER', imei, modemID }) => {
    const scooter = reply?.scooter;
    const accountId = scooter?.accountId ?? useUserStore.getState().user.auth.accountId;
    patchMachine(
      { type, imei: scooter?.imei ?? imei, modemID },
      { scooter: { accountId, scooterRentalLogId: scooter?.scooterRentalLogId }, vehicle: { accountId } },
    );
    if (scooter) {
      // A payment that is still open belongs to an earlier ride.
      void storage.removeItem(LINE_PAY_TRADE_ID);
      useMachinesStore.setState({ rentingScooterId: scooter.id });
    }
    endBooking();
    void invalidateEntries(useUserCurrentReservation.key());
    // Whether this is the rider's first ride has to be asked afresh.
    useUserStore.setState({ isFirstTimeRiding: null });
    removeEntries(useIsUserFirstTimeRiding.key());
  },
  onError: (error) => {
    if (error instanceof Unconfirmed) lookLater(lookForLateRide);
    return reloadBooking();
  },
  onSettled: reloadRides,
});

type Command = MachineIds & { accountId: number };

function sendCommand(command: 'LOCK' | 'UNLOCK' | 'LOCATION') {
  return ({ type, ...ids }: Command) =>
    replyOf(
      machineApi[type].fireCommandToMachine({ ...ids, commandType: MACHINE_COMMAND_TYPES[type][command] }),
      orCodeError,
    );
}

/** The service tells of on and off with the next load only; the renting card draws them from the log at once. */
function recordOnLatestRide(action: 'on' | 'off') {
  const withAction = (ride: RentalLogFields) => {
    const log = new RentalLog(ride);
    log.addOnOffActionsRecord(action);
    return { ...ride, onOffActionsRecord: log.onOffActionsRecord };
  };
  changeRides((rides) => {
    const latest = Math.max(...rides.map(({ lastRentalStartedAt }) => Number(lastRentalStartedAt)));
    const index = rides.findIndex(({ lastRentalStartedAt }) => Number(lastRentalStartedAt) === latest);
    return rides.map((ride, place) => (place === index ? withAction(ride) : ride));
  });
}

/** A command without an answer may have reached the machine: the service's log tells. */
function reloadRideIfUnanswered(error: unknown) {
  if (refusalCode(error) !== null) return;
  overtakeLoads(useLastRentalLog.key());
  useLastRentalLog.fetch().catch(() => {
    // The rider knows of the bad line; the card reads again when he comes back to it.
  });
}

export const useLockMachine = defineMutation({
  call: sendCommand('LOCK'),
  onSuccess: () => recordOnLatestRide('off'),
  onError: reloadRideIfUnanswered,
});

export const useUnlockMachine = defineMutation({
  call: sendCommand('UNLOCK'),
  onSuccess: () => recordOnLatestRide('on'),
  onError: reloadRideIfUnanswered,
});

export const useLocationMachine = defineMutation({ call: sendCommand('LOCATION') });

/** The photo and checkout screens go on with the machine that was given here, until the ride is paid. */
export function useReturnMachine(machine: Scooter | Vehicle | null | undefined) {
  return useDefinedMutation({
    onMutate: () => writeEntry(RETURNING_MACHINE, machine ?? null),
    call: ({ type, imei, modemID }: MachineIds, assertSameRider) =>
      returnReply(() => replyOf(machineApi[type].returnMachine({ imei, modemID })), assertSameRider, type),
    onSuccess: (reply, ids) => {
      patchMachine(ids, {
        scooter: { accountId: null, scooterRentalStationId: reply?.scooter?.scooterRentalStationId ?? null },
        vehicle: { accountId: null, rentalStationId: null },
      });
      useMachinesStore.setState({ rentingScooterId: null });
      // The largest answers of all: the bill and the way to pay come first.
      void untilNobodyWaits().then(() => refetchMachinesAndStations());
      reloadRides();
    },
    onError: () => writeEntry(RETURNING_MACHINE, null),
  });
}

export function useScoreRentalLog(type: MachineType) {
  return useDefinedMutation({
    call: async (score: { rentalLogId: number; rate: number }) => {
      await replyOf(machineApi[type].scoreRentalLog(score), orCodeError);
      return score;
    },
    onSuccess: ({ rentalLogId, rate }) => {
      // Scooter rides and e-motorbike rides are numbered apart.
      const isRated = ({ id, ModemID }: RentalLogFields) => id === rentalLogId && !!ModemID === (type === 'VEHICLE');
      changeRides((rides) => rides.map((ride) => (isRated(ride) ? { ...ride, satisfaction: rate } : ride)));
    },
  });
}
