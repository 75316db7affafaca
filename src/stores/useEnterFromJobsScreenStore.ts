import { createStore } from './createStore';

export const isEnterAfterJobsScreenInitState = {
  isEnterFromJobsScreen: false,
  /** The filter of the jobs map that invited the rider to apply. */
  filterJobType: null as string | null,
};

/** The rider was led from the jobs map to the passport form, and is led back there afterwards. It outlives a logout. */
export const useEnterFromJobsScreenStore = createStore(isEnterAfterJobsScreenInitState, (set) => ({
  setFilterJobType: (filterJobType: string | null) => set({ filterJobType }),
  setIsEnterFromJobsScreen: () => set({ isEnterFromJobsScreen: true }),
  clearIsEnterFromJobsScreen: () => set(isEnterAfterJobsScreenInitState),
}));
