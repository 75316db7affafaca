import { createStore } from './createStore';

export const UserActionTypes = { AppStart: 'AppStart', Press: 'Press', Navigate: 'Navigate' } as const;

export type UserAction = {
  type: keyof typeof UserActionTypes;
  event?: object;
  payload?: object | null;
};

/** A business event that is not a press or a move of its own. `event` is JSON text. */
export type AmplitudeEntry = {
  accountId?: number | null;
  data: { type: string; event: string; payload?: object | null };
};

/** Buttons and moves record through these two; the root puts the real ones in, which know the rider and the services. */
export const useUserActionRecorderStore = createStore(
  {
    record: (_action: UserAction) => {},
    recordAmplitudeEvent: (_entry: AmplitudeEntry) => {},
  },
  (set) => ({
    setRecord: (record: (action: UserAction) => void) => set({ record }),
    setRecordAmplitudeEvent: (recordAmplitudeEvent: (entry: AmplitudeEntry) => void) => set({ recordAmplitudeEvent }),
  }),
);
