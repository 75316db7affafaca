import { useCallback, useEffect, useRef, useState } from 'react';
import { useJobsMapBrowseCount } from '@/hooks/queries/jobs';
import { useJobBrowseCountStore } from '@/stores/useJobBrowseCountStore';

const FULL_BATCH = 50;
const QUIET_MS = 3000;

/** How many riders follow the offers that a list shows. They are asked for many at a time, or once the list is still. */
export function useJobBrowseCount() {
  const { jobIdMapBrowseCount, setJobIdMapBrowseCount } = useJobBrowseCountStore();
  const pending = useRef<string[]>([]);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const [requested, setRequested] = useState<string[]>([]);
  const { data: counts } = useJobsMapBrowseCount(requested);
  useEffect(() => {
    if (Object.keys(counts).length > 0) setJobIdMapBrowseCount(counts);
  }, [counts, setJobIdMapBrowseCount]);

  const handleUpdateFetchJobsId = useCallback((ids: readonly string[]) => {
    clearTimeout(timer.current);
    const known = useJobBrowseCountStore.getState().jobIdMapBrowseCount;
    // Those that the service left out are asked for again with the next ones.
    pending.current = [...new Set([...pending.current, ...ids])].filter((id) => !Object.hasOwn(known, id));
    const request = () => {
      if (pending.current.length > 0) setRequested(pending.current);
    };
    if (pending.current.length >= FULL_BATCH) request();
    else timer.current = setTimeout(request, QUIET_MS);
  }, []);

  return { jobIdMapBrowseCount, handleUpdateFetchJobsId };
}
