type Cleaner = () => void;

/** What logout and account deletion run, so that nothing of one rider reaches the next. */
export const StoreCleanerInvoker = {
  storeCleaners: [] as Cleaner[],

  addStores(cleaner: Cleaner) {
    this.storeCleaners = [...this.storeCleaners, cleaner];
  },

  clear() {
    for (const clean of this.storeCleaners) clean();
  },
};
