import { deviceTypeMap } from '@/constants/machines';
import { readJson } from '../jsonField';
import type { MachineType } from '../records/machine';
import type { CheckoutReply } from '../records/payment';
import type { RidePlanRecord } from '../records/plan';
import type { RideBill } from '../records/rideBill';
import type { RentalLog } from '../rentalLog';
import { RidePlan } from '../ridePlan';

/** Scooter rides and e-motorbike rides are numbered apart. */
export type RideKey = { type: MachineType; id: number };

type Machine = { type: MachineType; imei?: string | null; ModemID?: string | null };

export type RideToPay = RideKey & {
  bill: RideBill;
  log: RentalLog | undefined;
  machine: Machine;
  /** Only the latest ride can still take another coupon: the service's bill requests name no ride. */
  isLatest: boolean;
  /** Left unpaid earlier, and opened from the history. */
  isUnpaidBill: boolean;
};

const keyOfLog = (log: Pick<RentalLog, 'id' | 'isVehicle'>): RideKey => ({
  type: log.isVehicle ? 'VEHICLE' : 'SCOOTER',
  id: log.id,
});

export function keyOfBill(bill: RideBill | null | undefined): RideKey | null {
  if (bill?.scooterRentalLogId) return { type: 'SCOOTER', id: bill.scooterRentalLogId };
  if (bill?.rentalLogId) return { type: deviceTypeMap[bill.deviceType ?? ''] ?? 'VEHICLE', id: bill.rentalLogId };
  return null;
}

const isSameRide = (a: RideKey | null, b: RideKey | null) => !!a && !!b && a.type === b.type && a.id === b.id;

export const findRide = (logs: readonly RentalLog[], ride: RideKey) =>
  logs.find((log) => isSameRide(keyOfLog(log), ride));

type Known = {
  /** Of the route, when the history has opened the checkout. */
  asked: RideKey | null;
  /** The bill that was loaded last: perhaps that of another ride. */
  lastBill: RideBill | null | undefined;
  /** The machine that was returned last. */
  returned: Machine | null | undefined;
  logs: readonly RentalLog[];
  latest: RentalLog | undefined;
};

/**
 * Which ride a checkout is for: the one asked for, else that of the bill, since right after a return the logs may be
 * older, else the latest. Null: there is none, or nobody knows what it costs.
 */
export function rideToPay({ asked, lastBill, returned, logs, latest }: Known): RideToPay | null {
  const billed = keyOfBill(lastBill);
  const ride = asked ?? billed ?? (latest ? keyOfLog(latest) : null);
  if (!ride) return null;

  const log = findRide(logs, ride);
  const isOfLastBill = isSameRide(ride, billed);
  const isLatest = latest ? isSameRide(ride, keyOfLog(latest)) || (isOfLastBill && !log) : true;
  const bill = isOfLastBill && isLatest ? lastBill : log?.billObject;
  if (!bill) return null;
  const isReturned = isOfLastBill && returned?.type === ride.type;
  return {
    ...ride,
    bill,
    log,
    machine: {
      type: ride.type,
      imei: bill.imei ?? (isReturned ? returned.imei : undefined),
      ModemID: bill.ModemID ?? log?.ModemID ?? (isReturned ? returned.ModemID : undefined),
    },
    isLatest,
    isUnpaidBill: asked !== null || !billed,
  };
}

/** Back within a minute, and nothing to pay. An older bill may not say. */
export const isFreeReturn = (bill: RideBill) => bill.isSpecialReturnWithoutAnyPayment !== false;

/** The plan that the ride was billed by. The log has its own record of it. */
export const planOfRide = ({ bill, log }: Pick<RideToPay, 'bill' | 'log'>): RidePlanRecord =>
  readJson<RidePlanRecord, null>(log?.ridePlan, null) ?? bill.ridePlan ?? {};

/** Under one of the old monthly rents no ride is ever marked as paid: that its checkout is done stands in its bill. */
export function isRidePaid(log: RentalLog) {
  if (log.isPaid) return true;
  const bill = log.billObject;
  return !!bill && new RidePlan(planOfRide({ bill, log })).isDeprecatedRidePlan && !log.isUnCheckout;
}

/** What the payment has answered, or would have. */
export const receiptOfLog = ({ cost, billObject }: RentalLog): CheckoutReply => ({
  success: true,
  result: { amount: cost, pointsToDeduct: billObject?.points },
});
