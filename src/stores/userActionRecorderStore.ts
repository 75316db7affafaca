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

/** What is recorded can be anything, and a failed record must never keep a rider from pressing or moving on. */
function withoutFailing<Entry>(record: (entry: Entry) => void) {
  return (entry: Entry) => {
    try {
      record(entry);
    } catch (error) {
      console.warn(error);
    }
  };
}

/** Buttons and moves record through these two; the root puts the real ones in, which know the rider and the services. */
export const useUserActionRecorderStore = createStore(
  {
    record: (_action: UserAction) => {},
    recordAmplitudeEvent: (_entry: AmplitudeEntry) => {},
  },
  (set) => ({
    setRecord: (record: (action: UserAction) => void) => set({ record: withoutFailing(record) }),
    setRecordAmplitudeEvent: (record: (entry: AmplitudeEntry) => void) =>
      set({ recordAmplitudeEvent: withoutFailing(record) }),
  }),
);
