/*
 * Opens the last-picture screen with a given answer to the photo look-up and checks when the
 * placeholder text stands in for the photo. It covers a null link, a lost connection and an image
 * that fails after its address was found.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { lostConnection } from '@/testing/fakeService';
import { openScreen } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { DeviceLastPictureScreen } from './DeviceLastPictureScreen';

const NOTHING = '尚無相關資料';
const PHOTO = '上一位騎士的還車照片';

const open = async (answer: unknown) => {
  const params = { deviceType: 'SCOOTER', rentalLogId: 5 } as const;
  const route = { name: 'DEVICE_LAST_PICTURE_SCREEN', params } as const;
  await openScreen(<DeviceLastPictureScreen route={route} />, {
    answers: { 'POST account-rental-images/find-by-rental-id': answer },
  });
  // Time is moved on 10 seconds, so that the look-up has ended before a test checks the page.
  await pass(10_000);
};

test.each([
  ['none was taken', { link: null }],
  ['the look-up failed', lostConnection()],
])('without a photo the page says so: %s', async (_, answer) => {
  await open(answer);
  expect(screen.getByText(NOTHING)).toBeOnTheScreen();
});

test('a photo that is gone from its address is none', async () => {
  await open({ link: 'https://pictures.test/5' });
  const photo = screen.getByLabelText(PHOTO);
  expect(screen.queryByText(NOTHING)).toBeNull();
  // Calls the image's `onError`, as a failed download would.
  fireEvent(photo, 'error');
  expect(screen.getByText(NOTHING)).toBeOnTheScreen();
});
