import type { Sample } from '../gallery/sample';

/** What tells of one machine, on the map, in sheets and in lists. */
export const machineSamples: Sample[] = [];
