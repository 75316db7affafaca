import { useCallback, useState } from 'react';

/** Whether something has been read: then also "there is none" is an answer. */
export type Knowledge = 'KNOWN' | 'UNKNOWN' | 'FAILED';

/**
 * What could not be read counts as failed until it is there, or until the rider asks again: he is not made to wait for
 * each of the loads that are repeated in the background.
 */
export function useLastingFailure(knowledge: Knowledge, load: () => void): [knowledge: Knowledge, retry: () => void] {
  const [hasFailed, setHasFailed] = useState(false);
  if (knowledge !== 'UNKNOWN' && hasFailed !== (knowledge === 'FAILED')) setHasFailed(!hasFailed);
  const retry = useCallback(() => {
    load();
    setHasFailed(false);
  }, [load]);
  return [hasFailed ? 'FAILED' : knowledge, retry];
}
