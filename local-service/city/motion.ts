/*
 * Moves a simulated city forward, one `tick` at a time. Machines wander between stations as trips
 * kept in `world.trips`: `startTrip` adds one, and `ride` moves it step by step and removes it on
 * arrival. On slower beats of the same tick counter, ridden machines lose charge, a flat battery
 * is replaced, and a scooter is booked and later released. `stir` is a separate way in, which
 * changes many machines in one call. Changes to a machine go through `changeMachine`, and the
 * draws come from `world.random`, so adding or reordering a `pick` alters what follows.
 */
import { pick } from '../random';
import { findRide } from '../riders/rides';
import type { World } from '../world';
import { changeMachine } from './changes';
import type { Machine } from './machines';
import { cancelReservation, reserve } from './reservations';
import { stationsOfTown } from './stations';

/** Riders who only exist as an account id on a machine. */
const PASSERS_BY = 900_000;
/**
 * `tick` also uses this number to choose whose turn it is, so a trip moves about once in six
 * ticks.
 */
const TRIPS_AT_ONCE = 6;
const STEPS_OF_A_TRIP = 12;

export type Trip = { machine: Machine; toStationId: number; stepsLeft: number };

const stationsFor = (world: World, machine: Machine) =>
  machine.type === 'SCOOTER' ? world.scooterStations : world.vehicleStations;

/**
 * A machine on a trip carries an account id, so it is not free and cannot be picked for a second
 * trip, a booking or a battery change.
 */
const isFree = (world: World, machine: Machine) =>
  machine.accountId === null && machine.isActive && !machine.refuses && !world.reservations.has(machine);

function startTrip(world: World) {
  const machine = pick(world.random, world.machines);
  // An unlucky draw is not repeated; this tick simply starts no trip.
  if (!isFree(world, machine) || machine.power < 30) return;
  const stations = stationsFor(world, machine);
  const from = stations.find(({ id }) => id === machine.stationId);
  const to = pick(world.random, stationsOfTown(stations, from));
  world.trips.push({ machine, toStationId: to.id, stepsLeft: STEPS_OF_A_TRIP });
  // The null station marks a machine as under way. `stir` relies on it to leave trips alone.
  changeMachine(world, machine, { accountId: PASSERS_BY + machine.id, stationId: null });
}

function ride(world: World, trip: Trip) {
  const to = stationsFor(world, trip.machine).find(({ id }) => id === trip.toStationId);
  if (!to) return;
  const { machine, stepsLeft } = trip;
  const isThere = stepsLeft <= 1;
  // Dividing what remains by the steps left gives equal steps: 1/12 of the way first, then 1/11 of
  // the remaining 11/12. With one step left the machine lands exactly on the station.
  changeMachine(world, machine, {
    latitude: machine.latitude + (to.latitude - machine.latitude) / stepsLeft,
    longitude: machine.longitude + (to.longitude - machine.longitude) / stepsLeft,
    power: Math.max(1, machine.power - 1),
    ...(isThere ? { accountId: null, stationId: to.id } : {}),
  });
  trip.stepsLeft -= 1;
  if (isThere) world.trips.splice(world.trips.indexOf(trip), 1);
}

/** What a signed-in rider rides loses charge, as long as it is switched on. */
function drainRidden(world: World) {
  for (const rider of world.riders) {
    const running = rider.rides.find(({ endedAt }) => endedAt === null);
    // A ride whose last action is "off" costs no charge.
    if (!running || running.actions.at(-1)?.type === 'off') continue;
    const machine = findRide(world, running.type, running.id)?.machine;
    // The drain stops at 20.
    if (machine && machine.power > 20) changeMachine(world, machine, { power: machine.power - 1 });
  }
}

function changeBattery(world: World) {
  const empty = world.machines.find((machine) => machine.power < 25 && isFree(world, machine));
  if (empty) changeMachine(world, empty, { power: 98 });
}

/** One second of the city: a handful of frames at most, the same ones in every world of that name. */
export function tick(world: World) {
  world.ticks += 1;
  if (world.trips.length < TRIPS_AT_ONCE && world.ticks % 2) startTrip(world);
  const trip = world.trips[world.ticks % TRIPS_AT_ONCE];
  if (trip) ride(world, trip);
  if (world.ticks % 20 === 0) drainRidden(world);
  if (world.ticks % 15 === 0) changeBattery(world);
  // Booked at ticks 10, 40, 70 and released at 25, 55, 85, so a booking lasts about 15 ticks.
  if (world.ticks % 30 === 10) {
    const machine = pick(world.random, world.machines);
    if (machine.type === 'SCOOTER' && isFree(world, machine)) reserve(world, machine, PASSERS_BY + machine.id);
  }
  if (world.ticks % 30 === 25) {
    const taken = [...world.reservations.values()].find(({ accountId }) => accountId >= PASSERS_BY);
    if (taken) cancelReservation(world, taken.machine);
  }
}

/** Of so many changes one takes a machine from its station or brings it back. */
const NUMBER_CHANGES_EVERY = 10;

/** A busy city: that many machines tell something new, most of them only their charge. */
export function stir(world: World, changes: number) {
  for (let count = 0; count < changes; count += 1) {
    const machine = pick(world.random, world.machines);
    // Taken while still at a station: this is how `stir` itself leaves a machine, unlike a trip.
    const isPassedBy = machine.accountId !== null && machine.accountId >= PASSERS_BY && machine.stationId !== null;
    if (!isFree(world, machine) && !isPassedBy) continue;
    const power = machine.power > 30 ? machine.power - 1 : 98;
    // With 20 changes only counts 0 and 10 can take a machine. One already taken gets its account
    // cleared instead.
    const isTaken = count % NUMBER_CHANGES_EVERY === 0 && !isPassedBy;
    changeMachine(world, machine, { power, accountId: isTaken ? PASSERS_BY + machine.id : null });
  }
}
