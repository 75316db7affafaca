import { Directory, File, Paths } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { PhotoModule } from './photo.types';
import { PHOTO_QUALITY, sizeWithin } from './photoSize';

/** Where the libraries put what they take and copy. They never delete it, and the phone only when it runs short of room. */
const FOLDERS = ['Camera', 'ImageManipulator'];

export const compressPhoto: PhotoModule['compressPhoto'] = async (address) => {
  const picture = await ImageManipulator.manipulate(address).renderAsync();
  const smaller = await ImageManipulator.manipulate(picture).resize(sizeWithin(picture)).renderAsync();
  return (await smaller.saveAsync({ compress: PHOTO_QUALITY, format: SaveFormat.JPEG })).uri;
};

const pictureIn = new WeakMap<FormData, string>();

export const appendPhoto: PhotoModule['appendPhoto'] = async (form, field, { name, address }) => {
  // The phone reads the file itself when the form is sent.
  form.append(field, { name, type: 'image/jpeg', uri: address } as unknown as Blob);
  pictureIn.set(form, address);
};

function remove(find: () => File | Directory) {
  try {
    const place = find();
    if (place.exists) place.delete();
  } catch (error) {
    // It goes with the session, or with the next one.
    console.warn(error);
  }
}

export const deletePhotos: PhotoModule['deletePhotos'] = (addresses) => {
  for (const address of addresses) if (address) remove(() => new File(address));
};

export const deletePhotoOf: PhotoModule['deletePhotoOf'] = (form) => deletePhotos([pictureIn.get(form)]);

export const deleteAllPhotos: PhotoModule['deleteAllPhotos'] = () => {
  for (const name of FOLDERS) remove(() => new Directory(Paths.cache, name));
};
