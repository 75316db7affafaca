import { createStore } from './createStore';

export type Failure = 'timeout' | 'internalError';

/**
 * The dialog that tells of a service which is down or silent: one for a burst of failures. It never comes by itself over
 * the card of a ride or a booking, which tells what it lacks; what the rider has pressed there may fail in it.
 */
export const useFailureStore = createStore({ shown: null as Failure | null, isCardShown: false }, (set, get) => ({
  tell: (failure: Failure, isOfRead = false) => {
    const { shown, isCardShown } = get();
    if (!shown && !(isOfRead && isCardShown)) set({ shown: failure });
  },
  close: () => set({ shown: null }),
  /** Whatever was told before, the machine is there. */
  setCardShown: (isCardShown: boolean) => set(isCardShown ? { isCardShown, shown: null } : { isCardShown }),
}));
