import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { readEntry } from '@/api/queryClient';
import { useBill } from '@/hooks/queries/bills';
import { isScooterRentalLog } from '@/hooks/queries/rideStations';
import { rowsOf } from '@/hooks/queries/rowsOf';
import type { MachineType, RentReply, ReturnReply } from '@/models/records/machine';
import type { RentalLogRecord } from '@/models/records/rentalLog';
import { useMachinesStore } from '@/stores/machinesStore';
import type { AssertSameRider } from './defineMutation';
import { outcomeOf } from './outcomeOf';

type MachineIds = { type: MachineType; imei?: string; modemID?: string };

/** Also what a return is refused with that has gone through before. */
const RIDE_IS_OVER = 'NO_RENTAL_LOG';

/**
 * The reply to a rent or a return; where none came, the one that the rider's last ride gives. The service may have done
 * its work all the same, and the rider would go on paying for a machine that he has left, or never come to pay.
 */
const replyOrRide = <Reply extends { scooter?: object }>(
  send: () => Promise<Reply>,
  type: MachineType,
  assertSameRider: AssertSameRider,
  replyFrom: (ride: RentalLogRecord) => Reply | null,
) =>
  outcomeOf<Reply>({
    assertSameRider,
    send: async () => {
      const reply = await send();
      // A scooter's reply names the scooter; an empty one says nothing. E-motorbikes have no more to say.
      if (type === 'SCOOTER' && !reply?.scooter) throw new ErrorRecord({ error: UNHANDLED });
      return reply;
    },
    // Not by its query: when this fails too, one dialog is enough.
    look: async () => {
      for (const ride of await rowsOf(nestApi.getAccountLastRentalLogs())) {
        const reply = replyFrom(ride);
        if (reply) return reply;
      }
      return null;
    },
    mayBeDone: (code) => code === RIDE_IS_OVER,
  });

const typeOf = (ride: RentalLogRecord): MachineType => (isScooterRentalLog(ride) ? 'SCOOTER' : 'VEHICLE');

/** Whether a ride now runs on this very machine. */
export function rentReply(send: () => Promise<RentReply>, assertSameRider: AssertSameRider, machine: MachineIds) {
  return replyOrRide(send, machine.type, assertSameRider, (ride) => {
    if (ride.lastRentalEndedAt || typeOf(ride) !== machine.type) return null;
    if (machine.type === 'VEHICLE') return ride.ModemID && ride.ModemID === machine.modemID ? {} : null;
    const scooter = useMachinesStore.getState().scooters.find(({ imei }) => imei === machine.imei);
    if (!scooter?.id || scooter.id !== ride.scootersInfoId) return null;
    const accountId = ride.accountId ?? null;
    return { scooter: { id: scooter.id, imei: scooter.imei, accountId, scooterRentalLogId: ride.id } };
  });
}

/** Whether the ride of the bill, which was made out just before the return, has ended. */
export function returnReply(send: () => Promise<ReturnReply>, assertSameRider: AssertSameRider, type: MachineType) {
  return replyOrRide(send, type, assertSameRider, (ride) => {
    const bill = readEntry(useBill.key());
    const billedId = type === 'VEHICLE' ? bill?.rentalLogId : bill?.scooterRentalLogId;
    if (!ride.lastRentalEndedAt || typeOf(ride) !== type || ride.id !== billedId) return null;
    return ride.scootersInfoId
      ? { scooter: { id: ride.scootersInfoId, scooterRentalStationId: ride.endStationId } }
      : {};
  });
}
