type Size = { width: number; height: number };

/** The proportions of the pictures that lie across the top of a page. */
export const BACKGROUND_IMAGE_SCALE: Size = { width: 375, height: 310 };

/** A picture's size at a given width, in whole points. */
export function computeImageScaleHeight({ width, height }: Size, targetWidth: number): Size {
  const shownWidth = Math.floor(targetWidth);
  // A remote picture has no size before it is there.
  return { width: shownWidth, height: width > 0 ? Math.floor((shownWidth / width) * height) : 0 };
}
