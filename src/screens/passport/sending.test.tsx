/*
 * Tests what riders see and what the service receives when photos and applications are sent. The
 * real screens run against a fake service whose answers are given by route; the tests press
 * buttons, let time pass, and then read the texts, the moves and the recorded writes. Helpers open
 * each of the three senders, and the shared failures run against all of them. Other tests cover
 * the cleaning up of photos, approval at once, and riders who leave during an upload.
 */
import { act, screen } from '@testing-library/react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { ScreenNames as S } from '@/constants/screenNames';
import { deletePhotos } from '@/platform/photo';
import { useToastStore } from '@/stores/toastStore';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { doneButUnanswered, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { ApplyPassportFormScreen } from './form/ApplyPassportFormScreen';
import { UploadApplyPassportPictureScreen } from './pictures/UploadApplyPassportPictureScreen';
import { ApplyRentQualification } from './qualification/ApplyRentQualification';
import { ApplyRentQualificationScreen } from './qualification/ApplyRentQualificationScreen';
import { useRentQualificationPhotoStore } from './qualification/useRentQualificationPhotoStore';

// Jest lifts these calls above the imports, so the screens already load the mocked modules. The
// factory requires its module inside, as it can't use imports from outside.
jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));
// With its functions mocked no file is touched, and the calls of deletePhotos can be read.
jest.mock('@/platform/photo');
jest.mock('@/platform/animation', () => ({ DrawnAnimation: () => null }));

const UPLOAD = 'POST account-apply/upload-attachment';
const APPLY = 'POST account-apply';
const LICENCE = 'POST account-apply/vehicle-driving-licence';
const MAIL = 'POST commons/self-send-email-with-template-and-data';
const photo = { path: 'photo' };
const picture = { uploadImageId: 4, pictureData: photo };

/**
 * The upload starts on opening, so the first answer must be given here. Tests that try again
 * change the entry in answers before pressing the button.
 */
const uploadPhoto = (answer: unknown) => {
  const params = { pictureType: 'staffCardFront', pictureData: photo, file: new FormData() } as const;
  const route = { name: 'UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN', params } as const;
  return openScreen(<UploadApplyPassportPictureScreen route={route} />, { answers: { [UPLOAD]: answer } });
};

const form = <ApplyPassportFormScreen route={{ name: 'APPLY_PASSPORT_FORM_SCREEN', params: undefined }} />;

/**
 * Fills the store before the screen opens, since a form without a passportType leads away at once.
 * It then presses the send button, so callers get a form that has been sent once with the given
 * answer.
 */
async function openForm(answer: unknown, saved: unknown = { success: true }) {
  await signIn();
  useApplyPassportFormStore.getState().setApplyPassportForm({
    passportType: 'Staff',
    school: 'lake',
    sex: 'F',
    staffCardFront: picture,
    staffCardBack: picture,
  });
  const opened = await openScreen(form, {
    answers: {
      [APPLY]: answer,
      'POST accounts/update-user-profile': saved,
      'GET passport': [{ id: 2, type: 'lake_Staff' }],
      'GET ravo-options': [{ name: 'passport_schools', value: '{"lake":{"name":"湖畔大學"}}' }],
    },
  });
  await press('送出');
  return opened;
}

/**
 * Sends as soon as it renders. By default all four photos are accepted under the same number, so a
 * failure comes from the application alone unless uploaded says otherwise.
 */
const applyForLicence = (answer: unknown, uploaded: unknown = { success: true, result: { id: 4 } }) =>
  openScreen(
    <ApplyRentQualification
      frontIdCardPhoto={photo}
      backIdCardPhoto={photo}
      frontDrivingLicencePhoto={photo}
      backDrivingLicencePhoto={photo}
      onNext={() => {}}
      onClose={() => {}}
    />,
    { answers: { [UPLOAD]: uploaded, [LICENCE]: answer } },
  );

