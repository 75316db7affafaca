import { requireNativeModule } from 'expo';

type RiderPhone = {
  /** Whether what last opened the app, a link for one, is still to be followed. From then on it counts as followed. */
  claimLaunch(): Promise<boolean>;
  /** Deletes the cookies, caches and all else that web pages have left in the app. */
  clearWebData(): Promise<void>;
};

/** The app's own native module: `modules/rider-phone`. */
export const riderPhone = () => requireNativeModule<RiderPhone>('RiderPhone');
