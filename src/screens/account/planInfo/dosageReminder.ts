import { ScreenNames } from '@/constants/screenNames';
import type { RentalLog } from '@/models/rentalLog';
import type { UserRidePlan } from '@/models/ridePlan';

export const DOSAGE_REMINDERS = {
  TOP_UP: {
    title: '加值時數',
    content: '方案時數不夠用了嗎？現在加值可享有更優惠的時數金額',
    buttonText: '加值時數',
    goTo: ScreenNames.TOP_UP_MINUTES_SCREEN,
  },
  ALTER_RIDE_PLAN: {
    title: '變更方案',
    content: '方案時數用量超乎預期嗎？現在變更方案可享有更優惠的時數金額',
    buttonText: '變更方案',
    goTo: ScreenNames.PLAN_LIST_SCREEN,
  },
} as const;
export type DosageReminder = keyof typeof DOSAGE_REMINDERS;

/** From here on, another plan would have been cheaper than more minutes. */
const HEAVY_USE = 1.5;

function usedMinutes({ id }: UserRidePlan, rentalLogs: RentalLog[]) {
  return rentalLogs.reduce(
    (sum, { billObject }) => sum + (billObject?.userRidePlanId === id ? (billObject?.rentalDurationCeilMin ?? 0) : 0),
    0,
  );
}

/** Heavy use is measured by the plan that comes next, the minutes left by the plan that runs. */
export function dosageReminder(
  userRidePlan: UserRidePlan,
  rentalLogs: RentalLog[],
  nextPlanMinutes: number | null | undefined,
): DosageReminder | null {
  const standard = nextPlanMinutes || userRidePlan.ridePlan.planMinutes;
  if (standard > 0 && usedMinutes(userRidePlan, rentalLogs) >= standard * HEAVY_USE) return 'ALTER_RIDE_PLAN';
  return userRidePlan.isAlreadyBelowStandard ? 'TOP_UP' : null;
}
