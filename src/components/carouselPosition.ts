type Track = {
  /** An item with its margins. */
  step: number;
  paddingHorizontal: number;
  carouselWidth: number;
  length: number;
};

/** Where the pager rests when item `index` is centred: it can't scroll past either end. */
export function restingOffset(index: number, { step, paddingHorizontal, carouselWidth, length }: Track) {
  const centred = step * (index + 1) + paddingHorizontal - step / 2 - carouselWidth / 2;
  const end = step * length + 2 * paddingHorizontal - carouselWidth;
  return Math.max(Math.min(centred, end), 0);
}

/** A drag counts as a page from a fifth of an item on. */
const PAGE_FROM = 0.2;

/** The item that a swipe leads to, which may lie outside the list. */
export function itemAfterSwipe(offset: number, index: number, track: Track) {
  const dragged = (offset - restingOffset(index, track)) / track.step;
  return index + (dragged > PAGE_FROM ? 1 : dragged < -PAGE_FROM ? -1 : 0);
}
