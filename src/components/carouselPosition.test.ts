/*
 * Checks where cards rest and which card a swipe leads to, on a track of three.
 */
import { itemAfterSwipe, restingOffset } from './carouselPosition';

const track = (carouselWidth: number) => ({ step: 260, paddingHorizontal: 20, carouselWidth, length: 3 });

test.each([320, 390, 430])('on a window %d wide a touch without a drag stays on every card', (width) => {
  for (const index of [0, 1, 2]) {
    expect(itemAfterSwipe(restingOffset(index, track(width)), index, track(width))).toBe(index);
  }
});

test('a short drag snaps back, a longer one turns the page', () => {
  // Card 1 rests at 215 here. A fifth of 260 is 52, so 40 stays and 60 turns.
  const rest = restingOffset(1, track(390));
  expect(itemAfterSwipe(rest + 40, 1, track(390))).toBe(1);
  expect(itemAfterSwipe(rest + 60, 1, track(390))).toBe(2);
  expect(itemAfterSwipe(rest - 60, 1, track(390))).toBe(0);
});
