/** What was published with a bundle: `label` is "v" and its number. */
export type Bundle = { label?: string };

export type UpdatesModule = {
  /** The newer bundle that the update service offers, or null. Rejects when the service can't be asked. */
  checkForUpdate(): Promise<Bundle | null>;
  /** Null for the bundle that came with the app. */
  getRunningBundle(): Bundle | null;
  /** Answers whether a new bundle is ready; it runs from the next start on. */
  downloadUpdate(): Promise<boolean>;
  /** A hook: how much of the download has arrived, 0 to 1. */
  useDownloadProgress(): number;
  /** Starts the app again, with the bundle that was downloaded. */
  restartWithUpdate(): Promise<void>;
};
