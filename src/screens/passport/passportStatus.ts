/*
 * Turns an application record into one status, with the pass type and school name to show beside
 * it. A record that doesn't exist or isn't selected stops at NOT_APPLIED; for others statusOf
 * weighs approval, review and expiry.
 */
import { type AccountPassportApply, passportTypeNameMap } from '@/models/accountPassportApply';
import type { PassportSchools } from '@/models/records/option';

export const PASSPORT_APPLY_STATUS = {
  VERIFIED: 'verified',
  UNVERIFIED: 'unverified',
  REJECTED: 'rejected',
  EXPIRED: 'expired',
  NOT_APPLIED: 'not_applied',
} as const;

const S = PASSPORT_APPLY_STATUS;

type StatusInfo =
  | { status: typeof S.NOT_APPLIED }
  | {
      /**
       * NOT_APPLIED is left out here, so callers must check the status before TypeScript lets them
       * read the names.
       */
      status: Exclude<(typeof S)[keyof typeof S], typeof S.NOT_APPLIED>;
      /** As riders read them. */
      passportType: string;
      schoolName: string;
    };

/** Approval comes before expiry: what was never approved can't have run out. */
function statusOf({ approved, isReviewed, isExpired }: AccountPassportApply) {
  if (!approved) return isReviewed ? S.REJECTED : S.UNVERIFIED;
  return isExpired ? S.EXPIRED : S.VERIFIED;
}

export function getAccountPassportApplyInfo(apply: AccountPassportApply, schools?: PassportSchools | null): StatusInfo {
  if (!apply.isExistAccountPassport || !apply.selected) return { status: S.NOT_APPLIED };
  // A missing or unknown type ends as an empty string, never as undefined.
  return {
    status: statusOf(apply),
    passportType: passportTypeNameMap[apply.passportType ?? ''] ?? '',
    schoolName: apply.getAreaName(schools),
  };
}
