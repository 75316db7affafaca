import type { ResourceRecord } from './station';

export type AnnouncementType = 'system' | 'systemUpdate' | 'temporary' | 'discount' | 'safe';

export type AnnouncementRecord = {
  id: number;
  title: string;
  /** One of `AnnouncementType`; the app counts any other as "temporary". */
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
