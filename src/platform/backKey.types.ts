export type BackKeyModule = {
  /** Android's back key does nothing until the answer is called, nor does a browser's, once. */
  holdBackKey(): (() => void) | undefined;
};
