import { useEffect, useState } from 'react';
import { openAddress } from '@/platform/links';
import { type EntryMethod, isEntryMethod, JobRecordEvent } from './jobRecordEvent';

/**
 * Opens an offer's own page, which learns from where and how the rider came. `given`: the way in, as the screen was
 * opened with it. The phone keeps it for when the rider comes back from the filter or from the passport form.
 */
export function useRedirectToJobDetails(given: unknown) {
  const isGiven = isEntryMethod(given);
  const [kept, setKept] = useState<EntryMethod | null>();
  useEffect(() => {
    if (isGiven) {
      JobRecordEvent.recordJobEntryMethod(given);
      return;
    }
    const take = (method: unknown) => setKept(isEntryMethod(method) ? method : null);
    JobRecordEvent.getJobEntryMethod().then(take, () => take(null));
  }, [isGiven, given]);

  const method = isGiven ? given : kept;
  return {
    isRedirectEventInitialing: method === undefined,
    onHandleRedirect: (link: string) => {
      const medium = method ? `&utm_medium=${method}` : '';
      // A phone without a browser leaves the rider where he is.
      openAddress(`${link}?jobsource=ravo&utm_source=ravo${medium}`).catch(console.warn);
    },
  };
}
