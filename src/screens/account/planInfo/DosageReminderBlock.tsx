/*
 * Shows a hint to buy minutes or to change the plan when the use of the running plan calls for it.
 * The outer block waits for a plan; the inner one works out the hint from that plan, the rides and
 * the next plan's minutes, and keeps it in state.
 */
import { useState } from 'react';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import type { UserRidePlan } from '@/models/ridePlan';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CalloutTipsBlock } from '@/screens/plans/CalloutTipsBlock';
import { useUserStore } from '@/stores/userStore';
import { DOSAGE_REMINDERS, type DosageReminder, dosageReminder } from './dosageReminder';

function Reminder({ userRidePlan }: { userRidePlan: UserRidePlan }) {
  const { replace } = useAppNavigation();
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);
  const nextPlanMinutes = useRidePlanStoreWithEffectContract(
    ({ nextRunUserContract }) => nextRunUserContract?.ridePlan?.planMinutes,
  );
  // Worked out anew when the rides arrive, and kept once shown: a hint that goes away while being read helps nobody.
  const due = dosageReminder(userRidePlan, rentalLogs, nextPlanMinutes);
  const [shown, setShown] = useState<DosageReminder | null>(due);
  // Setting state while rendering makes React render again at once, and the comparison ends the
  // loop. ALTER_RIDE_PLAN can take the place of TOP_UP, but a null leaves the shown hint alone.
  if (due && due !== shown) setShown(due);
  if (!shown) return null;

  const reminder = DOSAGE_REMINDERS[shown];
  return <CalloutTipsBlock isVisible {...reminder} onPress={() => replace(reminder.goTo)} />;
}

export function DosageReminderBlock() {
  const plan = usePlanState();
  return 'userRidePlan' in plan ? <Reminder userRidePlan={plan.userRidePlan} /> : null;
}
