/*
 * Shrinks a photo to a JPEG in the page's memory, puts photos into forms and gives their memory
 * back. Between these steps a photo is only an address, which can be read until `deletePhotos`
 * revokes it, so a form has to be filled before that.
 */
import type { PhotoModule } from './photo.types';
import { PHOTO_QUALITY, sizeWithin } from './photoSize';

const fileAt = async (address: string) => (await fetch(address)).blob();

export const compressPhoto: PhotoModule['compressPhoto'] = async (address) => {
  const picture = await createImageBitmap(await fileAt(address));
  const { width, height } = sizeWithin(picture);
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, width, height);
  // A new address each time; the one passed in stays valid.
  return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: PHOTO_QUALITY }));
};

export const appendPhoto: PhotoModule['appendPhoto'] = async (form, field, { name, address }) =>
  form.append(field, await fileAt(address), name);

// A browser's photos are no files: they lie in the page's memory, and go with it.
export const deletePhotos: PhotoModule['deletePhotos'] = (addresses) => {
  for (const address of addresses) if (address) URL.revokeObjectURL(address);
};
export const deletePhotoOf: PhotoModule['deletePhotoOf'] = () => {};
export const deleteAllPhotos: PhotoModule['deleteAllPhotos'] = () => {};
