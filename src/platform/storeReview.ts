/*
 * Requests a store review where the library reports that it can.
 */
import { hasAction, requestReview } from 'expo-store-review';
import type { StoreReviewModule } from './storeReview.types';

export const askForReview: StoreReviewModule['askForReview'] = async () => {
  if (await hasAction()) await requestReview();
};
