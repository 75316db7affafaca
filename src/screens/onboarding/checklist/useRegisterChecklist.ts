/*
 * Gathers account, payment, lessons, rides and campus pass from several reads, turns each into
 * true, false, LOADING or FAILED, and lets `checklistStateOf` weigh them. The resulting state goes
 * through `useLastingFailure`, which also gives the `reload` handed to the caller. In the returned
 * flags, `state` says whether something is open and `knowledge` whether that can be told at all.
 */
import { useKnownCoreInfo, useNoviceChecklist } from '@/hooks/coreInfo/coreInfoHooks';
import type { ReadState } from '@/hooks/queries/defineQuery';
import { isScooterRentalLog } from '@/hooks/queries/rideStations';
import {
  useCheckAuth,
  useLastRentalLog,
  useSelfPassportApply,
  useUserCreditCard,
  useUserProfile,
} from '@/hooks/queries/userQueryHooks';
import { type Knowledge, useLastingFailure } from '@/hooks/useLastingFailure';
import { useVerifyCheckoutPaymentMethod } from '@/hooks/useVerifyCheckoutPaymentMethod';
import { AccountPassportApply } from '@/models/accountPassportApply';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { useUserStore } from '@/stores/userStore';
import { USER_TYPES } from '../userTypes';
import { type ChecklistState, checklistStateOf, type Unread } from './registerChecklist';

type Read<Data> = Pick<ReadState<Data | undefined>, 'data' | 'isError'>;

/** What is known stays known, also when a later load fails. */
function factOf<Data>({ data, isError }: Read<Data>, tell: (data: Data) => boolean): boolean | Unread {
  // Only undefined counts as unread. A ride selection of `false` is an answer and must reach
  // `tell`, or a rider without scooter rides would seem to load for ever.
  if (data !== undefined) return tell(data);
  return isError ? 'FAILED' : 'LOADING';
}

/**
 * Kept outside the hook, so the selector is the same function at every render. An empty list gives
 * false.
 */
const hasScooterRide = (rides: RentalLogFields[]) => rides.some(isScooterRentalLog);
/**
 * Both settled states count as known. The Record type makes a newly added state a type error until
 * it is placed here.
 */
const KNOWLEDGE: Record<ChecklistState, Knowledge> = {
  NOT_NEEDED: 'KNOWN',
  NEEDED: 'KNOWN',
  LOADING: 'UNKNOWN',
  FAILED: 'FAILED',
};

/** What a new member has set up and learned so far, and whether something of it still holds up the first ride. */
export function useRegisterChecklist() {
  const user = useUserStore((state) => state.user);
  const { accountId } = user.auth;
  const { isFetching: isCheckingAccount } = useCheckAuth();
  const { userPaymentMethod, isVerifiedPaymentMethod } = useVerifyCheckoutPaymentMethod();
  const { noviceChecklistFinishStatus } = useNoviceChecklist();
  const profile = useUserProfile(user.isLogin ? null : accountId);
  const cards = useUserCreditCard();
  const rides = useLastRentalLog.useSelection(hasScooterRide, accountId);
  const coreInfo = useKnownCoreInfo();
  const application = useSelfPassportApply();

  const registration = coreInfo.data?.REGISTER_PROCESS;
  const canApplyPassport = registration?.usageSurvey?.userType === USER_TYPES.STUDENT_OR_STAFF.key;
  const canceledApplyPassport = registration?.canceledApplyPassport;
  const hasAppliedPassport = new AccountPassportApply(application.data).isExistAccountPassport;

  const paymentFact = () => {
    // An account without its profile is one that is still to come, not a visitor.
    if (!user.isLogin) return profile.isError ? 'FAILED' : 'LOADING';
    // A verified method settles the question at once, without waiting for the cards or the core
    // info.
    if (isVerifiedPaymentMethod) return false;
    const unread = [factOf(coreInfo, () => true), factOf(cards, () => true)];
    // Payment is open only when both reads have data. LOADING goes before FAILED: with the core
    // info failed and the cards under way the answer is LOADING, and FAILED once the cards are
    // there.
    return unread.find((fact) => fact === 'LOADING') ?? unread.find((fact) => fact === 'FAILED') ?? true;
  };
  // Without an account id the answer is LOADING while the check runs, then false. The pass is
  // false for whoever can't apply or has cancelled, and its read isn't looked at then.
  const state = checklistStateOf({
    hasAccount: accountId ? true : isCheckingAccount && 'LOADING',
    hasRiddenScooter: factOf(rides, (hasRidden) => hasRidden),
    isPaymentOpen: paymentFact(),
    areLessonsOpen: factOf(coreInfo, () => !noviceChecklistFinishStatus.isFinished),
    isPassportOpen: canApplyPassport && !canceledApplyPassport && factOf(application, () => !hasAppliedPassport),
  });

  const [knowledge, reload] = useLastingFailure(KNOWLEDGE[state], () => {
    // The pass application is left out, because a failed read of it counts as "not open" and never
    // leads to FAILED.
    for (const read of [profile, cards, rides, coreInfo]) {
      // A read that failed but still has older data is skipped, as `factOf` takes it for known.
      if (read.isError && read.data === undefined) void read.refetch();
    }
  });
  const hasFailed = knowledge === 'FAILED';
  // A failure counts too, whatever `state` says at that moment.
  const needShowRegisterChecklist = hasFailed || state === 'NEEDED';
  // Without a coupon record there is no gift. A failed read gives FAILED, which `isNewMember`
  // treats like no gift.
  const hasGift = factOf(coreInfo, ({ REGISTER_COUPON: gift }) =>
    Boolean(gift && !gift.claimedCoupon && !gift.cancelClaimCoupon),
  );

  return {
    userPaymentMethod,
    hasVerifiedPaymentMethod: isVerifiedPaymentMethod,
    hasReadNoviceRideInstruction: registration?.hasReadNoviceRideInstruction,
    noviceChecklistFinishStatus,
    hasAppliedPassport,
    canceledApplyPassport,
    canApplyPassport,
    /** An application that can't be read is offered to nobody. */
    isPassportShown:
      hasAppliedPassport || (canApplyPassport && !canceledApplyPassport && application.data !== undefined),
    needShowRegisterChecklist,
    /** Checklist or gift come up by themselves; null until that is known. */
    isNewMember:
      knowledge === 'UNKNOWN' || hasGift === 'LOADING' ? null : needShowRegisterChecklist || hasGift === true,
    isLoading: knowledge === 'UNKNOWN',
    /** Nobody knows what is open: the cards would mislead. */
    hasFailed,
    reload,
  };
}
