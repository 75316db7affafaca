/*
 * Picks the school's short name for a pass that is selected and unexpired, and the visitor label
 * in all other cases, an unknown school included.
 */
import type { AccountPassportApply } from '@/models/accountPassportApply';
import type { PassportSchools } from '@/models/records/option';

const VISITOR = '遊客';

/** The campus whose pass the rider uses. */
export function passportShortNameOf(apply: AccountPassportApply, schools: PassportSchools) {
  const isInUse = apply.isExistAccountPassport && apply.selected && !apply.isExpired;
  return (isInUse && apply.getArea(schools)?.shortName) || VISITOR;
}
