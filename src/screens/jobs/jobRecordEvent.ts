import { storage } from '@/platform/storage';
import { captureMessageToSentry } from '@/utils/crashReport';

const KEYS = { INTRODUCED_JOBS: 'INTRODUCED_JOBS', ENTRY_JOB_METHOD: 'ENTRY_JOB_METHOD' } as const;
const ENTRY_METHOD_TYPES = { MAP: 'map', TAB: 'tab', MENU: 'menu' } as const;
export type EntryMethod = (typeof ENTRY_METHOD_TYPES)[keyof typeof ENTRY_METHOD_TYPES];

/** Nobody waits for it. A phone that can't keep it asks or tells once more than it should. */
const keep = (key: string, value: string) => {
  storage.setItem(key, value).catch((error) => captureMessageToSentry(`${key} not kept: ${error.message}`));
};

/** What the phone remembers of the jobs map, for every account and after a logout too. */
export const JobRecordEvent = {
  getRecordKeys: () => KEYS,
  /** How a rider can come to the map. */
  getEntryMethodTypes: () => ENTRY_METHOD_TYPES,
  getIsIntroducedJobs: async () => (await storage.getItem(KEYS.INTRODUCED_JOBS)) !== null,
  recordIntroducedJobs: () => keep(KEYS.INTRODUCED_JOBS, JSON.stringify({ recorded: true })),
  getJobEntryMethod: () => storage.getItem(KEYS.ENTRY_JOB_METHOD),
  recordJobEntryMethod: (method: EntryMethod) => keep(KEYS.ENTRY_JOB_METHOD, method),
};

/** A link that opens the map may carry anything. */
export const isEntryMethod = (value: unknown): value is EntryMethod =>
  Object.values(ENTRY_METHOD_TYPES).some((method) => method === value);
