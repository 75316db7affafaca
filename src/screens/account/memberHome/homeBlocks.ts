import type { PlanState } from '@/models/plan/planState';

export type HomeBlock =
  | 'ActivatedUserRidePlanBlock'
  | 'DosageReminderBlock'
  | 'NextContractBlock'
  | 'PausingUserRidePlanBlock'
  | 'MissionComboSummary'
  | 'OpenMissionPortal'
  | 'CurrentMonthRentalLogSummary';

/** What the member home shows under its links, top to bottom. */
export function homeBlocks(kind: PlanState['kind'], isMissionSystemOpen: boolean): HomeBlock[] {
  switch (kind) {
    case 'MONTHLY':
      return ['ActivatedUserRidePlanBlock', 'DosageReminderBlock', 'NextContractBlock'];
    case 'HOURLY':
    case 'OLD':
      return ['ActivatedUserRidePlanBlock'];
    case 'PAUSED':
      return ['PausingUserRidePlanBlock', 'NextContractBlock'];
    // Offers nothing: the rider may well have a plan.
    case 'UNKNOWN':
    case 'FAILED':
      return [];
    case 'NONE':
      return [isMissionSystemOpen ? 'MissionComboSummary' : 'OpenMissionPortal', 'CurrentMonthRentalLogSummary'];
  }
}
