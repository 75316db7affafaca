/*
 * Follows the return photo through its three screens: taking it, confirming it and uploading it.
 * Each screen is opened on its own, and `moves` shows where it would go and with which parameters,
 * so what one test expects is what the next screen starts from. The camera and the photo tools are
 * mocked; the stores and query entries that name the machine and the checkout are real and are
 * filled by the tests.
 */
import { screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { type Machine, Scooter, Vehicle } from '@/models/machine';
import type { CameraViewProps, Photo } from '@/platform/camera.types';
import { appendPhoto, compressPhoto } from '@/platform/photo';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { DisplayPictureAndUpload } from './DisplayPictureAndUpload';
import { TakePictureForReturn } from './TakePictureForReturn';
import { UploadImageScreen } from './UploadImageScreen';

/**
 * The prefix `mock` is required: Jest lifts `jest.mock` above the imports and lets its factory use
 * only outside variables named this way.
 */
const mockCamera = { isAllowed: true, takePhoto: async (): Promise<Photo> => ({ path: 'photo' }) };
jest.mock('@/platform/camera', () => ({
  CameraView: ({ ref }: CameraViewProps) => {
    // Fills the screen's ref with the fake camera, as the real view would with its handle. React
    // is required in place because the factory can't use the file's imports.
    require('react').useImperativeHandle(ref, () => mockCamera);
    return null;
  },
  // Reads the field at each call, so a test can change the permission after the mock has been set
  // up.
  hasCameraPermission: async () => mockCamera.isAllowed,
  requestCameraPermission: async () => mockCamera.isAllowed,
}));
jest.mock('@/platform/photo');

const UPLOAD = 'POST account-rental-images/upload/';
const scooter = new Scooter({ id: 1, imei: 'S1' });
const vehicle = new Vehicle({ id: 1, ModemID: 'V1' });

// `photoOf` logs each failed photo; this keeps the expected failures out of the test output.
beforeEach(() => jest.spyOn(console, 'log').mockImplementation(() => {}));

test.each([
  ['taken', true, async () => ({ path: 'photo' }), { path: 'photo' }],
  ['not to be had from the camera', true, () => Promise.reject(new Error('Broken')), null],
  ['not allowed', false, async () => ({ path: 'photo' }), null],
])('a photo is %s', async (_, isAllowed, takePhoto, pictureData) => {
  // Sets both fields in every case, so nothing is left over from the case before.
  Object.assign(mockCamera, { isAllowed, takePhoto });
  const recorded: unknown[] = [];
  // Set before the screen opens, as the permission is asked for while it opens and those events
  // would be missed otherwise.
  useUserActionRecorderStore.getState().setRecordAmplitudeEvent(({ data }) => recorded.push(data.payload));
  const { moves } = await openScreen(<TakePictureForReturn />);
  await press('拍照');
  expect(moves).toEqual([[S.DISPLAY_PICTURE_AND_UPLOAD, { pictureData }]]);
  // Only who hadn't allowed it before was asked.
  const answer = { event: 'photo_permission_popup_pressed', answer: 'not_granted' };
  expect(recorded).toEqual(isAllowed ? [] : [{ event: 'photo_permission_popup_show' }, answer]);
});

const review = (pictureData: Photo | null) =>
  openScreen(<DisplayPictureAndUpload route={{ name: 'DISPLAY_PICTURE_AND_UPLOAD', params: { pictureData } }} />);

test.each<[Machine, string]>([
  [scooter, 'S1-2026-05-01T09:30:00+08:00.jpg'],
  [vehicle, 'V1-2026-05-01T09:30:00+08:00.jpg'],
])('a confirmed photo is made smaller and named after machine and time', async (machine, name) => {
  jest.setSystemTime(new Date('2026-05-01T09:30:00+08:00'));
  // Stands for the return made just before; `returnedMachine` reads this entry to find the id and
  // type.
  writeEntry(RETURNING_MACHINE, machine);
  jest.mocked(compressPhoto).mockResolvedValue('smaller');
  const { moves } = await review({ path: 'photo' });
  await press('確認上傳，前往付款');
  const file = expect.any(FormData);
  expect(appendPhoto).toHaveBeenCalledWith(file, 'file', { name, address: 'smaller' });
  expect(moves).toEqual([[S.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN, { file, type: machine.type, when: 'RETURN' }]]);
});

test('after a restart the photo is of the machine whose ride is being paid', async () => {
  jest.setSystemTime(new Date('2026-05-01T09:30:00+08:00'));
  jest.mocked(compressPhoto).mockResolvedValue('smaller');
  // Both rides have the id 5, so only id and type together tell them apart. The e-motorbike's ride
  // is the later one: picking by id alone or by date could give `V5` instead of `S5`.
  const rides = [
    { id: 5, ModemID: 'V5', bill: '{"rentalLogId":5}', lastRentalStartedAt: new Date('2026-04-01') },
    {
      id: 5,
      scootersInfoId: 1,
      bill: '{"scooterRentalLogId":5,"imei":"S5"}',
      lastRentalStartedAt: new Date('2026-03-01'),
    },
  ];
  const route = { name: 'DISPLAY_PICTURE_AND_UPLOAD', params: { pictureData: { path: 'photo' } } } as const;
  const { moves } = await openScreen(<DisplayPictureAndUpload route={route} />, {
    rider: { id: 7, rentalLogs: rides },
  });
  // Names the scooter's ride, as a checkout opened from the ride history does. `returnedMachine`
  // reads the store at the press, so setting it after opening is early enough.
  useCheckoutContextStore.getState().setCurrentCheckoutRouteContext({
    name: S.RIDE_PLAN_CHECKOUT_SCREEN,
    params: { rentalLogId: 5, machineType: 'SCOOTER' },
  });
  await press('確認上傳，前往付款');
  expect(appendPhoto).toHaveBeenLastCalledWith(expect.anything(), 'file', {
    name: 'S5-2026-05-01T09:30:00+08:00.jpg',
    address: 'smaller',
  });
  expect(moves).toMatchObject([[S.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN, { type: 'SCOOTER' }]]);
});

test('a photo that can’t be made smaller stays, to be confirmed or taken again', async () => {
  jest.mocked(compressPhoto).mockRejectedValue(new Error('No memory'));
  const { moves } = await review({ path: 'photo' });
  await press('確認上傳，前往付款');
  // No move means the rider is still on the photo, with both buttons at hand.
  expect(moves).toEqual([]);
  expect(screen.getByText('照片處理失敗，請再試一次或重新拍照')).toBeOnTheScreen();
});

const upload = (answer: unknown) => {
  // The old `uploadImageId: 4` is there to be overwritten, while `kept` shows that the checkout's
  // other parameters survive the round trip.
  useCheckoutContextStore
    .getState()
    .setCurrentCheckoutRouteContext({ name: S.RAVO_CHECKOUT_SCREEN, params: { kept: 1, uploadImageId: 4 } });
  const params = { file: new FormData(), type: 'SCOOTER', when: 'RETURN' } as const;
  const route = { name: 'UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN', params } as const;
  return openScreen(<UploadImageScreen route={route} />, { answers: { [UPLOAD]: answer } });
};
/**
 * Without an id the expected `uploadImageId` is undefined, so a 4 left from the earlier photo
 * would fail the test.
 */
const checkoutWith = (uploadImageId?: number) => [
  [S.RAVO_CHECKOUT_SCREEN, { kept: 1, uploadImageId, isIgnorableToTakePhoto: true }],
];

test('an uploaded photo goes back to the checkout that asked for it', async () => {
  const { moves } = await upload({ raw: { id: 12 } });
  expect(screen.getByText('上傳成功')).toBeOnTheScreen();
  // Success is shown for 2000 ms: at 1990 nothing has moved yet, and 20 more pass the limit.
  await pass(1990);
  expect(moves).toEqual([]);
  await pass(20);
  expect(moves).toEqual(checkoutWith(12));
});

// Both count as failures: a rejected request, and a reply whose `raw?.id` is undefined.
test.each([
  ['that gets no answer', noAnswer()],
  ['whose answer names no photo', {}],
])('an upload %s can be tried again or given up, and the rider pays', async (_, answer) => {
  const { moves, writes } = await upload(answer);
  await press('再試一次');
  // One request from opening the screen and one from the retry; a third would mean that the effect
  // had sent again.
  expect(writes()).toEqual([UPLOAD, UPLOAD]);
  await press('取消上傳');
  expect(moves).toEqual(checkoutWith());
});
