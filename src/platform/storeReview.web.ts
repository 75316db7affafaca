/*
 * Shows an alert that stands in for the phone's store review window.
 */
import { showAlert } from './alert';
import type { StoreReviewModule } from './storeReview.types';

export const askForReview: StoreReviewModule['askForReview'] = async () =>
  showAlert({
    title: '為 ravo 評分',
    message: '手機會在這裡開啟應用程式商店的評分視窗。',
    buttons: [{ text: '知道了' }],
  });
