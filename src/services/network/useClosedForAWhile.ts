import { useCallback, useEffect, useState } from 'react';

const CLOSED_MS = 5000;

/** A notice that the rider closes comes back after five seconds, if there is still something to say. */
export function useClosedForAWhile() {
  const [isClosed, setIsClosed] = useState(false);
  useEffect(() => {
    if (!isClosed) return;
    const timer = setTimeout(() => setIsClosed(false), CLOSED_MS);
    return () => clearTimeout(timer);
  }, [isClosed]);
  return [isClosed, useCallback(() => setIsClosed(true), [])] as const;
}
