/** What announcements are about, and what riders read for it. The operator's other types count as "temporary". */
export const announcementTypeNameMap = {
  system: '系統維護',
  systemUpdate: '系統更新',
  temporary: '臨時公告',
  discount: '優惠資訊',
  safe: '安全事項',
} as const;

export type AnnouncementType = keyof typeof announcementTypeNameMap;
