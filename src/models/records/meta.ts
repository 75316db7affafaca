/** A row of the rider's own key-value store on the service. Most values are JSON text. */
export type UserMetaRecord = { metaKey: string; metaValue: string | null; createdAt: string };

/** Sent as given: JSON text, bare text, a number, or null to empty the row. */
export type SaveUserMetaRequest = { metaKey: string; metaValue: string | number | null };

/** "resume_contract" */
export type ResumeContractMeta = { contractId?: number; userCouponId?: number | null; ts?: number };

/** "renting_machine": there while a returned ride waits for its payment. Only its presence counts. */
export type RentingMachineMeta = Record<string, unknown>;

/** "missions": the windows that the rider has taken, oldest first. */
export type MissionMeta = { id: number; missionId: number; duration: [start: number, end: number] };

/** "core_info" */
export type CoreInfoMeta = {
  REGISTER_PROCESS?: RegisterProcess;
  NOVICE_CHECK_LIST_PROCESS?: NoviceCheckListProcess;
  REGISTER_COUPON?: { claimedCoupon?: boolean; cancelClaimCoupon?: boolean };
  askedForNotificationPermission?: boolean;
};
export type RegisterProcess = {
  permission: boolean;
  usage: boolean;
  usageSurvey: { userType: 'STUDENT_OR_STAFF' | 'TOURIST' | 'SURROUNDING_RESIDENT' } | null;
  canceledApplyPassport?: boolean;
  hasReadNoviceRideInstruction?: boolean;
};
export type NoviceCheckListProcess = {
  tutorial: { howToRide: boolean; advice: boolean; inspect: boolean };
  safetyInstruction: { eFence: boolean; warningSection: boolean };
};
