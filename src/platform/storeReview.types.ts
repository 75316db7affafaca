export type StoreReviewModule = {
  /** The system decides whether the rider sees anything, and tells nobody. */
  askForReview(): Promise<void>;
};
