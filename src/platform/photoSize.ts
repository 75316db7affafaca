/**
 * Sets how large and how good a compressed photo is.
 */
type Size = { width: number; height: number };

const LONGEST_SIDE = 1280;
export const PHOTO_QUALITY = 0.8;

/** Never larger than the picture is. */
export function sizeWithin({ width, height }: Size): Size {
  // 4000 by 3000 gives 0.32, so 1280 by 960.
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
