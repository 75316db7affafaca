import type { PlanState } from '@/services/planState';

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
    case 'NONE':
      return [isMissionSystemOpen ? 'MissionComboSummary' : 'OpenMissionPortal', 'CurrentMonthRentalLogSummary'];
  }
}
