import type { LegalTextRecord } from '@/models/records/account';
import type { AnnouncementRecord } from '@/models/records/announcement';
import type {
  AccountApplyRecord,
  AccountApplyReply,
  AccountApplyRequest,
  DrivingLicenceRequest,
  PassportRecord,
  UploadApplyImageReply,
} from '@/models/records/application';
import type { NotificationRecord } from '@/models/records/notification';
import type { AppConfig, OptionRecord } from '@/models/records/option';
import { announcements, options } from '../catalogue/options';
import { bodyOf, numberParam, signedIn, subject } from '../context';
import { newId } from '../ids';
import { readPicture } from '../uploads';

/** Texts and settings of the operator, notifications, applications. */
export const news = subject();

const appConfig: AppConfig = {};
news.get('/ravo-options', (c) => c.json(options satisfies OptionRecord[]));
news.get('/ravo-options/app-config', (c) =>
  c.json([{ name: 'app_config', value: JSON.stringify(appConfig) }] satisfies OptionRecord[]),
);
news.get('/announcements', (c) => c.json(announcements satisfies AnnouncementRecord[]));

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

news.get('/passport', (c) =>
  c.json([
    { id: 1, type: 'hsinchu_Student' },
    { id: 2, type: 'hsinchu_Staff' },
  ] satisfies PassportRecord[]),
);
news.get('/account-apply/self-apply', (c) =>
  c.json((signedIn(c).applications.at(-1) ?? null) satisfies AccountApplyRecord | null),
);
news.post('/account-apply', async (c) => {
  const rider = signedIn(c);
  const instance: AccountApplyRecord = {
    applicationForm: '{}',
    startTime: null,
    endTime: null,
    ...(await bodyOf<AccountApplyRequest>(c)),
    id: newId(c.get('world')),
    accountId: rider.account.id,
    approved: false,
    selected: true,
    reviewTime: null,
  };
  rider.applications.push(instance);
  return c.json({ instance } satisfies AccountApplyReply);
});
news.patch('/account-apply/self/:id', async (c) => {
  const application = signedIn(c).applications.find(({ id }) => id === numberParam(c, 'id'));
  const { selected } = await bodyOf<AccountApplyRecord>(c);
  if (application && selected !== undefined) application.selected = selected;
  return c.json({ success: true });
});
news.post('/account-apply/upload-attachment', async (c) => {
  signedIn(c);
  return c.json({ success: true, result: { id: await readPicture(c) } } satisfies UploadApplyImageReply);
});
news.post('/accounts/:kind/photos', async (c) => {
  signedIn(c);
  return c.json({ id: await readPicture(c) });
});
/** Nobody sits in the office here: the licence is accepted as soon as its form is complete. */
news.post('/account-apply/vehicle-driving-licence', async (c) => {
  const { account } = signedIn(c);
  const form = JSON.parse((await bodyOf<DrivingLicenceRequest>(c)).applicationForm || '{}');
  if (!form.frontDrivingLicencePhotoId || !form.frontIdCardPhotoId) return c.json({ error: 'MISSING_PHOTO' });
  Object.assign(account, { isIdCardVerified: true, isDrivingLicenceVerified: true });
  return c.json({ success: true });
});
news.post('/question-reports/in-return', (c) => c.json({}));
