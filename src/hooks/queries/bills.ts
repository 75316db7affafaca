import { ErrorRecord } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { type EntryKey, readEntry } from '@/api/queryClient';
import { deviceTypeMap } from '@/constants/machines';
import { keyOfBill } from '@/models/checkout/rideToPay';
import type { MachineType } from '@/models/records/machine';
import type { BillQuery, RideBill } from '@/models/records/rideBill';
import type { Coordinate } from '@/utils/geo';
import { isPositionMissing } from '@/utils/location';
import { defineQuery } from './defineQuery';
import { useGeoLocation } from './locations';
import { recordOf } from './recordOf';

const BILL: EntryKey<RideBill | null> = ['bill'];

/** The service then goes by the machine's own position. */
const NOWHERE = { latitude: 0, longitude: 0 };

const placeOf = ({ latitude, longitude }: Coordinate) => ({ latitude, longitude });

const whereTheRiderIs = () =>
  useGeoLocation.fetchQuietly().then(
    ({ coords }) => placeOf(coords),
    () => NOWHERE,
  );
/** What is known is older than the return when that went without a position. */
const whereTheRiderWas = () => placeOf((!isPositionMissing() && readEntry(useGeoLocation.key())?.coords) || NOWHERE);

type BillParams = Omit<BillQuery, 'location'> & { disabled?: boolean };

/** The bill of the ride that is being returned. Without a machine type it shows what the last load left. */
export const useBill = defineQuery({
  key: BILL,
  read: async (machineType?, { disabled, ...query } = {}): Promise<RideBill | null> => {
    if (!machineType) return readEntry(BILL) ?? null;
    // Once the ride has ended nobody waits for a position.
    const location = query.rentalEndedAt ? whereTheRiderWas() : await whereTheRiderIs();
    const bill = await recordOf(machineApi[machineType].getBill({ ...query, location }));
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
