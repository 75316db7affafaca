/** `source`: a film that comes with the app. */
export type LoopingVideoProps = { source: number; width: number; height: number };
