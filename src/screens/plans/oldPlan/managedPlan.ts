/*
 * Joins the rider's running contract, activated plan and booked successor into one value, and
 * derives from it whether the contract can be ended and what the page says about that.
 * `managedPlanOf` has to come first, since the other exported functions expect its non-null
 * result. Dates that can't be read become empty text instead of an invalid date.
 */
import { Contract } from '@/models/contract';
import { instantOf } from '@/models/period';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { UserContractDetails } from '@/models/records/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { DateClass, type DateInput } from '@/utils/date';
import { parseJsonText } from '@/utils/jsonText';

export type ManagedPlan = {
  running: UserContract;
  activated: UserRidePlan;
  next: NextRunUserContract | null;
  /** The next contract is a larger plan than the running one. */
  hasNextUpgrade: boolean;
};

type Store = {
  runningUserContract: UserContract | null;
  activatedUserRidePlan: UserRidePlan | null;
  nextRunUserContract: NextRunUserContract | null;
  isExistNextUpgradeUserContract: boolean;
};

/** Null: there is no plan to manage. */
export function managedPlanOf(store: Store): ManagedPlan | null {
  const { runningUserContract: running, activatedUserRidePlan: activated, nextRunUserContract: next } = store;
  if (!running || !activated) return null;
  // The upgrade flag counts only together with a next contract, so a flag without one has no
  // effect.
  return { running, activated, next, hasNextUpgrade: !!next && store.isExistNextUpgradeUserContract };
}

/** Also while an ended contract gives way to another plan. */
export const isTerminable = ({ running, next, activated }: ManagedPlan) =>
  running.isActive || (!!next?.isActive && next.ridePlan?.id !== activated.ridePlan.id);

/**
 * Keeps the plan name on the same line as the words before it.
 */
const NBSP = '\u00a0';
const SUFFIX = { suffixText: '方案' };

const YMD = (date: DateInput) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMD);

/**
 * The name starts with a space because it is set directly behind Chinese text, as in 更改為 300
 * 分鐘月用量方案.
 */
function nextPlanName({ ridePlan, details }: NextRunUserContract) {
  const { descAttrs } = parseJsonText<UserContractDetails>(details, {});
  const installments = UserContract.getUserContractInstallment({ details });
  return ` ${Contract.getShowName(ridePlan ?? {}, installments, descAttrs?.nickname, SUFFIX)}`;
}

/** How the contract can be left early, or only its renewal. */
export function terminationBlock({ running, activated, next, hasNextUpgrade }: ManagedPlan): {
  title: string;
  description: string | string[];
  endsRenewalOnly?: boolean;
} {
  const { startTime, endTime } = running.detailsObject;
  // Has to be asked before the single instalment: a one-month contract with a larger plan booked
  // must speak of cancelling both, not just of its renewal.
  if (next && hasNextUpgrade) {
    const name = Contract.getShowName(
      activated.ridePlan,
      running.contractInstallment,
      running.contract.nickname,
      SUFFIX,
    );
    const nextName = nextPlanName(next);
    const nextStart = YMD(parseJsonText<UserContractDetails>(next.details, {}).startTime);
    return {
      title: '取消下期欲變更方案',
      description: [
        `您已將方案預定更改為${nextName}，此變更將於${nextStart}生效。`,
        `若您想提早解約，我們將同時解除您原本套用的${NBSP}${name}，以及解除未來預定的${nextName}。並將視合約規定，計算違約金。`,
      ],
    };
  }
  // With one instalment there is no later period to leave early, so only the renewal can be
  // stopped.
  if (running.isSingleInstallmentContract) {
    return {
      title: '終止自動續約',
      description: `在${YMD(endTime)}方案截止後，若不需要再次續訂請點選終止，並自由選擇其他適合您的方案。`,
      endsRenewalOnly: true,
    };
  }
  return {
    title: '提早解約',
    description: `若想在合約期間${YMD(startTime)} - ${YMD(endTime)}終止訂閱，將會視合約規定，計算違約金。`,
  };
}

export function renewalText({ running }: ManagedPlan) {
  // 2024/04/05 gives three parts. An unknown date gives one empty part, so `day` is undefined and
  // the sentence does without the date.
  const [year, month, day] = YMD(running.detailsObject.endTime).split('/');
  const end = day ? ` ${year} 年 ${month} 月 ${day} 日 ` : '';
  return running.isAutoRenewCanceled
    ? `您已終止自動續約，在${end || '方案截止'}後，將不會續訂方案。`
    : `在${end}方案截止後，您若不需要再次續訂，請變更自動續約。`;
}
