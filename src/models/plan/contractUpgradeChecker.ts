/*
 * Decides whether moving to the next contract counts as an upgrade. The plan's deprecated mark is
 * asked first, then the next contract's wish to ignore prices, and only then are the two standard
 * prices compared.
 */
import type { ContractDetails } from '../records/contract';
import type { RidePlan } from '../ridePlan';

type ContractWithDetails = { details?: ContractDetails | null };
type PricedPlan = { actualPayPrice?: number | null };

/** Whether the next contract is an upgrade of the running one. */
export class ContractUpgradeChecker {
  constructor(
    readonly currentContract: ContractWithDetails,
    readonly currentRidePlan: RidePlan,
    readonly nextContract: ContractWithDetails,
    readonly nextRidePlan: PricedPlan,
  ) {
    // The getters read these objects without further checks, so the constructor refuses a missing
    // one.
    if (!currentContract || !currentRidePlan || !nextContract || !nextRidePlan) {
      throw new Error('CurrentContract or currentRidePlan or nextContract or nextRidePlan are null.');
    }
  }

  getForCompareSpecificUpgrade(contract: ContractWithDetails) {
    return contract.details?.forCompareSpecificUpgrade ?? {};
  }

  /**
   * A compare price in the contract's details replaces the plan's price; 0 counts as none. With
   * neither, the result is 0.
   */
  getStandardPrice(contract: ContractWithDetails, ridePlan: PricedPlan) {
    return this.getForCompareSpecificUpgrade(contract).price || (ridePlan.actualPayPrice ?? 0);
  }

  get isIgnorePrice() {
    return !!this.getForCompareSpecificUpgrade(this.nextContract).ignoreComparePrice;
  }

  get isPriceUpgrade() {
    const nextPrice = this.getStandardPrice(this.nextContract, this.nextRidePlan);
    // Equal prices count as an upgrade: 1200 after 1200 passes, 999 doesn't.
    return nextPrice >= this.getStandardPrice(this.currentContract, this.currentRidePlan);
  }

  /** Only leaving one of the old monthly rents can be a downgrade. */
  get isUpgrade() {
    return !this.currentRidePlan.isDeprecatedRidePlan || this.isIgnorePrice || this.isPriceUpgrade;
  }
}
