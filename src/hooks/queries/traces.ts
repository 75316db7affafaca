import { deleteAllPhotos } from '@/platform/photo';
import { deletePushToken } from '@/platform/push';
import { clearWebData } from '@/platform/webData';

/**
 * What a rider leaves on the phone outside the app's stores: messages still come for him, photos of his papers and the
 * pages of his chat stay. Nobody waits for their end, and no failure keeps a rider from leaving.
 */
export function removeTraces() {
  deletePushToken().catch(console.warn);
  clearWebData().catch(console.warn);
  deleteAllPhotos();
}
