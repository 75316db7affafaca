import { randomUUID } from 'node:crypto';
import type { MachineType } from '@/models/records/machine';
import type {
  CheckoutReply,
  CheckoutRequest,
  PaymentRecordDetails,
  PaymentRecordRecord,
} from '@/models/records/payment';
import { RidePlan } from '@/models/ridePlan';
import { newId } from '../ids';
import type { World } from '../world';
import { billOf } from './billing';
import type { Rider } from './rider';
import { isSettled, type Ride, unsettledRide } from './rides';

/** A LINE Pay payment: its page may be left, and paid later. Nothing is taken or booked before. */
export type Trade = Pick<PaymentRecordRecord, 'id' | 'tradeType' | 'tradeCategory' | 'isSuccess'> & {
  tradeId: string;
  amount: number;
  details: PaymentRecordDetails;
  /** Where the rider goes on, paid or not. */
  redirectUrl: string;
  /** False once it can no longer be booked, for one thing because it was paid another way: then its page takes nothing. */
  isOpen: () => boolean;
  /** Books what the page said, whatever has changed since it was opened. */
  settle: () => PaymentRecordDetails | undefined;
};

/** Money taken from the rider: what for, and its id. */
export type Charge = {
  what: 'ride' | 'contract' | 'instalment' | 'extraRides' | 'topUp' | 'damages' | 'fine';
  id: number;
  amount: number;
  payType: 'creditCard' | 'linePay';
  at: string;
};

export function charge(rider: Rider, { amount, ...charged }: Omit<Charge, 'at'>) {
  if (amount > 0) rider.charges.push({ ...charged, amount, at: new Date().toISOString() });
}

/** Every payment by card fails with it. */
const REFUSED_CARD = '0002';
export const isRefusedCard = (card: { lastFour: string } | undefined) => card?.lastFour === REFUSED_CARD;

export function openTrade(
  world: World,
  rider: Rider,
  { redirectUrl = '../appLink', ...trade }: Pick<Trade, 'tradeType' | 'amount' | 'settle'> & Partial<Trade>,
): Trade {
  const opened: Trade = {
    details: {},
    tradeCategory: null,
    isOpen: () => true,
    ...trade,
    redirectUrl,
    id: newId(world),
    tradeId: randomUUID(),
    isSuccess: false,
  };
  rider.trades.push(opened);
  return opened;
}

export function payTrade(trade: Trade) {
  if (trade.isSuccess || !trade.isOpen()) return;
  trade.details = { ...trade.details, ...trade.settle() };
  trade.isSuccess = true;
}

export const tradeRow = ({ id, tradeType, tradeCategory, details, isSuccess }: Trade): PaymentRecordRecord => ({
  id,
  tradeType,
  tradeCategory,
  details: JSON.stringify(details),
  isSuccess,
});

export const findTrade = (world: World, tradeId: string) =>
  world.riders.flatMap(({ trades }) => trades).find((trade) => trade.tradeId === tradeId);

/** The returned ride that a checkout is for, or why it can't be paid. */
export function rideToPay(
  rider: Rider,
  type: MachineType,
  { rentalLogId }: Partial<CheckoutRequest>,
): Ride | CheckoutReply {
  const ride = rentalLogId
    ? rider.rides.find((candidate) => candidate.type === type && candidate.id === rentalLogId)
    : unsettledRide(rider);
  if (!ride?.endedAt) return refused('NO_RENTAL_LOG');
  return isSettled(ride) ? refused('ALREADY_PAID') : ride;
}

export const refused = (error: string, bankMessage?: string): CheckoutReply => ({
  success: false,
  result: { error, ...(bankMessage && { paymentStatus: { bank_result_msg: bankMessage } }) },
});

/**
 * `pointsToDeduct` is below 0 when the rider owes coins: they are paid along with the ride. A free return pays nothing,
 * and so no coins either.
 */
export function priceOfRide(
  world: World,
  rider: Rider,
  ride: Ride,
  { useRavoCoin, extraFee }: Partial<CheckoutRequest>,
) {
  const bill = billOf(world, rider, ride);
  if (bill.isSpecialReturnWithoutAnyPayment) return { bill, amount: 0, pointsToDeduct: 0 };
  const total = (bill.rentalCost ?? 0) + (extraFee ?? 0);
  const pointsToDeduct = useRavoCoin ? Math.min(rider.account.points, total) : 0;
  return { bill, amount: total - pointsToDeduct, pointsToDeduct };
}

export function settleRide(
  world: World,
  rider: Rider,
  ride: Ride,
  request: Partial<CheckoutRequest>,
  { bill, amount, pointsToDeduct }: ReturnType<typeof priceOfRide>,
  payType: Charge['payType'],
) {
  const card = rider.cards.find(({ id }) => id === request.selectedCard);
  const { prime: _, ...checkoutParams } = request;
  // An old plan's own bill charges the ride, and takes no coins.
  const isChargedByPlan = new RidePlan(bill.ridePlan).isDeprecatedRidePlan;
  ride.bill = {
    ...bill,
    points: isChargedByPlan ? 0 : pointsToDeduct,
    checkoutParams,
    payType,
    ...(payType === 'creditCard' && card && { cardType: card.cardType, lastFour: card.lastFour }),
  };
  const waiting = JSON.parse(rider.meta.get('renting_machine')?.metaValue ?? '{}');
  if (waiting.type === ride.type && waiting.rentalLogId === ride.id) rider.meta.delete('renting_machine');
  if (isChargedByPlan) return { amount, pointsToDeduct };
  ride.isPaid = true;
  ride.charged = amount;
  charge(rider, { what: 'ride', id: ride.id, amount, payType });
  const coupon = rider.coupons.find(({ id }) => id === bill.userCoupon?.id);
  if (coupon) coupon.isApplied = true;
  spendMinutes(rider, ride);
  if (pointsToDeduct > 0) ride.transactionLogId = spendCoins(world, rider, ride, pointsToDeduct);
  rider.account.points -= pointsToDeduct;
  return { amount, pointsToDeduct };
}

/** Of the plan that runs, as far as the ride's bill took them. */
export function spendMinutes(rider: Rider, { bill }: Ride) {
  const used = bill?.remainingMinutesToBeAppliedToTotalTimeCeilMin ?? 0;
  if (rider.plan && rider.plan.id === bill?.userRidePlanId)
    rider.plan = { ...rider.plan, remainingMinutes: (rider.plan.remainingMinutes ?? 0) - used };
}

/** Books coins that have paid for a ride, and answers the record's id. */
export function spendCoins(world: World, rider: Rider, ride: Ride, points: number, at = Date.now()) {
  const id = newId(world);
  rider.transactions.push({
    id,
    accountId: rider.account.id,
    type: 'Deduct',
    points,
    amount: 0,
    cash: 0,
    description: null,
    EngineLicenseNumber: ride.plate,
    deviceType: ride.model,
    createdAt: new Date(at).toISOString(),
  });
  return id;
}
