import type { MachineType, RentReply, RentRequest, ReturnReply, ReturnRequest } from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest, PaymentRecordRecord } from '@/models/records/payment';
import type { RentalImageReply, RentalLogRecord, RentalPhotoReply } from '@/models/records/rentalLog';
import type { OverallReservationRecord, ReservationRecord, ReservationRequest } from '@/models/records/reservation';
import type { EstimatedBillReply, RideBill } from '@/models/records/rideBill';
import type { Machine } from '../city/machines';
import { cancelReservation, currentReservations, reservationOf, reservationRow, reserve } from '../city/reservations';
import { bodyOf, numberParam, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { billOf } from '../riders/billing';
import { isUnpaid } from '../riders/contracts';
import { suspensionsOf, unpaidBillsOf } from '../riders/debts';
import { amountsOf, openTrade, refused, rideToPay, settleRide, tradeRow } from '../riders/payments';
import type { Rider } from '../riders/rider';
import { findRide, returnRide, rideRow, runningRide, startRide, unsettledRide } from '../riders/rides';
import { readPicture } from '../uploads';
import type { World } from '../world';
import { machineByUnit } from './city';

export const rides = subject();

const LOWEST_POWER = 15;
const HOUR_MS = 3_600_000;

function machineByPlate(c: ServiceContext, type: MachineType, plate: string | undefined): Machine {
  const machine = c.get('world').machines.find((candidate) => candidate.type === type && candidate.plate === plate);
  if (!machine) throw new Refusal('SCOOTER_NOT_FOUND');
  return machine;
}

/** Why the machine can't be had by this rider. */
function refuseMachine(world: World, rider: Rider, machine: Machine) {
  const { id } = rider.account;
  if (machine.accountId) throw new Refusal(machine.accountId === id ? 'RENTED_BY_ME' : 'RENTED_BY_OTHERS');
  const reservation = currentReservations(world).find((candidate) => candidate.machine === machine);
  if (reservation && reservation.accountId !== id) throw new Refusal('BOOKED_BY_OTHERS');
  if (!machine.isActive) throw new Refusal('SCOOTER_OUT_OF_SERVICE');
  if (machine.isOffline) throw new Refusal('SCOOTER_CONNECTION_DROPPED');
  if (machine.power < LOWEST_POWER) throw new Refusal('BATTERY_POWER_TOO_LOW');
}

/** Why the rider can't have any machine. */
function refuseRider(world: World, rider: Rider) {
  if (runningRide(rider)) throw new Refusal('ALREADY_RENT');
  if (suspensionsOf(world, rider).isSuspended) throw new Refusal('HAS_SUSPEND');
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
  if (machine.refuses?.book) throw new Refusal(machine.refuses.book);
  if (reservationOf(world, rider.account.id)) throw new Refusal('BOOKED');
  refuseMachine(world, rider, machine);
  refuseRider(world, rider);
  const reservation = reserve(world, machine, rider.account.id);
  rider.bookedAt.push({ id: reservation.id, at: reservation.createdAt });
  return c.json(reservationRow(reservation) satisfies ReservationRecord);
};
rides.post('/reservation/scooters-info', book('SCOOTER'));
rides.post('/reservation/vehicles-info', book('VEHICLE'));

rides.post('/reservation/cancel', (c) => {
  const reservation = reservationOf(c.get('world'), signedIn(c).account.id);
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
  const machine = machineByPlate(c, type, (await bodyOf<RentRequest>(c)).engineLicenseNumber);
  if (machine.refuses?.rent) throw new Refusal(machine.refuses.rent);
  refuseMachine(world, rider, machine);
  refuseRider(world, rider);
  const booked = reservationOf(world, rider.account.id);
  if (booked) cancelReservation(world, booked.machine);
  const ride = startRide(world, rider, machine);
  const { id, unit, accountId } = machine;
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
  const refusal = machine.refuses?.return;
  if (refusal) {
    // Once: the rider has to get rid of the machine in the end.
    machine.refuses = undefined;
    throw new Refusal(refusal);
  }
  returnRide(c.get('world'), rider, machine);
  const { id, type, stationId } = machine;
  return c.json(
    (type === 'SCOOTER' ? { scooter: { id, scooterRentalStationId: stationId } } : {}) satisfies ReturnReply,
  );
};
rides.post('/scooters-infos/return', giveBack);
rides.post('/vehicles-infos/return', giveBack);

/** The ride that a bill is for: the running one, else the one that waits for its payment. */
const billedRide = (rider: Rider) => runningRide(rider) ?? unsettledRide(rider);
const billOptions = (c: ServiceContext) => ({
  endedAt: Number(c.req.query('lastRentalEndedAtForCalculationMillis')) || undefined,
  userCouponId: Number(c.req.query('userCouponId')) || null,
});

const bill = (c: ServiceContext) => {
  const rider = signedIn(c);
  const ride = billedRide(rider);
  if (!ride) throw new Refusal('NO_RENTAL_LOG');
  const options = billOptions(c);
  // The payment names no coupon: it takes the one of the last bill.
  ride.userCouponId = options.userCouponId;
  const current = billOf(c.get('world'), rider, ride, options);
  if (ride.endedAt) ride.bill = current;
  return c.json(current satisfies RideBill);
};
rides.get('/scooters-infos/bill', bill);
rides.get('/vehicles-infos/bill', bill);
rides.get('/scooters-infos/estimate-bill', (c) => {
  const rider = signedIn(c);
  const ride = billedRide(rider);
  const reply: EstimatedBillReply = ride
    ? billOf(c.get('world'), rider, ride, billOptions(c))
    : { error: 'NO_RENTAL_LOG' };
  return c.json(reply);
});

const REFUSED_CARD = '0002';

const checkout = async (c: ServiceContext) => {
  const rider = signedIn(c);
  const request = await bodyOf<CheckoutRequest>(c);
  const ride = rideToPay(rider, request);
  if (!ride) return c.json(refused('RENTAL_LOG_NOT_FOUND'));
  const card = rider.cards.find(({ id }) => id === request.selectedCard);
  const { amount } = amountsOf(c.get('world'), rider, ride, request);
  if (amount > 0 && !card) return c.json(refused('CARD_NOT_FOUND'));
  if (amount > 0 && card?.lastFour === REFUSED_CARD) return c.json(refused('PAYMENT_FAILED', '交易失敗，請洽發卡銀行'));
  const result = settleRide(c.get('world'), rider, ride, request, 'creditCard');
  return c.json({ success: true, result } satisfies CheckoutReply);
};
rides.post('/scooters-infos/checkout-with-creditcard', checkout);
rides.post('/vehicles-infos/checkout', checkout);

rides.post('/scooters-infos/checkout-with-line-pay', async (c) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const request = await bodyOf<CheckoutRequest>(c);
  const ride = rideToPay(rider, request);
  if (!ride) return c.json(refused('RENTAL_LOG_NOT_FOUND'));
  const { amount, pointsToDeduct } = amountsOf(world, rider, ride, request);
  if (amount === 0) {
    settleRide(world, rider, ride, request, 'linePay');
    return c.json({ success: true, result: { amount, pointsToDeduct } } satisfies CheckoutReply);
  }
  const { tradeId } = openTrade(world, rider, {
    tradeType: 'Ride',
    amount,
    redirectUrl: request.frontendRedirectUrl,
    details: { scooterRentalLogId: ride.id },
    settle: () => void (ride.isPaid || settleRide(world, rider, ride, request, 'linePay')),
  });
  const payment_url = `${worldAddress(c)}web/line-pay/${tradeId}`;
  return c.json({
    success: true,
    result: { amount, pointsToDeduct, rec_trade_id: tradeId, payment_url },
  } satisfies CheckoutReply);
});
rides.get('/payment-records/self/:tradeId', (c) => {
  const trade = signedIn(c).trades.find(({ tradeId }) => tradeId === c.req.param('tradeId'));
  return trade ? c.json(tradeRow(trade) satisfies PaymentRecordRecord) : c.body('');
});

rides.get('/rental-logs/get-rental-logs-by-account', (c) => {
  const rider = signedIn(c);
  return c.json(rider.rides.map((ride) => rideRow(rider, ride)) satisfies RentalLogRecord[]);
});
rides.get('/rental-logs/get-last-rental-log-by-account', (c) => {
  const rider = signedIn(c);
  return c.json(rider.rides.slice(-1).map((ride) => rideRow(rider, ride)) satisfies RentalLogRecord[]);
});

const rate = (c: ServiceContext) => {
  const ride = signedIn(c).rides.find(({ id }) => id === numberParam(c, 'id'));
  if (ride) ride.satisfaction = numberParam(c, 'rate');
  return c.json({});
};
rides.patch('/scooter-rental-log/satisfaction/:id/:rate', rate);
rides.patch('/rental-logs/satisfaction/:id/:rate', rate);

rides.post('/account-rental-images/upload', async (c) => {
  const rider = signedIn(c);
  const id = await readPicture(c);
  const ride = billedRide(rider);
  if (ride) ride.returnPhotoId = id;
  return c.json({ raw: { id } } satisfies RentalImageReply);
});
rides.post('/account-rental-images/find-by-rental-id', (c) => {
  signedIn(c);
  const id = findRide(c.get('world'), Number(c.req.query('rentalId')))?.ride.returnPhotoId;
  return c.json({ link: id ? `${worldAddress(c)}web/pictures/${id}` : null } satisfies RentalPhotoReply);
});
