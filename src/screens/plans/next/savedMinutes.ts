/** On foot the way takes three times as long. */
export const computeSavedMinutesByRideMinutes = (rideMinutes: number) => rideMinutes * 2;

/** From just before its first moment until just after its last: rides on either bound count. */
export function monthOf(now: Date): [Date, Date] {
  const [year, month] = [now.getFullYear(), now.getMonth()];
  return [new Date(year, month, 1, 0, 0, 0, -1), new Date(year, month + 1, 1)];
}
