import { instantOf } from '@/models/period';
import { DateClass, type DateInput } from '@/utils/date';

type Form = 'YMD' | 'YMDHm' | 'YMDHms' | 'Hm';

/** Empty without a date: one broken record must not close the whole page. */
export function dateText(date: DateInput, form: Form) {
  return Number.isNaN(instantOf(date)) ? '' : new DateClass(date)[form];
}
