/*
 * Checks the photo row and the pay button together, through a small checkout that joins them with
 * `useValidPhotoForReturnDecorator`.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Text, TouchableOpacity } from 'react-native';
import { openScreen, press } from '@/testing/openScreen';
import { TakePhotoInfo } from './TakePhotoInfo';
import { useValidPhotoForReturnDecorator } from './useValidPhotoForReturnDecorator';

const pay = jest.fn();
const onNavigate = jest.fn();

type Params = { uploadImageId?: number; isIgnorableToTakePhoto?: boolean };

/**
 * Wired as a checkout is: the route's parameters go into the hook, its state into the row, and its
 * `handleConfirm` guards `pay`.
 */
function Checkout(params: Params) {
  const { takePhotoType, handleConfirm } = useValidPhotoForReturnDecorator({ ...params, onConfirm: pay });
  return (
    <>
      <TakePhotoInfo type={takePhotoType} onNavigate={onNavigate} />
      <TouchableOpacity accessibilityRole="button" onPress={handleConfirm}>
        <Text>付款</Text>
      </TouchableOpacity>
    </>
  );
}

// Columns: parameters, title before the press, title after it, payments. Only the empty checkout
// is held back. With both parameters set, the photo wins over the failure.
test.each<[Params, string, string, number]>([
  [{}, '拍照還車照片', '您尚未拍攝還車照片', 0],
  [{ uploadImageId: 5 }, '上傳成功', '上傳成功', 1],
  [{ isIgnorableToTakePhoto: true }, '上傳失敗', '上傳失敗', 1],
  [{ uploadImageId: 5, isIgnorableToTakePhoto: true }, '上傳成功', '上傳成功', 1],
])('a checkout with %j pays at the first press, or asks for the photo', async (params, before, after, payments) => {
  await openScreen(<Checkout {...params} />);
  expect(screen.getByText(before)).toBeOnTheScreen();
  await press('付款');
  expect(screen.getByText(after)).toBeOnTheScreen();
  // An exact count, so calls must be cleared between cases.
  expect(pay).toHaveBeenCalledTimes(payments);
  fireEvent.press(screen.getByText(after));
  expect(onNavigate).toHaveBeenCalledWith('TAKE_PICTURE_FOR_RETURN');
});
