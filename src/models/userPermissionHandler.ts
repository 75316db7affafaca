/*
 * Answers yes-or-no questions about a rider by reading one `User` and one chosen payment method,
 * both fixed at construction. Some getters pass on what `User` has worked out; the billing and
 * suspension ones come in pairs, over all accounts or for the signed-in one. Missing data mostly
 * reads as nothing owed.
 */
import type { PaymentMethod } from '@/constants/app';
import type { AccountSummary } from './records/account';
import { User } from './user';
import { UserPaymentMethod } from './userPaymentMethod';

/** What a rider may do. It judges the `User` that it was given; build another one after a refresh. */
export class UserPermissionHandler {
  readonly user: User;
  readonly userPaymentMethod: UserPaymentMethod;

  constructor(user?: User | null, paymentMethod?: PaymentMethod | null) {
    // An empty `User` stands in for a missing one, so no getter has to check for null.
    this.user = user ?? new User({});
    this.userPaymentMethod = new UserPaymentMethod(paymentMethod);
  }

  get isLogin() {
    return this.user.isLogin;
  }

  get isMobileVerified() {
    return this.user.isMobileVerified;
  }

  get isEmailVerified() {
    return this.user.isEmailVerified;
  }

  get isVehicleLicenseVerified() {
    const { isIdCardVerified, isDrivingLicenceVerified, isStudentCardVerified } = this.user;
    return Boolean(isIdCardVerified && isDrivingLicenceVerified && isStudentCardVerified);
  }

  get isVerifiedCard() {
    return this.user.isVerifiedCard;
  }

  get isVerifiedPaymentMethod() {
    // LINE Pay needs no card. Whatever else was chosen, even no method, is judged by the card.
    return this.userPaymentMethod.isLinePay || this.isVerifiedCard;
  }

  // The summaries are over all accounts of the rider's phone number.

  get alreadyPaidAllAccountUserContract() {
    return !this.user.allAccountUserContract.hasUnpaidUserContractActivate;
  }

  get alreadyPaidAllAccountRideBill() {
    const { allAccountScooterRide, allAccountVehicleRide } = this.user;
    return !allAccountScooterRide.hasUnpaidScooterRide && !allAccountVehicleRide.hasUnpaidVehicleRide;
  }

  get isAllAccountNotSuspended() {
    return !this.user.allAccountSuspendStatus.isSuspended;
  }

  /** The signed-in account's own entry. */
  getSelf<Entry extends { account: AccountSummary }>(summary: { datas?: readonly Entry[] } | null | undefined) {
    // Without a matching entry this is undefined, which the callers negate to true: no entry means
    // no debt.
    return summary?.datas?.find(({ account }) => account.id === this.user.id);
  }

  get alreadyPaidAllSelfUserContract() {
    return !this.getSelf(this.user.allAccountUserContract)?.hasUnpaidUserContractActivate;
  }

  get alreadyPaidAllSelfRideBill() {
    const { allAccountScooterRide, allAccountVehicleRide } = this.user;
    return (
      !this.getSelf(allAccountVehicleRide)?.hasUnpaidVehicleRide &&
      !this.getSelf(allAccountScooterRide)?.hasUnpaidScooterRide
    );
  }

  get isNotSelfSuspended() {
    const { suspended } = this.user.allAccountSuspendStatus;
    // A missing list gives true as well.
    return !suspended?.some(({ accountId }) => accountId === this.user.id);
  }

  get alreadyCheckoutAllRidePlanBill() {
    return !this.user.unCheckoutRidePlanRentalLog;
  }

  get isReservingMachine() {
    // The empty record `{}` counts as no reservation, just like null.
    return Object.keys(this.user.reservation ?? {}).length > 0;
  }

  get isNotRenting() {
    return !this.user.isLatestRentalRenting;
  }
}
