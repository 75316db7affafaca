import type { LegalTextRecord } from '@/models/records/account';
import type { AnnouncementRecord } from '@/models/records/announcement';
import type { NotificationRecord } from '@/models/records/notification';
import type { AppConfig, OptionRecord } from '@/models/records/option';
import { announcementsAt } from '../catalogue/announcements';
import { optionsAt } from '../catalogue/options';
import { bodyOf, signedIn, subject, worldAddress } from '../context';

/** Texts and settings of the operator, notifications. */
export const news = subject();

const appConfig: AppConfig = {};
news.get('/ravo-options', (c) => c.json(optionsAt(worldAddress(c)) satisfies OptionRecord[]));
news.get('/ravo-options/app-config', (c) =>
  c.json([{ name: 'app_config', value: JSON.stringify(appConfig) }] satisfies OptionRecord[]),
);
news.get('/announcements', (c) => c.json(announcementsAt(worldAddress(c)) satisfies AnnouncementRecord[]));

const legalText = (content: string): LegalTextRecord[] => [{ createdAt: '2024-01-01T00:00:00.000Z', content }];
news.get('/terms', (c) => c.json(legalText('騎乘前請檢查煞車與電量，並遵守交通規則。')));
news.get('/privacies', (c) => c.json(legalText('我們只在提供服務所需的範圍內使用您的資料。')));

news.get('/notifications/self-notification-list', (c) =>
  c.json(signedIn(c).notifications satisfies NotificationRecord[]),
);
news.patch('/account-notifications/read', async (c) => {
  const { notificationIds = [] } = await bodyOf<{ notificationIds: number[] }>(c);
  for (const notification of signedIn(c).notifications) {
    if (notificationIds.includes(notification.notificationId)) notification.haveRead = true;
  }
  return c.json({ success: true });
});
