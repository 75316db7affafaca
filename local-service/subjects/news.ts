/*
 * Serves the operator's settings, announcements and legal texts, and the signed-in rider's
 * notifications. Options and announcements are built per request because they depend on the
 * world's address, while the legal texts are the same for everyone. Marking as read changes the
 * rider's notification objects, which the list then returns.
 */
import type { AnnouncementRecord } from '@/models/records/announcement';
import type { NotificationRecord } from '@/models/records/notification';
import type { AppConfig, OptionRecord } from '@/models/records/option';
import { announcementsAt } from '../catalogue/announcements';
import { privacies, terms } from '../catalogue/legalTexts';
import { optionsAt } from '../catalogue/options';
import { bodyOf, signedIn, subject, worldAddress } from '../context';

/** Texts and settings of the operator, notifications. */
export const news = subject();

const appConfig: AppConfig = {};
news.get('/ravo-options', (c) => c.json(optionsAt(worldAddress(c)) satisfies OptionRecord[]));
// The settings travel as JSON text inside the JSON reply, so the value here is the string "{}".
news.get('/ravo-options/app-config', (c) =>
  c.json([{ name: 'app_config', value: JSON.stringify(appConfig) }] satisfies OptionRecord[]),
);
news.get('/announcements', (c) => c.json(announcementsAt(worldAddress(c)) satisfies AnnouncementRecord[]));

news.get('/terms', (c) => c.json(terms));
news.get('/privacies', (c) => c.json(privacies));

news.get('/notifications/self-notification-list', (c) =>
  c.json(signedIn(c).notifications satisfies NotificationRecord[]),
);
news.patch('/account-notifications/read', async (c) => {
  const { notificationIds = [] } = await bodyOf<{ notificationIds: number[] }>(c);
  // Walks the rider's own notifications, so ids that belong to nobody or to another rider change
  // nothing.
  for (const notification of signedIn(c).notifications) {
    if (notificationIds.includes(notification.notificationId)) notification.haveRead = true;
  }
  return c.json({ success: true });
});
