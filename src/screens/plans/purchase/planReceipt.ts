/*
 * Turns a contract record into the titled rows of a receipt, for a finished purchase or for the
 * coming period. Both forms go through one reader, which looks up the plan in the catalogue and
 * builds the price row. A value that can't be worked out is passed on as undefined and its row is
 * dropped, so a receipt can be shown before the catalogue has loaded and fills up later.
 */
import type { CheckoutFieldGroup, CheckoutFieldRow } from '@/models/checkout/fieldGroup';
import { Contract } from '@/models/contract';
import { instantOf } from '@/models/period';
import type { PlanWithContracts, UserContractRecord } from '@/models/records/contract';
import { RidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { DateClass, type DateInput } from '@/utils/date';

/** A bought contract, or one of the next period in the same form. */
export type ReceiptRecord = Pick<Partial<UserContractRecord>, 'contractId' | 'details'> & { id?: number };

/** Undefined while the catalogue loads, or without it: then the rows are left out that need it. */
type Catalogue = readonly PlanWithContracts[] | undefined;

/**
 * An unreadable date becomes undefined, so its row disappears and no broken date is shown.
 */
const dateText = (date: DateInput, form: 'YMD' | 'YMDHms') =>
  Number.isNaN(instantOf(date)) ? undefined : new DateClass(date)[form];

/**
 * Only undefined removes a row. A zero or an empty text stays.
 */
const known = (rows: (Omit<CheckoutFieldRow, 'info'> & { info: string | number | undefined })[]): CheckoutFieldRow[] =>
  rows.filter(({ info }) => info !== undefined);

/**
 * The ride plan is found through the first activation entry, the contract through the record's own
 * `contractId`. The contract only adds a nickname, so the name still works without it.
 */
function read(record: ReceiptRecord, plans: Catalogue) {
  const userContract = new UserContract(record as UserContractRecord);
  const [first] = userContract.activateDatas;
  const plan = plans?.find(({ id }) => id === first?.ridePlanId);
  const contract = plan?.contracts.find(({ id }) => id === record.contractId);
  const name =
    plan &&
    Contract.getShowName(plan, userContract.contractInstallment, contract?.details.descAttrs?.nickname, {
      suffixText: '方案',
    });
  // Needs the name and the amount. An amount of 0 is kept and reads "$ 0".
  const priceRow =
    name !== undefined && first?.amount !== undefined ? [{ title: name, info: `$ ${first.amount}` }] : [];
  return { userContract, amount: first?.amount, plan: plan && new RidePlan(plan), priceRow };
}

/** What was bought: a monthly plan or a day pass. */
export function purchaseReceipt(record: ReceiptRecord, plans: Catalogue) {
  const { userContract, amount, plan, priceRow } = read(record, plans);
  // Until the plan is found this is false, so a day pass first appears under the monthly title,
  // with its start shown as a date only.
  const isHourly = !!plan?.isHourlyRidePlan;
  const content: CheckoutFieldGroup = {
    title: isHourly ? '悠遊券內容' : '方案內容',
    children: [
      ...priceRow,
      ...known([
        isHourly
          ? { title: '有效時間', info: plan && `${plan.planHours} 小時` }
          : { title: '方案時數', info: plan && `${plan.planMinutes} 分鐘` },
        { title: '開始時間', info: dateText(userContract.startTime, isHourly ? 'YMDHms' : 'YMD') },
        { title: '結束時間', info: dateText(userContract.endTime, 'YMDHms') },
      ]),
    ],
  };
  const order: CheckoutFieldGroup = { title: '方案資訊', children: known([{ title: '訂單資訊', info: record.id }]) };
  return { amount, groups: [content, order] };
}

/** What the next period will be. It is charged the day before. */
export function nextPeriodReceipt(record: ReceiptRecord, plans: Catalogue): CheckoutFieldGroup[] {
  const { userContract, plan, priceRow } = read(record, plans);
  const { startTime } = userContract;
  // Checked before the subtraction, as there is no day before an unreadable start. A start on 10
  // May gives 9 May as the day of the charge.
  const hasStart = !Number.isNaN(instantOf(startTime));
  return [
    {
      title: '欲變更方案',
      children: [
        ...priceRow,
        ...known([
          { title: '方案時數', info: plan && `${plan.planMinutes} 分鐘` },
          {
            title: '預計扣款時間',
            info: hasStart ? new DateClass(new DateClass(startTime).subtract('day', 1)).YMD : undefined,
          },
          { title: '啟用時間', info: dateText(startTime, 'YMDHms') },
        ]),
      ],
    },
  ];
}
