import { useMemo } from 'react';
import { type ReadState, readWith } from '@/hooks/queries/defineQuery';
import type { Announcement } from '@/hooks/queries/notices';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import { useAnnouncements, useKnownPosition } from '@/hooks/queries/userQueryHooks';
import { useIsLate } from '@/hooks/useIsLate';
import { getLocalAnnouncements } from './localAnnouncements';

/** Settings have a placeholder, which passes for an answer, and what has failed once may cover nothing again. */
const isFirstLoad = ({ isFetching, isFetched }: Pick<ReadState<unknown>, 'isFetching' | 'isFetched'>) =>
  isFetching && !isFetched;

/** The running announcements for the place of the last position fix; it takes none itself. */
export function useLocalAnnouncements(): ReadState<Announcement[]> {
  const announcements = useAnnouncements();
  const { position: place, isAwaited: isPositionAwaited } = useKnownPosition();
  const settings = useLocationSettings();
  const [all, locations] = [announcements.data, settings.data];
  const data = useMemo(() => getLocalAnnouncements(all ?? [], place, locations), [all, place, locations]);

  const isFirst = isFirstLoad(announcements) || isPositionAwaited || isFirstLoad(settings);
  const { isLate } = useIsLate(isFirst);
  return readWith(announcements as ReadState<Announcement[]>, { data, isLoading: isFirst && !isLate });
}
