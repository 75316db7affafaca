import { EnvConfig } from '@/constants/environment';
import { openAddress } from '@/platform/links';

/** Somebody answers in person from 10:00 to 17:59, Monday to Friday. */
export function customerServiceNumberAt(now: Date) {
  const isOpen = now.getHours() > 9 && now.getHours() < 18 && now.getDay() >= 1 && now.getDay() <= 5;
  return (isOpen ? EnvConfig.WorkingHoursCS : EnvConfig.OffWorkTimeCS) ?? '';
}

/** Hands the number of customer service to the phone's dialer. */
export function openCSPhone() {
  openAddress(`tel:${customerServiceNumberAt(new Date())}`).catch(() => {
    // A device that can't make calls: nothing opens.
  });
}
