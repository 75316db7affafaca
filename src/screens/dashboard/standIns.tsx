import type { AnnouncementRecord } from '@/models/records/announcement';
import type { AppNavigation } from '@/navigation/useAppNavigation';

/*
 * What the map shows of features that are still to be built. Each stands here with its true type, and is imported from
 * its own feature once that is there.
 */

const NO_ANNOUNCEMENTS: readonly AnnouncementRecord[] = [];
export function useLocalAnnouncements() {
  return { data: NO_ANNOUNCEMENTS, isLoading: false };
}

export class AnnouncementShowStatus {
  async getIsTodayNoShowAgain() {
    return false;
  }
}

type Announcements = readonly AnnouncementRecord[];
export const TopAnnouncement = (_props: { announcements: Announcements; navigation: AppNavigation }) => null;
export const AnnouncementModalScreen = (_props: {
  visible: boolean;
  announcements: Announcements;
  onClose: () => void;
}) => null;

export const JobEntryPoint = () => null;

const ENTRY_METHOD_TYPES = { MAP: 'map', TAB: 'tab', MENU: 'menu' } as const;
export const JobRecordEvent = { getEntryMethodTypes: () => ENTRY_METHOD_TYPES };
