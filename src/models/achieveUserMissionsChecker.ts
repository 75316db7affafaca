/*
 * Picks the missions that run now and whose reward is still to be claimed. The constructor only
 * keeps the records; each read of the getter takes the current time and parses the event logs
 * anew.
 */
import { parseJsonText } from '@/utils/jsonText';
import { periodContains } from './period';
import type { MissionEventLog, UserFlexibleMissionRecord } from './records/mission';

/** Finds the missions whose reward waits for the rider. */
export class AchieveUserMissionsChecker {
  readonly userFlexibleMissions: readonly UserFlexibleMissionRecord[];

  constructor({ userFlexibleMissions }: { userFlexibleMissions?: readonly UserFlexibleMissionRecord[] | null } = {}) {
    this.userFlexibleMissions = userFlexibleMissions ?? [];
  }

  get userFlexibleMissionLogType() {
    return { achieved: 'achieved', claimed: 'claimed' } as const;
  }

  /** The others only count combos. */
  filterAchievedOrClaimedLogs(logs: readonly MissionEventLog[]) {
    const { achieved, claimed } = this.userFlexibleMissionLogType;
    return logs.filter(({ status }) => status === achieved || status === claimed);
  }

  /** Running ones that were achieved and not claimed since. */
  get currentAchievedUserFlexibleMissions() {
    const now = new Date();
    return this.userFlexibleMissions.filter(({ startDate, endDate, eventLogs }) => {
      const logs = this.filterAchievedOrClaimedLogs(parseJsonText<MissionEventLog[]>(eventLogs, []));
      // The last remaining log decides, so their order matters: achieved, claimed, achieved waits
      // again, while achieved, claimed doesn't. Without such a log `at(-1)` gives undefined and
      // the mission is left out.
      return periodContains([startDate, endDate], now) && logs.at(-1)?.status === 'achieved';
    });
  }
}
