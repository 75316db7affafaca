import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { PhotoModule } from './photo.types';
import { PHOTO_QUALITY, sizeWithin } from './photoSize';

export const compressPhoto: PhotoModule['compressPhoto'] = async (address) => {
  const picture = await ImageManipulator.manipulate(address).renderAsync();
  const smaller = await ImageManipulator.manipulate(picture).resize(sizeWithin(picture)).renderAsync();
  return (await smaller.saveAsync({ compress: PHOTO_QUALITY, format: SaveFormat.JPEG })).uri;
};

export const appendPhoto: PhotoModule['appendPhoto'] = async (form, field, { name, address }) => {
  // The phone reads the file itself when the form is sent.
  form.append(field, { name, type: 'image/jpeg', uri: address } as unknown as Blob);
};