/**
 * In the last case the service has done its work but the phone can't know, so it must be treated
 * as a failure as well.
 */
const FAILURES: [string, unknown][] = [
  ['is refused in an accepted reply', { error: 'BAD_PAPERS' }],
  ['is refused', refusal('BAD_PAPERS')],
  ['is not done and not answered', noAnswer()],
  ['is done and not answered', doneButUnanswered(() => {})],
];

describe.each(FAILURES)('what %s never looks sent, and can be sent again', (_, answer) => {
  test('a photo', async () => {
    const { answers, moves } = await uploadPhoto(answer);
    expect(screen.getByText('上傳失敗')).toBeOnTheScreen();
    answers[UPLOAD] = { success: true, result: { id: 12 } };
    await press('再試一次');
    // The success is shown for 2000 ms before the screen moves on by itself.
    await pass(2000);
    const payload = { staffCardFront: { uploadImageId: 12, pictureData: photo } };
    // One move in all: the failed first try must not have led to the form.
    expect(moves).toEqual([[S.APPLY_PASSPORT_FORM_SCREEN, { from: S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN, payload }]]);
  });

  test('an application for a pass', async () => {
    const { answers, moves, writes } = await openForm(answer);
    expect(screen.queryByText('申請已送出！')).toBeNull();
    expect(screen.queryByText('身份申請成功')).toBeNull();
    // Accepted but not approved, so the rider reads that it was sent, not that it succeeded, and
    // no mail goes out.
    answers[APPLY] = { instance: { id: 1, approved: false } };
    await press('送出');
    expect(screen.getByText('申請已送出！')).toBeOnTheScreen();
    await press('確定');
    expect(moves).toEqual([[S.MEMBER_SETTING_SCREEN]]);
    expect(writes()).not.toContain(MAIL);
  });

  test('an application for e-motorbikes', async () => {
    const { answers, writes } = await applyForLicence(answer);
    await pass(2000);
    expect(screen.getByText('喔噢！上傳失敗')).toBeOnTheScreen();
    // Nobody says what the service answers.
    answers[LICENCE] = '';
    // The hook keeps the photos' numbers from the first try, so this one repeats just the
    // application. That is why the count below stays at four, one for each side, over both tries.
    await press('再試一次');
    await pass(500);
    expect(screen.getByText('申請已送出！')).toBeOnTheScreen();
    // The service has taken the photos, and the phone hasn't got them any more.
    expect(writes().filter((call) => call === UPLOAD)).toHaveLength(4);
  });
});

// These replies arrive without a transport error, yet none carries a number to refer to the photo
// by. Going back must then open the form without a payload.
test.each([
  ['a reply without the picture', {}],
  ['a reply without the picture’s number', { success: true, result: {} }],
  ['a page', '<html></html>'],
])('%s is no upload', async (_, answer) => {
  const { moves } = await uploadPhoto(answer);
  await press('返回');
  expect(moves).toEqual([[S.APPLY_PASSPORT_FORM_SCREEN]]);
});

// The reply does carry an id, so this fails if the hook looks at the id without looking at success
// first.
test('no licence is applied for with a photo that the service has not taken', async () => {
  const { writes } = await applyForLicence({}, { success: false, result: { id: 4 } });
  expect(screen.getByText('喔噢！上傳失敗')).toBeOnTheScreen();
  expect(writes()).not.toContain(LICENCE);
});

test('each side of the papers is applied for under its own name', async () => {
  // The fake service numbers each photo by the attachmentType in its form, so two sides that were
  // swapped on the way would show up in the ids.
  const ids: Record<string, number> = { frontIdCard: 1, backIdCard: 2, frontDrivingLicence: 3, backDrivingLicence: 4 };
  const store = (form: FormData) => ({ success: true, result: { id: ids[String(form.getAll('attachmentType')[0])] } });
  const { bodyOf } = await applyForLicence('', store);
  const { applicationForm } = bodyOf(LICENCE) as { applicationForm: string };
  // The application is sent as a JSON string inside the body, hence the second parse.
  expect(JSON.parse(applicationForm)).toEqual({
    frontIdCardPhotoId: 1,
    backIdCardPhotoId: 2,
    frontDrivingLicencePhotoId: 3,
    backDrivingLicencePhotoId: 4,
  });
});

