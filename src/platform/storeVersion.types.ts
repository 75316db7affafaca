/** `storeUrl`: the app's page in the store. */
export type StoreVersion = { isNeeded: boolean; storeUrl?: string };

export type StoreVersionModule = {
  getInstalledVersion(): string;
  /** Whether the store of the country has a newer version than the installed one. */
  checkStoreVersion(country: string): Promise<StoreVersion>;
};
