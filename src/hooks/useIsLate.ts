import { useEffect, useState } from 'react';

/** A system that waits for its own question about the position answers later, or never. */
const PATIENCE_MS = 15_000;

/** Whether somebody has waited long enough. */
export function useIsLate(isLoading: boolean, patienceMs = PATIENCE_MS) {
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    if (!isLoading) setIsLate(false);
    if (!isLoading || isLate) return;
    const timer = setTimeout(() => setIsLate(true), patienceMs);
    return () => clearTimeout(timer);
  }, [isLoading, isLate, patienceMs]);
  return { isLate: isLoading && isLate, waitAgain: () => setIsLate(false) };
}
