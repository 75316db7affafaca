import type { MachineType } from '@/models/records/machine';
import type { OnOffAction, RentalLogRecord } from '@/models/records/rentalLog';
import type { RideBill } from '@/models/records/rideBill';
import { changeMachine } from '../city/changes';
import type { Machine } from '../city/machines';
import { cancelReservation } from '../city/reservations';
import { metresBetween, nearestStation } from '../city/stations';
import { Refusal } from '../context';
import { newId } from '../ids';
import type { World } from '../world';
import { billOf } from './billing';
import { type Rider, setMeta } from './rider';

export type Ride = {
  id: number;
  type: MachineType;
  machineId: number;
  unit: string;
  plate: string;
  model: string;
  startStationId: number;
  endStationId: number | null;
  /** Milliseconds. */
  startedAt: number;
  endedAt: number | null;
  /** When its bill was last asked for while it ran. */
  billedAt?: number;
  /** Oldest first. The first one is the rent itself, as an "off": the rider has yet to switch the machine on. */
  actions: OnOffAction[];
  /** Set at the return, settled at the payment. */
  bill: RideBill | null;
  userCouponId: number | null;
  /** Rides under an old plan never are: the plan's own bill charges them. */
  isPaid: boolean;
  /** What the rider has paid, coins left out. */
  charged?: number;
  satisfaction: number | null;
  returnPhotoId: number | null;
  /** The coin record of what the rider's coins have paid. */
  transactionLogId?: number;
};

const FARTHEST_RETURN_METRES = 1000;
const LONGEST_RETURN_MS = 2 * 60_000;

/** Scooter rides and e-motorbike rides are numbered apart. */
export function findRide(world: World, type: MachineType, id: number) {
  for (const rider of world.riders) {
    const ride = rider.rides.find((candidate) => candidate.type === type && candidate.id === id);
    if (ride) {
      const machine = world.machines.find(
        ({ type, id: machineId }) => type === ride.type && machineId === ride.machineId,
      );
      return { rider, ride, machine };
    }
  }
  return undefined;
}

export const runningRide = (rider: Rider) => rider.rides.find(({ endedAt }) => endedAt === null);
/** The rider has gone through its checkout. */
export const isSettled = ({ isPaid, bill }: Ride) => isPaid || !!bill?.checkoutParams;
export const isOwed = (ride: Ride) => ride.endedAt !== null && !isSettled(ride) && !!ride.bill?.rentalCost;
/** Returned, and the app has not gone through the checkout yet. */
export const unsettledRide = (rider: Rider) =>
  rider.rides.findLast((ride) => ride.endedAt !== null && !isSettled(ride));

export function startRide(world: World, rider: Rider, machine: Machine, startedAt = Date.now()): Ride {
  const createdAt = new Date(startedAt).toISOString();
  const ride: Ride = {
    id: newId(world),
    type: machine.type,
    machineId: machine.id,
    unit: machine.unit,
    plate: machine.plate,
    model: machine.model,
    startStationId: machine.stationId ?? 1,
    endStationId: null,
    startedAt,
    endedAt: null,
    actions: [{ type: 'off', createdAt }],
    bill: null,
    userCouponId: null,
    isPaid: false,
    satisfaction: null,
    returnPhotoId: null,
  };
  rider.rides.push(ride);
  cancelReservation(world, machine);
  changeMachine(world, machine, {
    accountId: rider.account.id,
    rideId: ride.id,
    stationId: null,
    lastRentalStartedAt: createdAt,
    lastPowerOffAt: null,
  });
  return ride;
}

/** A ride ends, and costs, what its last bill said. That has to be fresh: the rider may have ridden on. */
export function returnAsBilled(world: World, rider: Rider, machine: Machine) {
  const billedAt = runningRide(rider)?.billedAt;
  if (billedAt && Date.now() - billedAt > LONGEST_RETURN_MS) throw new Refusal('還車時間過長，請重新還車');
  return returnRide(world, rider, machine, billedAt);
}

export function returnRide(world: World, rider: Rider, machine: Machine, endedAt = Date.now()) {
  const ride = runningRide(rider);
  if (!ride || ride.machineId !== machine.id || ride.type !== machine.type) throw new Refusal('NO_RENTAL_LOG');
  const stations = machine.type === 'SCOOTER' ? world.scooterStations : world.vehicleStations;
  const station = nearestStation(stations, machine);
  if (metresBetween(station, machine) > FARTHEST_RETURN_METRES) {
    throw new Refusal('Can not return, because of distance between too far');
  }
  ride.endedAt = endedAt;
  ride.endStationId = station.id;
  ride.bill = billOf(world, rider, ride);
  setMeta(rider, 'renting_machine', { type: machine.type, id: machine.id, rentalLogId: ride.id });
  changeMachine(world, machine, {
    accountId: null,
    // A scooter goes on naming its last ride, by which the next rider finds the photo of its return.
    ...(machine.type === 'VEHICLE' && { rideId: null }),
    stationId: station.id,
    latitude: station.latitude,
    longitude: station.longitude,
  });
  return ride;
}

export function switchMachine(
  world: World,
  rider: Rider,
  machine: Machine,
  type: OnOffAction['type'],
  at = Date.now(),
) {
  const ride = runningRide(rider);
  if (ride?.machineId !== machine.id || ride.type !== machine.type) throw new Refusal('NO_RENTAL_LOG');
  const createdAt = new Date(at).toISOString();
  ride.actions.push({ type, createdAt });
  changeMachine(world, machine, { lastPowerOffAt: type === 'off' ? createdAt : null });
}

const isoOrNull = (at: number | null) => (at === null ? null : new Date(at).toISOString());

export const rideRow = (rider: Rider, ride: Ride): RentalLogRecord => ({
  id: ride.id,
  accountId: rider.account.id,
  // Only scooter rides have the first member at all: apps tell the kinds apart by it.
  ...(ride.type === 'SCOOTER' ? { scootersInfoId: ride.machineId } : { ModemID: ride.unit }),
  engineLicenseNumber: ride.plate,
  startStationId: ride.startStationId,
  endStationId: ride.endStationId,
  lastRentalStartedAt: new Date(ride.startedAt).toISOString(),
  lastRentalEndedAt: isoOrNull(ride.endedAt),
  onOffActionsRecord: JSON.stringify(ride.actions),
  bill: ride.bill && JSON.stringify(ride.bill),
  cost: ride.charged ?? ride.bill?.rentalCost ?? 0,
  isPaid: ride.isPaid,
  transactionLogId: ride.transactionLogId ?? null,
  satisfaction: ride.satisfaction,
  createdAt: new Date(ride.startedAt).toISOString(),
});

/** The ride that a bill is for: requests name none, so it is the latest, paid or not. */
export const billedRide = ({ rides }: Rider) =>
  rides.reduce<Ride | undefined>(
    (latest, ride) => (latest && latest.startedAt > ride.startedAt ? latest : ride),
    undefined,
  );
