import type { JobBrowseCounts } from '@/models/records/job';
import { createStore } from './createStore';

/** How many riders have shown interest in an offer, as far as it has been asked for in this run of the app. */
export const useJobBrowseCountStore = createStore({ jobIdMapBrowseCount: {} as JobBrowseCounts }, (set) => ({
  setJobIdMapBrowseCount: (counts: JobBrowseCounts) =>
    set(({ jobIdMapBrowseCount }) => ({ jobIdMapBrowseCount: { ...jobIdMapBrowseCount, ...counts } })),
}));
