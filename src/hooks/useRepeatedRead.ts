import { useEffect, useState } from 'react';
import { growingWait } from '@/utils/growingWait';
import { useLatest } from '@/utils/useLatest';

type Missing = {
  /** Something that the screen can't do without has not been read yet. */
  isMissing: boolean;
  /** It is being read. Whoever began that tells of a failure. */
  isFetching: boolean;
  /** Reads it in silence: the rider knows of the bad line. */
  read: () => Promise<unknown>;
  longestWaitMs?: number;
};

/** Asks again and again for what is missing. Answers how often it has asked in vain. */
export function useRepeatedRead({ isMissing, isFetching, read, longestWaitMs }: Missing) {
  const [tries, setTries] = useState(0);
  if (!isMissing && tries > 0) setTries(0);
  const latestRead = useLatest(read);

  useEffect(() => {
    if (!isMissing || isFetching) return;
    const end = () => setTries((count) => count + 1);
    const timer = setTimeout(() => latestRead.current().then(end, end), growingWait(tries, longestWaitMs));
    return () => clearTimeout(timer);
  }, [isMissing, isFetching, tries, longestWaitMs]);
  return tries;
}
