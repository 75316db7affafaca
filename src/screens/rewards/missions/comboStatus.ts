import { instantOf } from '@/models/period';
import type { ComboStatusReply } from '@/models/records/mission';
import type { RentalLog } from '@/models/rentalLog';
import { DateClass, type DateInput } from '@/utils/date';

export const COMBO_FOOT_TYPES = { GREEN: 'GREEN', FROZEN: 'FROZEN', BROKEN: 'BROKEN', GREY: 'GREY' } as const;
export type ComboFootType = keyof typeof COMBO_FOOT_TYPES;

export const HEART_STATUS_CAPTIONS: Record<number, string> = {
  2: '繼續保持現在的連擊狀態',
  1: '再兩天就要失去連擊！',
  0: '明天就要失去連擊！',
  [-1]: '馬上騎乘再重啟連擊',
};

export const EGG_STYLES = { SUPER: 'SUPER', FULL: 'FULL', BROKEN: 'BROKEN' } as const;

export const COMBO_HINT_STATUSES = {
  HIGHEST: '連擊創新高！',
  GET_REWARD: '每天騎乘，拿獎勵！',
  LOSING: '喔不，正在失去連擊',
  EMPTY: '趕快騎乘增加連擊！',
} as const;

const FEET: Record<number, ComboFootType> = { 3: 'GREEN', 2: 'FROZEN', 1: 'FROZEN', 0: 'BROKEN' };

/** What the streak looks like, by its hearts. */
const MOODS: Record<number, { egg: keyof typeof EGG_STYLES; hint: keyof typeof COMBO_HINT_STATUSES }> = {
  1: { egg: 'FULL', hint: 'LOSING' },
  0: { egg: 'FULL', hint: 'LOSING' },
  [-1]: { egg: 'BROKEN', hint: 'EMPTY' },
};
const GOOD_MOOD = { egg: 'FULL', hint: 'GET_REWARD' } as const;
const BEST_MOOD = { egg: 'SUPER', hint: 'HIGHEST' } as const;

type Yesterday = { yesterdayMaxCombo: number };

export type ComboDay = { date: string; day: number; foot: ComboFootType; isToday: boolean };

/** The streak of days with a ride, as the service counts it from the day on which the rider began the missions. */
export class ScooterRentalComboMissionInfo {
  readonly CYCLE_LENGTH = 7;
  readonly LatestCombo: number;
  readonly RecordHighCombo: number;
  readonly Hearts: number;
  readonly HPLogs: Record<string, number>[];
  readonly StartedDate: DateInput;

  constructor(reply?: (ComboStatusReply & { startedDate?: DateInput }) | null) {
    this.LatestCombo = reply?.lastCombo ?? 0;
    this.RecordHighCombo = reply?.maxCmobo ?? 0;
    this.Hearts = reply?.stars ?? 0;
    this.HPLogs = reply?.hpLogs ?? [];
    this.StartedDate = reply?.startedDate ?? new Date();
  }

  get latestCombo() {
    return this.LatestCombo;
  }

  get recordHighCombo() {
    return this.RecordHighCombo;
  }

  get hearts() {
    return { status: [this.Hearts >= 1, this.Hearts > 1], caption: HEART_STATUS_CAPTIONS[this.Hearts] };
  }

  get startedDate() {
    return new DateClass(this.StartedDate).YMDHyphen;
  }

  /** 1 on the first day. */
  get startedDays() {
    return new DateClass().diff(this.startedDate, 'day') + 1;
  }

  foot(hp: number | undefined): ComboFootType {
    return FEET[hp ?? Number.NaN] ?? 'GREY';
  }

  /** The days of the running cycle. Those still to come are grey. */
  get hpLogs(): ComboDay[] {
    const { CYCLE_LENGTH, startedDays } = this;
    const feet = this.HPLogs.slice(-(startedDays % CYCLE_LENGTH || CYCLE_LENGTH)).map((entry) =>
      this.foot(Object.values(entry)[0]),
    );
    const firstDay = Math.floor((startedDays - 1) / CYCLE_LENGTH) * CYCLE_LENGTH;
    const start = new DateClass(this.startedDate);
    return Array.from({ length: CYCLE_LENGTH }, (_, index) => {
      const date = new DateClass(start.add('day', firstDay + index));
      return {
        date: date.YMDHyphen,
        day: firstDay + index + 1,
        foot: feet[index] ?? COMBO_FOOT_TYPES.GREY,
        isToday: date.isToday,
      };
    });
  }

  isHitRecordHigh(yesterdayMaxCombo: number) {
    return this.RecordHighCombo > yesterdayMaxCombo;
  }

  private mood({ yesterdayMaxCombo }: Yesterday) {
    return this.isHitRecordHigh(yesterdayMaxCombo) ? BEST_MOOD : (MOODS[this.Hearts] ?? GOOD_MOOD);
  }

  getEggStyle(yesterday: Yesterday) {
    return EGG_STYLES[this.mood(yesterday).egg];
  }

  getHintStatus(yesterday: Yesterday) {
    return COMBO_HINT_STATUSES[this.mood(yesterday).hint];
  }
}

/**
 * From which day on the daily points are asked for: the latest ride that lies a whole cycle back, so that the running
 * cycle is always covered; without such a ride, the first day of the missions. Dates are "YYYY-MM-DD".
 */
export function getComboHpLogsStartDate(
  missionStart: string,
  today: string,
  rentalLogs: Pick<RentalLog, 'lastRentalStartedAt'>[] | null | undefined,
) {
  const midnight = new DateClass(today);
  const cycleAgo = midnight.subtract('day', 7).getTime();
  const latest = Math.max(
    ...(rentalLogs ?? []).map((log) => instantOf(log.lastRentalStartedAt)).filter((startedAt) => startedAt <= cycleAgo),
  );
  return latest >= instantOf(missionStart) ? new DateClass(latest).YMDHyphen : missionStart;
}
