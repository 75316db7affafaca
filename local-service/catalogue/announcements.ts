/*
 * Supplies the announcements of a world, from short rows that are filled up to whole records on
 * request. Ids follow the order of the rows from 1, so a row put in the middle renumbers those
 * after it. Start dates are counted back from the moment of the request, which keeps the list
 * fresh however long the service runs.
 */
import type { AnnouncementRecord } from '@/models/records/announcement';
import { HOME, NORTH_LAKE } from '../city/stations';
import { daysFromNow } from './coupons';

const DETAILS = `## 何時施工

本週每天 **09:00 至 17:00**，雨天順延。

1. 請改走北側道路
2. 還車請停在圖書館或活動中心

更多說明請見[施工公告](https://example.com/lakeside)。`;

/**
 * A row states only what differs from the defaults, as it is spread last over them. `daysAgo` and
 * `hasCover` are taken out first and never reach the record: 20 becomes a start twenty days back,
 * with the end left at thirty days ahead.
 */
type Row = Pick<AnnouncementRecord, 'title' | 'announcementType'> &
  Partial<AnnouncementRecord> & { daysAgo: number; hasCover?: boolean };

/** One of each type, in every form that makes a difference to the app. */
const rows: Row[] = [
  { daysAgo: 1, title: '湖畔步道本週施工', announcementType: 'temporary', description: DETAILS },
  { daysAgo: 20, title: '夜間騎乘請開大燈', announcementType: 'safe', location: HOME.key, isDisplay: true },
  {
    daysAgo: 3,
    title: '週末騎乘八折',
    announcementType: 'discount',
    location: `${NORTH_LAKE.key},${HOME.key}`,
    isDisplay: true,
    hasCover: true,
    description: '週六、週日全天適用，結帳時自動折抵。',
    url: 'https://example.com/weekend',
  },
  { daysAgo: 4, title: '週日凌晨系統維護', announcementType: 'system', description: '02:00 至 04:00 無法租借車輛。' },
  { daysAgo: 5, title: '新版地圖上線', announcementType: 'systemUpdate', isDisplay: true, url: '無' },
  { daysAgo: 0.5, title: '北湖新增站點', announcementType: 'opening', location: NORTH_LAKE.key, isDisplay: true },
  { daysAgo: 30, title: '校慶週末改道', announcementType: 'safe', endAt: daysFromNow(-2), isDisplay: true },
];

/** `address` is that of the world, which serves the pictures too. */
export const announcementsAt = (address: string): AnnouncementRecord[] =>
  rows.map(({ daysAgo, hasCover, ...row }, index) => ({
    id: index + 1,
    startAt: daysFromNow(-daysAgo),
    endAt: daysFromNow(30),
    location: '',
    isDisplay: false,
    coverResource: hasCover
      ? { link: `${address}pictures/cover/${encodeURIComponent(`${row.title}，結帳自動折抵`)}/dino.rider` }
      : null,
    description: '轉彎前先減速，雙手不離把手。',
    url: null,
    ...row,
  }));
