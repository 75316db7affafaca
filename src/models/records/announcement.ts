import type { ResourceRecord } from './station';

export type AnnouncementRecord = {
  id: number;
  title: string;
  /** A key of `announcementTypeNameMap`; the app counts any other as "temporary". */
  announcementType: string;
  startAt: string;
  endAt: string;
  /** Location keys with commas between; empty: everywhere. */
  location?: string | null;
  isDisplay?: boolean;
  coverResource?: ResourceRecord | null;
  /** Markdown. */
  description?: string | null;
  url?: string | null;
};
