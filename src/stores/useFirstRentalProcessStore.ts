import { createStore } from './createStore';

export const isEnterAfterFirstRentalProcessInitState = { isEnterAfterFirstRentalProcess: false };

/** The rider was led from the first ride to the missions: applying for a passport leads back there. */
export const useFirstRentalProcessStore = createStore(isEnterAfterFirstRentalProcessInitState, (set) => ({
  setIsEnterAfterFirstRentalProcess: () => set({ isEnterAfterFirstRentalProcess: true }),
  clearEnterAfterFirstRentalProcess: () => set({ isEnterAfterFirstRentalProcess: false }),
}));
