import type {
  AccountApplyRecord,
  AccountApplyReply,
  AccountApplyRequest,
  DrivingLicenceRequest,
  PassportRecord,
  UploadApplyImageReply,
} from '@/models/records/application';
import { bodyOf, numberParam, signedIn, subject } from '../context';
import { newId } from '../ids';
import { readPicture } from '../uploads';

/** Applications for a passport, a student's price or the right to rent. */
export const passport = subject();

passport.get('/passport', (c) =>
  c.json([
    { id: 1, type: 'hsinchu_Student' },
    { id: 2, type: 'hsinchu_Staff' },
  ] satisfies PassportRecord[]),
);
passport.get('/account-apply/self-apply', (c) =>
  c.json((signedIn(c).applications.at(-1) ?? null) satisfies AccountApplyRecord | null),
);
passport.post('/account-apply', async (c) => {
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
passport.patch('/account-apply/self/:id', async (c) => {
  const application = signedIn(c).applications.find(({ id }) => id === numberParam(c, 'id'));
  const { selected } = await bodyOf<AccountApplyRecord>(c);
  if (application && selected !== undefined) application.selected = selected;
  return c.json({ success: true });
});
passport.post('/account-apply/upload-attachment', async (c) => {
  signedIn(c);
  return c.json({ success: true, result: { id: await readPicture(c) } } satisfies UploadApplyImageReply);
});
passport.post('/accounts/:kind/photos', async (c) => {
  signedIn(c);
  return c.json({ id: await readPicture(c) });
});
/** Nobody sits in the office here: the licence is accepted as soon as its form is complete. */
passport.post('/account-apply/vehicle-driving-licence', async (c) => {
  const { account } = signedIn(c);
  const form = JSON.parse((await bodyOf<DrivingLicenceRequest>(c)).applicationForm || '{}');
  if (!form.frontDrivingLicencePhotoId || !form.frontIdCardPhotoId) return c.json({ error: 'MISSING_PHOTO' });
  Object.assign(account, { isIdCardVerified: true, isDrivingLicenceVerified: true });
  return c.json({ success: true });
});
