import type { RentingMachineMeta } from './records/meta';

/** The service keeps the "renting_machine" row while a returned ride waits for its payment. */
export class UserUnCheckoutChecker {
  constructor(readonly userRentingMachineMeta: RentingMachineMeta | null | undefined) {}

  get isValid() {
    return this.userRentingMachineMeta == null;
  }
}
