/*
 * Takes applications, photos and driving licences from the signed-in rider and keeps the results
 * on the rider. Pictures are uploaded first and yield ids, which the licence form then refers to.
 * Applications are appended to a list whose last entry counts as the current one.
 */
import type {
  AccountApplyRecord,
  AccountApplyReply,
  AccountApplyRequest,
  DrivingLicenceForm,
  DrivingLicenceRequest,
  PassportApplicationForm,
  PassportRecord,
  UploadApplyImageReply,
} from '@/models/records/application';
import { LOCATION_KEY, STUDENTS_ONLY_SCHOOL } from '../catalogue/places';
import { bodyOf, numberParam, signedIn, subject } from '../context';
import { newId } from '../ids';
import { readPicture } from '../uploads';

/** Applications for a passport, a student's price or the right to rent. */
export const passport = subject();

passport.get('/passport', (c) =>
  c.json([
    { id: 1, type: `${LOCATION_KEY}_Student` },
    { id: 2, type: `${LOCATION_KEY}_Staff` },
    { id: 3, type: `${STUDENTS_ONLY_SCHOOL}_Student` },
  ] satisfies PassportRecord[]),
);
// A rider who has never applied gets an explicit null.
passport.get('/account-apply/self-apply', (c) =>
  c.json((signedIn(c).applications.at(-1) ?? null) satisfies AccountApplyRecord | null),
);
passport.post('/account-apply', async (c) => {
  const rider = signedIn(c);
  const application = await bodyOf<AccountApplyRequest>(c);
  // The form arrives as JSON text inside the JSON body. A missing or empty one is read as an empty
  // form, which leaves the application unapproved.
  const form: PassportApplicationForm = JSON.parse(application.applicationForm || '{}');
  // The order of the fields matters. Those before the spread are defaults that the request may
  // replace, while those after it, such as the owner and the approval, win over whatever the
  // request sends.
  const instance: AccountApplyRecord = {
    applicationForm: '{}',
    startTime: null,
    endTime: null,
    ...application,
    id: newId(c.get('world')),
    accountId: rider.account.id,
    // Students wait until somebody at the control desk has looked at their papers.
    approved: form.passportType === 'Staff',
    selected: true,
    reviewTime: null,
  };
  rider.applications.push(instance);
  return c.json({ instance } satisfies AccountApplyReply);
});
passport.patch('/account-apply/self/:id', async (c) => {
  const application = signedIn(c).applications.find(({ id }) => id === numberParam(c, 'id'));
  const { selected } = await bodyOf<AccountApplyRecord>(c);
  // Compared with undefined, so that false is stored too and a request can take the selection
  // back.
  if (application && selected !== undefined) application.selected = selected;
  return c.json({ success: true });
});
passport.post('/account-apply/upload-attachment', async (c) => {
  signedIn(c);
  return c.json({ success: true, result: { id: await readPicture(c) } } satisfies UploadApplyImageReply);
});
passport.post('/accounts/:kind/photos', async (c) => {
  const { account } = signedIn(c);
  const id = await readPicture(c);
  // The kind in the path names the field: "portrait" would set portraitFileId.
  Object.assign(account, { [`${c.req.param('kind')}FileId`]: id });
  return c.json({ id });
});
/** Nobody sits in the office here: the licence is accepted as soon as its form is complete. */
passport.post('/account-apply/vehicle-driving-licence', async (c) => {
  const { account } = signedIn(c);
  const form: DrivingLicenceForm = JSON.parse((await bodyOf<DrivingLicenceRequest>(c)).applicationForm || '{}');
  const { frontIdCardPhotoId, backIdCardPhotoId, frontDrivingLicencePhotoId, backDrivingLicencePhotoId } = form;
  const photos = [frontIdCardPhotoId, backIdCardPhotoId, frontDrivingLicencePhotoId, backDrivingLicencePhotoId];
  // All four ids must belong to uploads of this world. One missing or unknown id ends the request
  // with the account unchanged.
  if (!photos.every((id) => c.get('world').uploads.has(id))) return c.json({ error: 'MISSING_PHOTO' });
  Object.assign(account, { isIdCardVerified: true, isDrivingLicenceVerified: true });
  return c.json({ success: true });
});
