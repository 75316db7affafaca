import { type RefObject, useRef } from 'react';

/** The value of the latest drawing, for listeners and timers that outlive the one which set them up. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  latest.current = value;
  return latest;
}
