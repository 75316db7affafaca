import { DateClass, type DateInput } from '@/utils/date';
import { parseJsonText } from '@/utils/jsonText';
import { instantOf, periodContains } from './period';
import type { MissionMeta, UserMetaRecord } from './records/meta';
import type { FlexibleMissionRecord } from './records/mission';

const AVAILABLE_CONDITION_TYPES = {
  registerType: 'registerType',
  registerBetween: 'registerBetween',
  locations: 'locations',
} as const;
/** Who registered before is an old rider. */
export const DATE_OF_NEW_REGISTER_USER = '2023/08/01';

type Given = {
  currentUserMissions?: readonly MissionMeta[] | null;
  /** Of all accounts with the rider's phone number. */
  allSameUsersMetas?: readonly Pick<UserMetaRecord, 'metaKey' | 'metaValue'>[] | null;
  earliestRegisterAt?: DateInput;
  passportSchool?: string | null;
  now?: Date;
};

/** Throws for a text that nobody can read: what it holds would be lost with the next write, or be given again. */
export function missionsOfText(text: string | null | undefined): MissionMeta[] {
  if (!text) return [];
  const missions = parseJsonText<unknown>(text, null);
  if (!Array.isArray(missions)) throw new Error('The missions of a rider are not readable.');
  return missions;
}

/** Which missions a rider may take: each once in a lifetime, whatever the account. */
export class TakeMissionManager {
  readonly currentUserMissions: readonly MissionMeta[];
  readonly allSameUsersMetas: readonly Pick<UserMetaRecord, 'metaKey' | 'metaValue'>[];
  readonly earliestRegisterAt: DateInput;
  readonly passportSchool: string | null;
  readonly now: Date;

  constructor({ currentUserMissions, allSameUsersMetas, earliestRegisterAt, passportSchool, now }: Given = {}) {
    this.now = now ?? new Date();
    this.currentUserMissions = currentUserMissions || [];
    this.allSameUsersMetas = allSameUsersMetas || [];
    this.earliestRegisterAt = earliestRegisterAt || this.now;
    this.passportSchool = passportSchool || null;
  }

  get availableConditionTypes() {
    return AVAILABLE_CONDITION_TYPES;
  }

  get allMissionsUserMetas() {
    return this.allSameUsersMetas
      .filter(({ metaKey }) => metaKey === 'missions')
      .flatMap(({ metaValue }) => missionsOfText(metaValue));
  }

  get allUserAlreadyTakenMissionsId() {
    // The rider's own are among all accounts' too, but that list may be a moment older.
    return [...this.allMissionsUserMetas, ...this.currentUserMissions].map(({ missionId }) => missionId);
  }

  get existMaxUserMissionId() {
    return Math.max(0, ...this.currentUserMissions.map(({ id }) => id));
  }

  getSameIdsAsTheMission({ id, sameAsMissionIds }: FlexibleMissionRecord) {
    return [id, ...(sameAsMissionIds ?? [])];
  }

  checkMissionIsTakeable(condition: Record<string, unknown>): boolean {
    const [type, value] = Object.entries(condition)[0] ?? [];
    const registeredAt = instantOf(this.earliestRegisterAt);
    const firstNewDay = instantOf(DATE_OF_NEW_REGISTER_USER);
    switch (type) {
      case AVAILABLE_CONDITION_TYPES.registerType:
        return (value === 'new' && registeredAt > firstNewDay) || (value === 'old' && registeredAt < firstNewDay);
      case AVAILABLE_CONDITION_TYPES.registerBetween:
        return Array.isArray(value) && periodContains(value as [string, string], this.earliestRegisterAt);
      case AVAILABLE_CONDITION_TYPES.locations:
        return Array.isArray(value) && this.passportSchool !== null && value.includes(this.passportSchool);
      default:
        return false;
    }
  }

  /** One group of conditions must hold whole, each of them within the time in which the mission is on offer. */
  getMissionIsTakeable({ availableConditions, availableDuration }: FlexibleMissionRecord) {
    const isOnOffer = periodContains(availableDuration ?? [], this.now);
    return (availableConditions ?? []).some((group) =>
      group?.every((condition) => isOnOffer && this.checkMissionIsTakeable(condition ?? {})),
    );
  }

  filterTakeableMissions(definitions: readonly FlexibleMissionRecord[]) {
    const taken = new Set(this.allUserAlreadyTakenMissionsId);
    return definitions.filter(
      (definition) =>
        this.getMissionIsTakeable(definition) && !this.getSameIdsAsTheMission(definition).some((id) => taken.has(id)),
    );
  }

  /** The rider's missions with these added: each from today on, one window after the other. */
  missionToUserMetaFormatter(definitions: readonly FlexibleMissionRecord[]): MissionMeta[] {
    const missions = [...this.currentUserMissions];
    let id = this.existMaxUserMissionId;
    for (const { id: missionId, repeatTimes, durationDays } of definitions) {
      const days = durationDays ?? 0;
      const today = new DateClass(new DateClass(this.now).YMDHyphen);
      for (let window = 0; window < (repeatTimes ?? 1); window += 1) {
        const [start, end] = [window, window + 1].map((count) => today.add('day', count * days).getTime()) as [
          number,
          number,
        ];
        id += 1;
        missions.push({ id, missionId, duration: [start, end - 1000] });
      }
    }
    return missions;
  }
}
