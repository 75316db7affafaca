/*
 * Keeps texts in localStorage, which tabs of one origin share.
 */
import { browserStorage } from './browserStorage';

export const storage = browserStorage(() => window.localStorage);
