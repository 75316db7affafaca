const SHORTEST_MS = 1000;
/** Whatever is missing must be there within half a minute of the service being well again. */
const LONGEST_MS = 6_000;

/** How long to wait after so many tries: 1 s, 2 s, 4 s ..., a little apart for each phone. */
export const growingWait = (tries: number, longestMs = LONGEST_MS, random = Math.random()) =>
  Math.min(SHORTEST_MS * 2 ** tries, longestMs) * (0.8 + 0.4 * random);
