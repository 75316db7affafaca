import { instantOf } from '@/models/period';
import type { UserContractDetails } from '@/models/records/contract';
import { DateClass } from '@/utils/date';

/** To the second; empty where it isn't known. */
export const startOfNextPeriod = ({ startTime }: UserContractDetails) =>
  Number.isNaN(instantOf(startTime)) ? '' : new DateClass(startTime).YMDHms;
