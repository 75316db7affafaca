/*
 * Works out where a rider stands in a mission and which missions to list. currentUserMissions
 * joins each record with its definition and with the numbers of its sibling missions, builds the
 * mission objects and then filters them. A mission reads its state from its event log: progress
 * from the first combo entry, achieved or claimed from the last entry of either kind. The current
 * time is fixed when the object is built, so its answers don't move on with the clock and a later
 * view needs new objects.
 */
import { DateClass } from '@/utils/date';
import { jsonField } from './jsonField';
import { instantOf, type Period } from './period';
import type {
  FlexibleMissionRecord,
  MissionDescription,
  MissionEventLog,
  UserFlexibleMissionRecord,
} from './records/mission';

/**
 * One object shared by all missions without texts, so it mustn't be changed.
 */
const NO_DESCRIPTION = { iconUrl: null, title: '', subtitle: '', caption: '', description: '' } as const;
const MISSION_TYPES = {
  highestScooterRentalCombo: 'highestScooterRentalCombo',
  scooterRentalCombo: 'scooterRentalCombo',
  scooterRentalDays: 'scooterRentalDays',
} as const;
const EVENT_LOG_STATUS = { achieved: 'achieved', claimed: 'claimed', combostat: 'combostat' } as const;

/** How the operator presents a mission. */
export class FlexibleMission {
  readonly descAttrs: MissionDescription;
  readonly durationDays: number;

  constructor(record?: Partial<FlexibleMissionRecord> | null) {
    this.descAttrs = record?.descAttrs ?? NO_DESCRIPTION;
    this.durationDays = record?.durationDays ?? 0;
  }
}

type Joined = {
  flexibleMission?: Partial<FlexibleMissionRecord> | null;
  /** The rider's own numbers of all his missions with the same definition, this one's included. */
  sameMissionUserMissionIds?: number[] | null;
};
export type UserMissionInput = {
  [Field in keyof UserFlexibleMissionRecord]?: UserFlexibleMissionRecord[Field] | null;
} & Joined;

const eventLogsOf = jsonField<MissionEventLog[]>([]);
const targetOf = jsonField<{ times?: number }>({});
/**
 * An unreadable date gives an empty text, which the filter in currentUserMissions and the check in
 * isClaimed count on.
 */
const dayOf = (date: string | null) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMDHyphen);

/** A mission that the rider has taken, and how far he has come by now. */
export class UserFlexibleMission {
  readonly id: number | null;
  readonly missionId: number | null;
  readonly userMissionId: number | null;
  /**
   * Any text is accepted; a type outside MISSION_TYPES has progress 0.
   */
  readonly type: string;
  readonly flexibleMission: FlexibleMission;
  readonly endsAt: string | null;
  private readonly startsAt: string | null;
  private readonly target: string | null;
  private readonly eventLogs: string;
  private readonly sameMissionUserMissionIds: readonly number[];

  constructor(
    record?: UserMissionInput | null,
    readonly now = new Date(),
  ) {
    this.id = record?.id ?? null;
    this.missionId = record?.missionId ?? null;
    this.userMissionId = record?.userMissionId ?? null;
    this.type = record?.type ?? '';
    this.target = record?.target ?? null;
    this.startsAt = record?.startDate ?? null;
    this.endsAt = record?.endDate ?? null;
    this.eventLogs = record?.eventLogs ?? '[]';
    this.flexibleMission = new FlexibleMission(record?.flexibleMission);
    this.sameMissionUserMissionIds = record?.sameMissionUserMissionIds ?? [];
  }

  get missionTypes() {
    return MISSION_TYPES;
  }

  get eventLogStatus() {
    return EVENT_LOG_STATUS;
  }

  get startDate() {
    return dayOf(this.startsAt);
  }

  get endDate() {
    return dayOf(this.endsAt);
  }

  private get period(): Period {
    return [this.startsAt, this.endsAt];
  }

  get leftDays() {
    return this.daysBetween(this.now, this.endsAt);
  }

  /**
   * The first day counts as well: from the start of 6 May to the end of 12 May are six whole days,
   * plus one makes 7.
   */
  get durationDays() {
    return this.daysBetween(this.period[0], this.period[1]) + 1;
  }

  /** Whole days; the part of one that is left over doesn't count. */
  private daysBetween(from: Date | string | null, to: string | null) {
    // If either end is missing or unreadable the difference is 0, not NaN.
    const isKnown = !Number.isNaN(instantOf(from)) && !Number.isNaN(instantOf(to));
    // Never -0, which would be written so.
    return isKnown ? new DateClass(to).diff(from, 'day') || 0 : 0;
  }