// The photo is put straight into the store, as no camera is needed to see that unmounting clears
// it.
test('the photos of the papers go with their screen', async () => {
  const { unmount } = await openScreen(<ApplyRentQualificationScreen />);
  useRentQualificationPhotoStore.getState().setPhoto('frontIdCardPhoto', photo);
  unmount();
  expect(useRentQualificationPhotoStore.getState().frontIdCardPhoto).toBeNull();
});

// The application itself is approved; only the profile update that goes with it fails, once with a
// refusal and once without an answer. Both error dialogs are replaced by one mock, so opening
// either would be noticed.
test('no failure lies over the good news when only the profile could not be saved', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  setNetworkTimeoutOpener(openDialog);
  for (const failure of [refusal('DOWN', 500), noAnswer()]) {
    const { unmount } = await openForm({ instance: { id: 1, approved: true } }, failure);
    expect(screen.getByText('身份申請成功')).toBeOnTheScreen();
    // Takes the first screen down, so the text found in the second round can't come from it.
    unmount();
  }
  expect(openDialog).not.toHaveBeenCalled();
});

test('whoever has followed a link during the upload hears how it ended', async () => {
  const show = jest.fn();
  let finish = () => {};
  // The answer hangs until finish is called, which lets the page go while the application is still
  // under way.
  const { unmount } = await applyForLicence(() => new Promise<void>((resolve) => (finish = resolve)));
  unmount();
  // The page is gone by now, so the hook has to report through the toast; this gives the store
  // something to show it on.
  useToastStore.setState({ toastInstance: { current: { show } } });
  finish();
  await pass();
  expect(show).toHaveBeenCalledWith('申請已送出！', expect.anything());
});

// The counterpart of the unapproved case above: approved: true in the reply brings both the
// success text and the mail.
test('who is approved at once is told so, by mail too', async () => {
  const { bodyOf } = await openForm({ instance: { id: 1, approved: true } });
  expect(screen.getByText('身份申請成功')).toBeOnTheScreen();
  expect(bodyOf(MAIL)).toMatchObject({ template: 'accountApplySuccess', subject: '校園身份申請成功' });
});

// The store outlives the tests, so what an earlier one filled in has to be reset first.
test('a form without a kind of pass leads to the choice of one', async () => {
  useApplyPassportFormStore.getState().resetApplyPassportForm();
  const { moves } = await openScreen(form);
  expect(moves).toEqual([[S.APPLY_PASSPORT_SCREEN]]);
});

test('the photos of papers stay on the phone as long as the form needs them', async () => {
  // Flattens the lists passed to all calls so far into one list, in the order of deletion.
  const deleted = () => jest.mocked(deletePhotos).mock.calls.flatMap(([paths]) => paths);
  const { answers } = await openForm(refusal('BAD_PAPERS'));
  // Forgets the deletions made up to here, so the lists below hold just what follows.
  jest.mocked(deletePhotos).mockClear();
  const { setApplyPassportForm } = useApplyPassportFormStore.getState();
  for (const path of ['front', 'taken again']) {
    await act(async () => setApplyPassportForm({ staffCardFront: { uploadImageId: 5, pictureData: { path } } }));
  }
  // The path photo was replaced on the front but is still used by the back, so it stays. Only
  // front has lost its last use.
  expect(deleted()).toEqual(['front']);
  answers[APPLY] = { instance: { id: 1, approved: false } };
  await press('送出');
  // Once the application is accepted the form lets go of both pictures: the latest front, taken
  // again, and the back, photo.
  expect(deleted()).toEqual(['front', 'taken again', 'photo']);
});
