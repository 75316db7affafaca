/*
 * Keeps the bookings of a world in a map keyed by the machine object, so a machine has one booking
 * at most. Booking and cancelling a scooter is also published to the sockets, while other machines
 * change silently. Nothing here runs on a timer: outdated bookings leave the map when
 * `currentReservations` is called, which `reservationOf` does too.
 */
import type { ReservationRecord } from '@/models/records/reservation';
import type { ScooterReservationCanceled, ScooterReserved } from '@/models/records/socket';
import { newId } from '../ids';
import type { World } from '../world';
import type { Machine } from './machines';

const HOLDS_MS = 5 * 60_000;

export type Reservation = { id: number; machine: Machine; accountId: number; createdAt: number; expired: number };

/** Every map shows a booked scooter as taken. */
export function reserve(world: World, machine: Machine, accountId: number, createdAt = Date.now()): Reservation {
  const reservation = { id: newId(world), machine, accountId, createdAt, expired: createdAt + HOLDS_MS };
  // A second booking of the same machine replaces the first, whoever held it.
  world.reservations.set(machine, reservation);
  if (machine.type === 'SCOOTER') {
    const data: ScooterReserved = { imei: machine.unit, expired: reservation.expired };
    world.sockets.publish('scooterReserved__any', data);
  }
  return reservation;
}

export function cancelReservation(world: World, machine: Machine) {
  // The delete comes first, so other vehicles are released as well. Only a scooter that really was
  // booked causes a frame.
  if (!world.reservations.delete(machine) || machine.type !== 'SCOOTER') return;
  const data: ScooterReservationCanceled = { imei: machine.unit };
  world.sockets.publish('scooterReservationCanceled__any', data);
}

/** The reservations that still hold. Apps free the others by their own clock, without a frame. */
export function currentReservations(world: World): Reservation[] {
  for (const { machine, expired } of world.reservations.values()) {
    // A Map allows entries to be deleted while it is being walked.
    if (expired < Date.now()) world.reservations.delete(machine);
  }
  return [...world.reservations.values()];
}

export const reservationOf = (world: World, accountId: number) =>
  currentReservations(world).find((reservation) => reservation.accountId === accountId);

/**
 * `createdAt` becomes an ISO string, but `expired` stays in milliseconds.
 */
export const reservationRow = ({ id, machine, createdAt, expired }: Reservation): ReservationRecord => ({
  id,
  type: machine.type,
  ...(machine.type === 'SCOOTER' ? { scootersInfoId: machine.id, imei: machine.unit } : { vehiclesInfoId: machine.id }),
  EngineLicenseNumber: machine.plate,
  createdAt: new Date(createdAt).toISOString(),
  expired,
  isPickUp: false,
});
