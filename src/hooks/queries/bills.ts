import { machineApi } from '@/api/machineApi';
import { type EntryKey, readEntry } from '@/api/queryClient';
import { deviceTypeMap } from '@/constants/machines';
import type { MachineType } from '@/models/records/machine';
import type { BillQuery, RideBill } from '@/models/records/rideBill';
import { getUserGeoLocation } from '@/utils/location';
import { defineQuery } from './defineQuery';

const BILL: EntryKey<RideBill | null> = ['bill'];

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
    return (await machineApi[machineType].getBill({ ...query, location })).data;
  },
  when: (machineType?: MachineType | null, params?: BillParams) => machineType && params?.disabled !== true,
  isReplacedByRefetch: true,
});

type EstimateQuery = Omit<BillQuery, 'location'> & {
  /** The machine's model code. */
  deviceType?: string;
};

/** Null when the service can't estimate. */
export const useEstimateBill = defineQuery({
  key: (params?: EstimateQuery) => ['estimateBill', JSON.stringify(params) ?? null],
  read: async (params?): Promise<RideBill | null> => {
    const machineType = (deviceTypeMap as Record<string, MachineType | undefined>)[params?.deviceType ?? ''];
    if (!machineType) return null;
    const { data: bill } = await machineApi[machineType].getEstimateBill(params ?? {});
    return !bill || ('error' in bill && bill.error) ? null : bill;
  },
  when: (params) => params?.deviceType,
});
