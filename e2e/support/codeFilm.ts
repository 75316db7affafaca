import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

const WIDTH = 640;
const HEIGHT = 480;
const PIXELS_PER_MODULE = 8;
const [WHITE, BLACK, COLOURLESS] = [235, 16, 128];

/** What a camera sees that is held over a QR code. Answers the film's file; browsers take it in place of a camera. */
export async function writeCodeFilm(text: string) {
  const program = readFileSync(createRequire(__filename).resolve('zxing-wasm/writer/zxing_writer.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(program).buffer } });
  const { symbol, error } = await writeBarcode(text, { format: 'QRCode' });
  if (!symbol) throw new Error(error);

  // One brightness for each pixel, then two colours for each square of four.
  const frame = Buffer.alloc((WIDTH * HEIGHT * 3) / 2, COLOURLESS).fill(WHITE, 0, WIDTH * HEIGHT);
  const left = (WIDTH - symbol.width * PIXELS_PER_MODULE) >> 1;
  const top = (HEIGHT - symbol.height * PIXELS_PER_MODULE) >> 1;
  symbol.data.forEach((isLight, index) => {
    if (isLight) return;
    const x = left + (index % symbol.width) * PIXELS_PER_MODULE;
    const y = top + Math.floor(index / symbol.width) * PIXELS_PER_MODULE;
    for (let row = y; row < y + PIXELS_PER_MODULE; row += 1) {
      frame.fill(BLACK, row * WIDTH + x, row * WIDTH + x + PIXELS_PER_MODULE);
    }
  });
  const file = join(mkdtempSync(join(tmpdir(), 'film-')), 'code.y4m');
  writeFileSync(
    file,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`), frame]),
  );
  return file;
}
