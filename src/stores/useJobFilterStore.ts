import { JobFilter } from '@/models/jobFilter';
import { createStore } from './createStore';

/** The one filter of the app's run. It outlives a logout. */
export const useJobFilterStore = createStore({ jobFilter: new JobFilter() }, (set) => ({
  /** Takes a filter that was changed in place, too: readers see a new one. */
  setJobFilter: ({ keyword, filteredConditions, school, department }: JobFilter) =>
    set({ jobFilter: new JobFilter(keyword, filteredConditions, school, department) }),
  setJobFilterSchoolInfo: (school?: string | null, department?: string | null) =>
    set(({ jobFilter: { keyword, filteredConditions } }) => ({
      jobFilter: new JobFilter(keyword, filteredConditions, school, department),
    })),
}));
