import { Refusal, type ServiceContext } from './context';
import { newId } from './ids';
import type { World } from './world';

export type Upload = { type: string; bytes: Uint8Array<ArrayBuffer> };

export const UPLOAD_LIMIT = 15 * 1024 * 1024;
const KEPT = 20;

/** Pictures are kept in memory, the newest ones of each world. */
export function keepUpload(world: World, upload: Upload) {
  const id = newId(world);
  world.uploads.set(id, upload);
  for (const old of [...world.uploads.keys()].slice(0, -KEPT)) world.uploads.delete(old);
  return id;
}

/** The first file of a form; answers the picture's id. */
export async function readPicture(c: ServiceContext) {
  const form = await c.req.parseBody();
  const file = Object.values(form).find((value) => value instanceof File);
  if (!file) throw new Refusal('A picture is missing.');
  return keepUpload(c.get('world'), { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
}
