import { ErrorRecord, isConnectionLost, type RequestError } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { type EntryKey, readEntry } from '@/api/queryClient';
import { deviceTypeMap } from '@/constants/machines';
import { keyOfBill } from '@/models/checkout/rideToPay';
import type { MachineType } from '@/models/records/machine';
import type { BillQuery, RideBill } from '@/models/records/rideBill';
import { getUserGeoLocation } from '@/utils/location';
import { mayStillCome } from '../mutations/outcomeOf';
import { defineNotes } from '../notes';
import { defineQuery } from './defineQuery';
import { recordOf } from './recordOf';

const BILL: EntryKey<RideBill | null> = ['bill'];

/**
 * Coupons that bills were asked for with, until the ride is paid: the service pays with that of the last request, and may
 * carry one out late whose connection broke. One without a coupon counts as well, as long as it has got no answer.
 */
const billCoupons = defineNotes<{ id: string; unansweredSince?: number }>('billCoupon');
const NO_COUPON = 'none';
const nameOf = (userCouponId: number | null | undefined) => (userCouponId ? String(userCouponId) : NO_COUPON);

async function noteCoupon<Bill>(userCouponId: number | null | undefined, ask: () => Promise<Bill>): Promise<Bill> {
  const id = nameOf(userCouponId);
  let unansweredBefore: number | undefined;
  await billCoupons.change(id, (known) => {
    unansweredBefore = known?.unansweredSince;
    return { id, unansweredSince: Date.now() };
  });
  const noteAnswer = () =>
    id === NO_COUPON && unansweredBefore === undefined
      ? billCoupons.forget(id)
      : billCoupons.keep({ id, unansweredSince: unansweredBefore });
  try {
    const bill = await ask();
    await noteAnswer();
    return bill;
  } catch (error) {
    if (!isConnectionLost(error as RequestError)) await noteAnswer();
    throw error;
  }
}

/** 'late': the service may yet bill the ride with another coupon than this one. */
export async function couponsOfBill(userCouponId: number | null | undefined): Promise<'none' | 'known' | 'late'> {
  const asked = await billCoupons.find();
  const isLate = asked.some(
    ({ id, unansweredSince }) =>
      id !== nameOf(userCouponId) && unansweredSince !== undefined && mayStillCome(unansweredSince),
  );
  if (isLate) return 'late';
  return asked.some(({ id }) => id !== NO_COUPON) ? 'known' : 'none';
}

export async function forgetCouponsOfBill() {
  for (const { id } of await billCoupons.find()) await billCoupons.forget(id);
}

/** The service then goes by the machine's own position. */
const NOWHERE = { latitude: 0, longitude: 0 };

async function whereTheRiderIs() {
  try {
    const { latitude, longitude } = (await getUserGeoLocation()).coords;
    return { latitude, longitude };
  } catch {
    return NOWHERE;
  }
}

type BillParams = Omit<BillQuery, 'location'> & { disabled?: boolean };

/** The bill of the ride that is being returned. Without a machine type it shows what the last load left. */
export const useBill = defineQuery({
  key: BILL,
  read: async (machineType?, { disabled, ...query } = {}): Promise<RideBill | null> => {
    if (!machineType) return readEntry(BILL) ?? null;
    const location = await whereTheRiderIs();
    const ask = () => recordOf(machineApi[machineType].getBill({ ...query, location }));
    // Rides on e-motorbikes take no coupon.
    const bill = await (machineType === 'SCOOTER' ? noteCoupon(query.userCouponId, ask) : ask());
    // Without its ride nobody can tell what was returned, or pay for it.
    if (!keyOfBill(bill)) throw new ErrorRecord(bill);
    return bill;
  },
  when: (machineType?: MachineType | null, params?: BillParams) => machineType && params?.disabled !== true,
  isReplacedByRefetch: true,
});

type EstimateQuery = Omit<BillQuery, 'location'> & {
  /** The machine's model code. */
  deviceType?: string;
};

/** Before all estimates. */
export const ESTIMATES = ['estimateBill'];

/** Null when the service can't estimate. */
export const useEstimateBill = defineQuery({
  key: (params?: EstimateQuery) => [...ESTIMATES, JSON.stringify(params) ?? null],
  read: async (params?): Promise<RideBill | null> => {
    const machineType = (deviceTypeMap as Record<string, MachineType | undefined>)[params?.deviceType ?? ''];
    if (!machineType) return null;
    const { data: bill } = await machineApi[machineType].getEstimateBill(params ?? {});
    return !bill || ('error' in bill && bill.error) ? null : bill;
  },
  when: (params) => params?.deviceType,
});
