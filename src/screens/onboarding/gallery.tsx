import type { Sample } from '@/components/gallery/sample';

/** Parts of these screens in states that are hard to reach. */
export const onboardingSamples: Sample[] = [];
