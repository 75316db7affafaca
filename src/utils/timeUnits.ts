/** The whole span in each unit, not what is left over from the larger one. A span that has run out is 0. */
export function convertMillisecondsToTimeUnit(milliseconds: number) {
  const seconds = Math.max(0, Math.floor(milliseconds / 1000));
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  return { seconds, minutes, hours, days: Math.floor(hours / 24) };
}
