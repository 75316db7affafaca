/*
 * Makes one gallery sample for each value of PurchaseHintType, all with the same made-up values,
 * so that a new hint type gets its sample without a change here.
 */
import type { Sample } from '@/components/gallery/sample';
import { PurchaseHintType } from '@/models/plan/planChoice';
import { PurchaseHintTwoOptionModal } from './choice/PurchaseHint';

const values = {
  nextPeriodStartDate: '2026/05/01',
  nextContractEndDate: '2026/08/31',
  currentContractName: '299 三個月方案',
  currentBuyContractName: '150 分鐘月用量方案',
};

/** Parts of these screens in states that are hard to reach. */
export const plansSamples: Sample[] = Object.values(PurchaseHintType).map((type) => ({
  name: type,
  group: 'purchaseHints',
  render: () => <PurchaseHintTwoOptionModal type={type} opt={values} />,
}));
