import { existsSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.mp4': 'video/mp4',
  '.wasm': 'application/wasm',
};
/** Their names hold a hash of what is in them, or its version. */
const NEVER_CHANGE = /^\/(_expo|assets|fonts)\//;

/** Where the app's page and files come from: a build's folder, or the bundler while it runs. */
export type AppFiles = {
  page: () => Promise<Response>;
  /** Files by their path from the root. */
  file: (path: string, query: string, headers: Headers) => Promise<Response>;
};

/** A path as it is on the disk; one that is no proper address names no file. */
function plain(path: string) {
  try {
    return decodeURIComponent(path);
  } catch {
    return '';
  }
}

/** What a phone on the same Wi-Fi would wait for. Each is packed once. */
const PACKED = new Set(['.js', '.css', '.json', '.svg', '.ttf']);
const pack = promisify(gzip);

const notFound = () => new Response('Not found', { status: 404 });

export function builtFiles(folder: string): AppFiles {
  const root = resolve(folder);
  const packed = new Map<string, Promise<Uint8Array>>();
  const packOnce = (wanted: string) => {
    const known = packed.get(wanted) ?? readFile(wanted).then((content) => pack(content));
    packed.set(wanted, known);
    return known;
  };
  const file: AppFiles['file'] = async (path, _query, headers) => {
    const wanted = resolve(join(root, plain(path)));
    const isInside = wanted.startsWith(root + sep);
    if (!isInside || !existsSync(wanted) || !statSync(wanted).isFile()) return notFound();
    const isPacked =
      NEVER_CHANGE.test(path) && PACKED.has(extname(wanted)) && /\bgzip\b/.test(headers.get('Accept-Encoding') ?? '');
    return new Response(new Uint8Array(await (isPacked ? packOnce(wanted) : readFile(wanted))), {
      headers: {
        ...(isPacked && { 'Content-Encoding': 'gzip' }),
        Vary: 'Accept-Encoding',
        'Content-Type': TYPES[extname(wanted)] ?? 'application/octet-stream',
        'Cache-Control': NEVER_CHANGE.test(path) ? 'max-age=31536000, immutable' : 'no-cache',
      },
    });
  };
  return { file, page: () => file('/index.html', '', new Headers()) };
}

export function bundlerFiles(address: string): AppFiles {
  const file: AppFiles['file'] = async (path, query, headers) => {
    const {
      status,
      body,
      headers: replied,
    } = await fetch(new URL(address).origin + path + query, {
      headers: { Accept: headers.get('Accept') ?? '*/*', 'User-Agent': headers.get('User-Agent') ?? '' },
    });
    // The body has been unpacked on its way here.
    const passedOn = new Headers(replied);
    for (const name of ['content-encoding', 'content-length', 'transfer-encoding', 'connection']) passedOn.delete(name);
    return new Response(body, { status, headers: passedOn });
  };
  return { file, page: () => file('/', '', new Headers({ Accept: 'text/html' })) };
}

export const noFiles: AppFiles = {
  page: async () => new Response('This service was started without the app.', { status: 404 }),
  file: async () => notFound(),
};
