import { browserStorage } from './browserStorage';

/** Kept per tab, so that two riders can be signed in side by side. */
export const secureStorage = browserStorage(() => window.sessionStorage);
