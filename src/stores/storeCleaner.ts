type Cleaner = () => void;

let session = 0;

/** Rises whenever a rider leaves. What was asked for an earlier session must not reach the stores of this one. */
export const getSessionNumber = () => session;

/** What logout and account deletion run, so that nothing of one rider reaches the next. */
export const StoreCleanerInvoker = {
  storeCleaners: [] as Cleaner[],

  addStores(cleaner: Cleaner) {
    this.storeCleaners = [...this.storeCleaners, cleaner];
  },

  clear() {
    // Before any store is emptied: answers of the old session count no more.
    session++;
    for (const clean of this.storeCleaners) clean();
  },
};
