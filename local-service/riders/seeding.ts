import type { AccountRecord } from '@/models/records/account';
import { daysFromNow, PLAN_COUPON, TOP_UP_COUPON } from '../catalogue/coupons';
import { contractById } from '../catalogue/plans';
import type { Machine } from '../city/machines';
import type { World } from '../world';
import { addContract, draftContract, type OwnedContract } from './contracts';
import { holdCoupon } from './past';
import type { Rider } from './rider';
import { startRide, switchMachine } from './rides';

export const MINUTE_MS = 60_000;
export const HOUR_MS = 3_600_000;
export const DAY_MS = 86_400_000;
export const ago = (ms: number) => Date.now() - ms;

/** A rider of every world. Without more said, everything is in order: verified, with a card and four coupons. */
export type Situation = {
  name: string;
  about: string;
  account?: Partial<AccountRecord>;
  /** The rider whose phone number this one has too. */
  samePhoneAs?: string;
  prepare?: (world: World, rider: Rider) => void;
};

/** Riders by their heading on the start page. */
export type Situations = Record<string, Situation[]>;

/**
 * A machine that stands free; seeded riders take them in the fleet's order. Scooters are of an old model: the new one is
 * taught to its riders before they get to see anything else.
 */
export function freeMachine(world: World, type: Machine['type'], scooterModel = 'c5'): Machine {
  const machine = world.machines.find(
    (candidate) =>
      candidate.type === type &&
      candidate.accountId === null &&
      !candidate.refuses &&
      !world.reservations.has(candidate),
  );
  if (!machine) throw new Error(`No ${type} is free.`);
  if (type === 'SCOOTER') machine.model = scooterModel;
  return machine;
}

/** Switched on as soon as it was rented. */
export function ride(world: World, rider: Rider, type: Machine['type'], minutes: number) {
  const machine = freeMachine(world, type);
  const startedAt = ago(minutes * MINUTE_MS);
  startRide(world, rider, machine, startedAt);
  switchMachine(world, rider, machine, 'on', startedAt);
  return machine;
}

export function contract(world: World, rider: Rider, contractId: number, startAt: number): OwnedContract {
  const record = contractById(contractId);
  if (!record) throw new Error(`No contract ${contractId}.`);
  const owned = draftContract(world, rider, record, { startAt });
  addContract(rider, owned);
  holdPlanCoupons(world, rider);
  return owned;
}

/** For a plan and for more minutes, once each. After a ride the app counts their last hours down. */
export function holdPlanCoupons(world: World, rider: Rider) {
  for (const couponId of [PLAN_COUPON, TOP_UP_COUPON]) {
    if (rider.coupons.some((held) => held.couponId === couponId)) continue;
    holdCoupon(world, rider, couponId, { usableEnd: daysFromNow(2) });
  }
}

export function removeCards(rider: Rider) {
  rider.cards = [];
  rider.account.selectedCreditCardId = null;
}
