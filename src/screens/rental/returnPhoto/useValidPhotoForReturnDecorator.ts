import { useState } from 'react';

export type TakePhotoType =
  | 'NONE'
  /** The rider wanted to pay without a photo. */
  | 'NO_TAKEN'
  /** The upload failed, or no photo is asked for: the ride may be paid without one. */
  | 'FAILED_TO_TAKE'
  | 'TAKEN_PHOTO';

type Options = {
  /** Both from the checkout's route: the photo road comes back to it with them. */
  uploadImageId?: number | string | null;
  isIgnorableToTakePhoto?: boolean;
  /** Pays. */
  onConfirm: () => void;
};

function firstType({ uploadImageId, isIgnorableToTakePhoto }: Options): TakePhotoType {
  if (uploadImageId) return 'TAKEN_PHOTO';
  return isIgnorableToTakePhoto ? 'FAILED_TO_TAKE' : 'NONE';
}

/**
 * No payment without a photo of the returned machine, unless its upload has failed. The photo's state is that of the
 * moment at which the checkout was opened: the photo road opens it anew.
 */
export function useValidPhotoForReturnDecorator(options: Options) {
  const [takePhotoType, setTakePhotoType] = useState(() => firstType(options));

  const handleConfirm = () => {
    if (options.uploadImageId || takePhotoType === 'FAILED_TO_TAKE') options.onConfirm();
    else setTakePhotoType('NO_TAKEN');
  };
  return { takePhotoType, handleConfirm };
}
