import type { EFenceStatusRecord } from '@/models/records/eFence';
import { createStore } from './createStore';

/** One moment at which the machine's areas changed: their ids, or "outside" when it left the service area. */
export type EFenceStatusLog = { types: string[]; ts: number };

/** The service's record as a list, oldest first. */
export function eFenceStatusLogsOf(record: Partial<EFenceStatusRecord> | null | undefined): EFenceStatusLog[] {
  return [...(record?.multiFeatureEfenceRecord ?? []), { outside: record?.efence?.outside ?? null }]
    .flatMap((entry) => {
      const ts = Object.values(entry)[0];
      return ts == null ? [] : [{ types: Object.keys(entry), ts }];
    })
    .sort((a, b) => a.ts - b.ts);
}

export const eFenceStatusStoreInitState = {
  eFenceStatusLogs: [] as EFenceStatusLog[],
  /** Whose log it is: the scooter being ridden. */
  scooterId: null as number | null,
  /** Rises with each ride and each record from the socket, so that a slow load can tell that it comes too late. */
  version: 0,
};

export const useEFenceStatusStore = createStore(
  eFenceStatusStoreInitState,
  (set, get) => ({
    /** A new ride begins with an empty log, and no ride has none. */
    followScooter: (scooterId: number | null) => {
      if (scooterId !== get().scooterId) set({ scooterId, eFenceStatusLogs: [], version: get().version + 1 });
    },
    /** A record says how things stand now: it replaces the whole log, also by an empty one. */
    setEFenceStatusLogs: (record: Partial<EFenceStatusRecord>) =>
      set({ eFenceStatusLogs: eFenceStatusLogsOf(record), version: get().version + 1 }),
  }),
  { clearedAtLogout: true },
);
