/*
 * Draws 48 pictures of the egg, each turned by its own angle, into a temporary folder and has
 * ffmpeg join them into a film of two seconds. The shape comes from the group "egg" in the SVG
 * source, the ground and the shadow from here.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { must } from './run.mjs';

const FRAMES = 48;
const FILE = 'src/styles/video/egg.mp4';

/** The egg that rocks without end on the combo button. Needs ffmpeg; only run when the egg is drawn anew. */
export async function eggVideo() {
  const shape = readFileSync('pictures/parts/egg.svg', 'utf8').match(/<g id="egg">([\s\S]*?)\n {2}<\/g>/)?.[1];
  const folder = mkdtempSync(join(tmpdir(), 'egg-'));
  for (let frame = 0; frame < FRAMES; frame++) {
    // Two swings of 24 frames under a half sine that rises from 0 and falls back, so the end meets
    // the start. Frame 6 gives 11 × 1 × 0.38, about 4.2 degrees.
    const turn =
      11 * Math.sin((2 * Math.PI * frame) / (FRAMES / 2)) * Math.max(0, Math.sin((Math.PI * frame) / FRAMES));
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 268 406"><rect width="268" height="406" fill="#FFFFFF"/>
      <ellipse cx="134" cy="352" rx="78" ry="10" fill="#E1F7ED"/>
      <g transform="translate(134 350) rotate(${turn.toFixed(2)}) scale(2.5)">${shape}</g></svg>`;
    writeFileSync(join(folder, `${String(frame).padStart(3, '0')}.png`), new Resvg(svg).render().asPng());
  }
  const frames = ['-framerate', '24', '-i', join(folder, '%03d.png')];
  await must('ffmpeg', ['-y', ...frames, '-c:v', 'libx264', '-pix_fmt', 'yuv420p', '-movflags', '+faststart', FILE], {
    quiet: true,
  });
  rmSync(folder, { recursive: true, force: true });
  return FILE;
}
