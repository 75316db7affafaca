import type { AnnouncementRecord } from '@/models/records/announcement';
import type { LocationSettings } from '@/models/records/option';
import type { Position } from '@/platform/position.types';
import { getNearestLocation } from '@/utils/geo';

/**
 * Those that apply where the rider is, in their order. The nearest location counts, however far away it is. While the
 * rider's place is unknown, only those for everywhere remain.
 */
export function getLocalAnnouncements<Announcement extends Pick<AnnouncementRecord, 'location'>>(
  announcements: readonly Announcement[],
  position: Pick<Position, 'coords'> | null | undefined,
  locations: LocationSettings,
): Announcement[] {
  const nearest = position ? getNearestLocation(position.coords, locations).locationKey : null;
  return announcements.filter(
    ({ location }) => !location || (nearest !== null && location.split(',').includes(nearest)),
  );
}

const MOST_ROWS = 3;

/** What the dashboard's modal lists: the newest, then those that the operator has chosen for it. */
export function modalRowsOf<Announcement extends Pick<AnnouncementRecord, 'id' | 'isDisplay'>>(
  announcements: readonly Announcement[],
) {
  const [newest] = announcements;
  if (!newest) return { rows: [], hasMore: false };
  const others = announcements.filter(({ id, isDisplay }) => isDisplay && id !== newest.id);
  const rows = [newest, ...others.slice(0, MOST_ROWS - 1)];
  return { rows, hasMore: rows.length < announcements.length };
}
