/*
 * Answers the requests with which a rider books, rents and returns a scooter or vehicle, and keeps
 * the photo taken at a return. Booking and renting go through the same two checks, one on the
 * machine and one on the rider, and change the world only after both have passed; a failed check
 * leaves by a thrown Refusal. The shared state is the world in the request's context, with its
 * machines, reservations and riders. A booking isn't needed before a rental, but a rental uses up
 * the one that the rider has.
 */
import type { MachineType, RentReply, RentRequest, ReturnReply, ReturnRequest } from '@/models/records/machine';
import type { RentalImageReply, RentalPhotoReply } from '@/models/records/rentalLog';
import type { OverallReservationRecord, ReservationRecord, ReservationRequest } from '@/models/records/reservation';
import type { Machine } from '../city/machines';
import { cancelReservation, currentReservations, reservationOf, reservationRow, reserve } from '../city/reservations';
import { bodyOf, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { isUnpaid } from '../riders/contracts';
import { suspensionsOf, unpaidBillsOf } from '../riders/debts';
import type { Rider } from '../riders/rider';
import { billedRide, findRide, returnAsBilled, runningRide, startRide, unsettledRide } from '../riders/rides';
import { readPicture } from '../uploads';
import type { World } from '../world';
import { machineByUnit } from './city';

export const rides = subject();

const LOWEST_POWER = 15;
const HOUR_MS = 3_600_000;

/**
 * The type has to fit as well as the plate: a vehicle's plate sent to the scooter route ends in
 * SCOOTER_NOT_FOUND, the code that serves both types.
 */
function machineByPlate(c: ServiceContext, type: MachineType, plate: string | undefined): Machine {
  const machine = c.get('world').machines.find((candidate) => candidate.type === type && candidate.plate === plate);
  if (!machine) throw new Refusal('SCOOTER_NOT_FOUND');
  return machine;
}

/** Why the machine can't be had by this rider. */
function refuseMachine(world: World, rider: Rider, machine: Machine) {
  const { id } = rider.account;
  // The order of the checks decides which reason the rider gets: a machine that is both rented and
  // offline is reported as rented.
  if (machine.accountId) throw new Refusal(machine.accountId === id ? 'RENTED_BY_ME' : 'RENTED_BY_OTHERS');
  const reservation = currentReservations(world).find((candidate) => candidate.machine === machine);
  // The rider's own reservation passes, or nobody could rent the machine that they booked.
  if (reservation && reservation.accountId !== id) throw new Refusal('BOOKED_BY_OTHERS');
  if (!machine.isActive) throw new Refusal('SCOOTER_OUT_OF_SERVICE');
  if (machine.isOffline) throw new Refusal('SCOOTER_CONNECTION_DROPPED');
  // The limit itself is enough: a machine at 15 can be had, one at 14 can't.
  if (machine.power < LOWEST_POWER) throw new Refusal('BATTERY_POWER_TOO_LOW');
}

/** Why the rider can't have any machine. */
function refuseRider(world: World, rider: Rider) {
  if (runningRide(rider)) throw new Refusal('ALREADY_RENT');
  if (suspensionsOf(world, rider).isSuspended) throw new Refusal('HAS_SUSPEND');
  // An unsettled ride stops only riders whose meta has 'renting_machine'; for others the check
  // goes on to the unpaid bills.
  if (unsettledRide(rider) && rider.meta.has('renting_machine')) throw new Refusal('HAS_UNCHECKOUT_MACHINE');
  const { hasUnpaidScooterRideResult, hasUnpaidVehicleRideResult } = unpaidBillsOf(world, rider);
  if (hasUnpaidScooterRideResult.hasUnpaidScooterRide || hasUnpaidVehicleRideResult.hasUnpaidVehicleRide) {
    throw new Refusal('HAS_UNPAID_RIDE');
  }
  if (rider.contracts.some(isUnpaid)) throw new Refusal('HAS_UNPAID_USER_CONTRACT');
}

const book = (type: MachineType) => async (c: ServiceContext) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const machine = machineByPlate(c, type, (await bodyOf<ReservationRequest>(c)).engineLicenseNumber);
  // A refusal set on the machine comes before the regular checks and stays set, unlike the one for
  // a return.
  if (machine.refuses?.book) throw new Refusal(machine.refuses.book);
  // Has to be asked apart from refuseMachine, which lets the rider's own reservation through:
  // without this line a rider could book a second time.
  if (reservationOf(world, rider.account.id)) throw new Refusal('BOOKED');
  refuseMachine(world, rider, machine);
  refuseRider(world, rider);
  const reservation = reserve(world, machine, rider.account.id);
  // Kept on the rider besides the reservation itself, because the list of the last hour's bookings
  // reads it from here.
  rider.bookedAt.push({ id: reservation.id, at: reservation.createdAt });
  return c.json(reservationRow(reservation) satisfies ReservationRecord);
};
rides.post('/reservation/scooters-info', book('SCOOTER'));
rides.post('/reservation/vehicles-info', book('VEHICLE'));