  get targetTimes() {
    // A mission without a number of times is reached with the first one.
    return targetOf(this, this.target).times ?? 1;
  }

  get parsedEventLogs() {
    return eventLogsOf(this, this.eventLogs);
  }

  /** The first one is what the service counted last. */
  get comboState() {
    return this.parsedEventLogs.find(({ status }) => status === EVENT_LOG_STATUS.combostat);
  }

  /** 1 is the target; it may be passed. */
  get missionProgress() {
    // Before the first combo entry all three are 0, and so is the progress.
    const { current = 0, max = 0, rentalDays = 0 } = this.comboState ?? {};
    switch (this.type) {
      case MISSION_TYPES.highestScooterRentalCombo:
        // The old record has to be beaten, not equalled: with 4 now and a best of 7 it is 4 / 8 =
        // 0.5. The added 1 also avoids dividing by zero when there is no record yet.
        return current / (max + 1);
      case MISSION_TYPES.scooterRentalCombo:
        return current / this.targetTimes;
      case MISSION_TYPES.scooterRentalDays:
        return rentalDays / this.targetTimes;
      default:
        return 0;
    }
  }

  /** Which of the rider's missions with this definition it is; null for the only one. */
  get missionLevel() {
    // Sorts a copy, since sort works in place. Without the comparison numbers are ordered as text,
    // with 12 before 3.
    const ids = [...this.sameMissionUserMissionIds].sort((a, b) => a - b);
    // For 12, 3, 7 the mission 7 gets level 2. A mission without a number looks for NaN, which
    // indexOf never finds, so its level is 0.
    return ids.length === 1 ? null : ids.indexOf(this.userMissionId ?? Number.NaN) + 1;
  }

  get lastAchievedEventLog() {
    return this.parsedEventLogs.findLast(({ status }) => status === EVENT_LOG_STATUS.achieved) ?? null;
  }

  get missionStatus() {
    const { achieved, claimed } = EVENT_LOG_STATUS;
    // Combo entries and unknown statuses are skipped. Achieving again after a claim makes the
    // mission achieved once more, with a new reward to claim.
    return this.parsedEventLogs.findLast(({ status }) => status === achieved || status === claimed)?.status ?? null;
  }

  get isAchieved() {
    return this.missionStatus === EVENT_LOG_STATUS.achieved;
  }

  /** null: nobody knows such missions. */
  get isClaimed() {
    const isClaimed = this.missionStatus === EVENT_LOG_STATUS.claimed;
    switch (this.type) {
      // From the next day on the new record can be beaten again.
      case MISSION_TYPES.highestScooterRentalCombo:
        // Without an achieved entry the day is an empty text, which equals no day, so the answer
        // is false.
        return isClaimed && dayOf(this.lastAchievedEventLog?.dateTime ?? null) === new DateClass(this.now).YMDHyphen;
      case MISSION_TYPES.scooterRentalCombo:
      case MISSION_TYPES.scooterRentalDays:
        return isClaimed;
      default:
        return null;
    }
  }
}

/** What the rider sees: missions that run today, and those of yesterday whose reward still waits. */
export function currentUserMissions(
  records: readonly UserFlexibleMissionRecord[],
  definitions: readonly FlexibleMissionRecord[],
  now = new Date(),
): UserFlexibleMission[] {
  // Days are compared as text below, which is right only while the year comes first and months and
  // days have two digits.
  const today = new DateClass(now).YMDHyphen;
  const yesterday = new DateClass(new DateClass(now).subtract('day', 1)).YMDHyphen;
  return records
    .map((record) => {
      // A mission whose definition isn't found is kept and shows empty texts.
      const flexibleMission = definitions.find(({ id }) => id === record.missionId);
      // Siblings are taken from all records before the filter, so a level doesn't shift when
      // earlier missions drop out of the list.
      const same = records.filter(({ missionId }) => missionId === record.missionId);
      const sameMissionUserMissionIds = same.map(({ userMissionId }) => userMissionId);
      return new UserFlexibleMission({ ...record, flexibleMission, sameMissionUserMissionIds }, now);
    })
    .filter(({ startDate, endDate, isAchieved }) => {
      // An empty start would sort before any day and so has to be ruled out; an empty end fails
      // the last comparison by itself.
      const isRunning = startDate !== '' && startDate <= today && today <= endDate;
      // A claimed mission is no longer achieved and goes when its last day is over. An unclaimed
      // one stays one day longer.
      return isRunning || (isAchieved && endDate === yesterday);
    });
}
