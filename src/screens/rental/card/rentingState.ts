import type { User } from '@/models/user';
import type { DateInput } from '@/utils/date';

export type RentingStateType =
  | 'RESERVATION'
  /** Rented, and not yet switched on. */
  | 'START'
  /** Switched on once, and riding since. */
  | 'START_ONCE_TIME'
  /** Parked for a while. */
  | 'TURN_OFF'
  /** Parked before, riding again. */
  | 'TAKE_OVER';

const isReserving = ({ reservation }: User) => Object.keys(reservation ?? {}).length > 0;

/** What the card shows; null: nothing. The machine's switchings tell how far a ride has come. */
export function getRentingStateType(user: User | null | undefined): RentingStateType | null {
  if (!user) return null;
  if (isReserving(user)) return 'RESERVATION';
  if (!user.isLatestRentalRenting) return null;
  if (user.isCurrentRentalLogJustStart) return 'START';
  if (user.isLockMachine) return 'TURN_OFF';
  return user.isCurrentRentalLogJustStartOnce ? 'START_ONCE_TIME' : 'TAKE_OVER';
}

/** From when the card's clock counts. Up to the second switching that is the last "off": the rent itself. */
export function getStartedRentedAt(user: User): DateInput {
  const { reservation } = user;
  if ('createdAt' in reservation && reservation.createdAt) return reservation.createdAt;
  if (user.isCurrentRentalLogJustStartOnce) return user.machineLastPowerOffAt;
  return user.latestRentalLog?.lastRentalStartedAt;
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** The time between two moments in milliseconds, as "minutes:seconds". */
export function handleCounter(later = 0, earlier = 0) {
  const seconds = Math.floor((later - earlier) / 1000);
  if (!later || !earlier || !(later > earlier)) return '--:--';
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}
