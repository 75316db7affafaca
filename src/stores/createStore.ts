import { create, type StoreApi } from 'zustand';
import { StoreCleanerInvoker } from './storeCleaner';

type Options<Fields> = {
  /** What of the store must survive a logout, laid over its initial fields. Without `clearedAtLogout` nothing is cleared. */
  clearedAtLogout?: boolean | (() => Partial<Fields>);
};

/**
 * A small app-wide store: plain fields, the actions on them, and `reset`.
 *
 *     export const useBasketStore = createStore({ books: [] as Book[] }, (set) => ({
 *       add: (book: Book) => set(({ books }) => ({ books: [...books, book] })),
 *     }), { clearedAtLogout: true });
 *
 * Components select the smallest piece that they draw; code outside components uses `getState` and `setState`.
 */
export function createStore<Fields extends object, Actions extends object = object>(
  initial: Fields,
  actions: (set: StoreApi<Fields>['setState'], get: () => Fields) => Actions = () => ({}) as Actions,
  { clearedAtLogout = false }: Options<Fields> = {},
) {
  type State = Fields & Actions & { reset: () => void };

  const useStore = create<State>()((set, get) => ({
    ...initial,
    ...actions(set as StoreApi<Fields>['setState'], get),
    reset: () => set({ ...initial } as Partial<State>),
  }));

  if (clearedAtLogout) {
    StoreCleanerInvoker.addStores(() => {
      const kept = typeof clearedAtLogout === 'function' ? clearedAtLogout() : {};
      useStore.setState({ ...initial, ...kept } as Partial<State>);
    });
  }
  return useStore;
}