rides.post('/reservation/cancel', (c) => {
  const reservation = reservationOf(c.get('world'), signedIn(c).account.id);
  // Having nothing to cancel is no error; the answer is the same empty object.
  if (reservation) cancelReservation(c.get('world'), reservation.machine);
  return c.json({});
});
/** Empty, not "{}", when there is none. */
rides.get('/reservation/current', (c) => {
  const reservation = reservationOf(c.get('world'), signedIn(c).account.id);
  return reservation ? c.json(reservationRow(reservation) satisfies ReservationRecord) : c.body('');
});
rides.get('/reservation/overall-current', (c) => {
  const scooters = currentReservations(c.get('world')).filter(({ machine }) => machine.type === 'SCOOTER');
  return c.json(
    scooters.map(({ machine, expired }) => ({
      scootersInfoId: machine.id,
      expired,
    })) satisfies OverallReservationRecord[],
  );
});
// Lists the bookings of the last 3,600,000 ms: one made 59 minutes ago is in, one made 61 minutes
// ago is out. Times are kept in milliseconds and leave as ISO text.
rides.get('/reservation/self-anhour', (c) =>
  c.json(
    signedIn(c)
      .bookedAt.filter(({ at }) => at > Date.now() - HOUR_MS)
      .map(({ id, at }) => ({ id, createdAt: new Date(at).toISOString() })),
  ),
);

const rent = (type: MachineType) => async (c: ServiceContext) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const { imei, modemID, reservationId } = await bodyOf<RentRequest>(c);
  const machine = machineByUnit(c, imei ?? modemID);
  if (machine.refuses?.rent) throw new Refusal(machine.refuses.rent);
  refuseMachine(world, rider, machine);
  refuseRider(world, rider);
  const booked = reservationOf(world, rider.account.id);
  // The id is optional, but one that is sent has to be that of the rider's current reservation.
  // With reservation 1005 in place, 1004 is refused, while a request without an id goes on.
  if (reservationId && reservationId !== booked?.id) throw new Refusal('NO_RESERVATION_TO_PICKUP');
  // Comes after the last check, so a refused rental leaves the booking in place. It is dropped
  // even if it was for another machine than the one being rented.
  if (booked) cancelReservation(world, booked.machine);
  const ride = startRide(world, rider, machine);
  const { id, unit, accountId } = machine;
  // The route's type shapes the reply, not the machine's; vehicles get an empty object.
  return c.json(
    (type === 'SCOOTER'
      ? { scooter: { id, imei: unit, accountId, scooterRentalLogId: ride.id } }
      : {}) satisfies RentReply,
  );
};
rides.post('/scooters-infos/new-rent', rent('SCOOTER'));
rides.post('/vehicles-infos/new-rent', rent('VEHICLE'));

const giveBack = async (c: ServiceContext) => {
  const rider = signedIn(c);
  const { imei, modemID } = await bodyOf<ReturnRequest>(c);
  const machine = machineByUnit(c, imei ?? modemID);
  // Read before the line below clears the whole refuses object, which takes any refusals for
  // booking and renting with it.
  const refusal = machine.refuses?.return;
  if (refusal) {
    // Once: the rider has to get rid of the machine in the end.
    machine.refuses = undefined;
    throw new Refusal(refusal);
  }
  returnAsBilled(c.get('world'), rider, machine);
  const { id, type, stationId } = machine;
  return c.json(
    (type === 'SCOOTER' ? { scooter: { id, scooterRentalStationId: stationId } } : {}) satisfies ReturnReply,
  );
};
rides.post('/scooters-infos/return', giveBack);
rides.post('/vehicles-infos/return', giveBack);

rides.post('/account-rental-images/upload', async (c) => {
  const rider = signedIn(c);
  const id = await readPicture(c);
  const ride = billedRide(rider);
  // Without a billed ride the picture is still kept and its id answered, but no ride points to it.
  if (ride) ride.returnPhotoId = id;
  return c.json({ raw: { id } } satisfies RentalImageReply);
});
rides.post('/account-rental-images/find-by-rental-id', (c) => {
  signedIn(c);
  const type = c.req.query('type') as MachineType;
  const id = findRide(c.get('world'), type, Number(c.req.query('rentalId')))?.ride.returnPhotoId;
  return c.json({ link: id ? `${worldAddress(c)}web/pictures/${id}` : null } satisfies RentalPhotoReply);
});
