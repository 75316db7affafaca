import type { Photo } from '@/platform/camera.types';
import { appendPhoto, compressPhoto } from '@/platform/photo';
import { DateClass } from '@/utils/date';
import { PlatformOS } from '@/utils/platformOS';

/** The address of a photo. Cameras give a whole one; some of Android's file tools give a bare path. */
export function composePhotoURI(path?: string | null) {
  if (!path) return '';
  return new PlatformOS().isAndroid && path.startsWith('/') ? `file://${path}` : path;
}

/** What is uploaded of a document: a smaller copy of the photo, named after the moment, and which document it is. */
export async function documentForm(photo: Photo | null | undefined, attachmentType: string) {
  const form = new FormData();
  // Without a photo the service refuses, and the rider is told.
  if (photo?.path) {
    const address = await compressPhoto(composePhotoURI(photo.path));
    await appendPhoto(form, 'file', { name: `${new DateClass().ISO}.jpg`, address });
  }
  form.append('attachmentType', attachmentType);
  return form;
}
