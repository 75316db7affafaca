import type { UserMetaRecord } from './meta';

export type MissionDescription = {
  iconUrl?: string | null;
  title?: string;
  subtitle?: string;
  caption?: string;
  description?: string;
};

/** One mission that the operator offers: an entry of the option row "flexible_missions". */
export type FlexibleMissionRecord = {
  id: number;
  availableConditions?: (Record<string, unknown>[] | null)[] | null;
  availableDuration?: [start: string, end: string] | null;
  sameAsMissionIds?: number[] | null;
  repeatTimes?: number | null;
  durationDays?: number | null;
  descAttrs?: MissionDescription;
};

export type UserFlexibleMissionRecord = {
  id: number;
  missionId: number;
  userMissionId: number;
  type: 'highestScooterRentalCombo' | 'scooterRentalCombo' | 'scooterRentalDays';
  /** JSON text of {times}. */
  target: string;
  startDate: string;
  endDate: string;
  /** JSON text of `MissionEventLog[]`, oldest first. */
  eventLogs: string;
};
export type MissionEventLog = {
  status: 'achieved' | 'claimed' | 'combostat';
  dateTime?: string;
  current?: number;
  max?: number;
  rentalDays?: number;
};

export type ComboStatusReply = {
  lastCombo?: number;
  /** The service spells it so. */
  maxCmobo?: number;
  /** 2 to -1. */
  stars?: number;
  /** One entry a day, each with a single member: that day's points. */
  hpLogs?: Record<string, number>[];
};

/** All accounts of the rider's phone number together. */
export type SameMobileAccountsReply = {
  userMetas?: Pick<UserMetaRecord, 'metaKey' | 'metaValue'>[];
  /** The service spells it so. */
  earlistCreatedAt?: string;
};
