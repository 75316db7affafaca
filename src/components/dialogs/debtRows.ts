/*
 * Decides what a rider is told about a suspension, an unpaid plan or an unpaid ride, without
 * drawing anything. Each notice function picks one entry from the account records and compares its
 * email with that of the current login. A debt of this account leads to the screen where it is
 * paid; a debt of another account leads to the member settings, to log out first. Contract and
 * ride functions return null when nothing is owed, whereas a suspension always yields a notice.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type {
  AllAccountScooterRide,
  AllAccountSuspendStatus,
  AllAccountUserContract,
  AllAccountVehicleRide,
} from '@/models/records/account';
import type { RideBill } from '@/models/records/rideBill';
import { RidePlan } from '@/models/ridePlan';
import type { PlainScreenName } from '@/navigation/screenParams';
import { DateClass } from '@/utils/date';
import { parseJsonText } from '@/utils/jsonText';
import { questionOf } from './hintRows';
import type { Steps } from './steps';

/** Why the notice is shown: the rider wants to rent, or to delete the account. */
export type When = 'rent' | 'deleteAccount';

/**
 * Without a `target`, the button only confirms the notice.
 */
export type DebtNotice = { text: string; button: string; target?: PlainScreenName; height: number };

export const AccountSuspendType = {
  ACCOUNT_SUSPEND: 'accountSuspend',
  ACCOUNT_SUSPEND_CAN_SATISFIED: 'accountSuspendCanSatisfied',
  ANOTHER_ACCOUNT_SUSPEND_CAN_SATISFIED: 'anotherAccountSuspendCanSatisfied',
} as const;

/**
 * Only the first entry counts; a missing status or an empty list gives undefined.
 */
export const getCurrentPenalty = (status?: AllAccountSuspendStatus | null) => status?.suspended?.[0];

function endOf(endTime?: string | null) {
  try {
    return endTime ? `停權至 ${new DateClass(endTime).YMD}，` : '';
  } catch {
    // A date that nobody can read is left out; the rest of the notice still holds.
    return '';
  }
}

/** The service may refuse a rider of whose suspension it doesn't tell more: that is said all the same. */
export function suspensionNotice(status: AllAccountSuspendStatus | null | undefined, email: string, when: When) {
  const penalty = getCurrentPenalty(status);
  const notice = (middle: string, closing: string) => `偵測到此手機號碼有停權紀錄，${middle}${closing}`;

  // No penalty, no fine and a fine of 0 all end here: there is nothing to pay, so the notice has
  // no target. The end date is added if there is one.
  if (!penalty?.fine) {
    const closing = when === 'rent' ? '在這段期間無法進行租借車機。' : '在這段期間無法刪除帳號。';
    return { text: notice(endOf(penalty?.endTime), closing), button: '知道了', height: 400 } as DebtNotice;
  }
  const closing = when === 'rent' ? '目前無法進行租借車機。' : '方可刪除帳號。';
  // A fine of 500 on the current account reads 必須繳納 500元罰金， and leads to the ride records. On
  // another account the text names that account and the button leads to the member settings; the
  // longer sentence gets a height of 440 instead of 400.
  return penalty.email === email
    ? {
        text: notice(`必須繳納 ${penalty.fine}元罰金，`, closing),
        button: '繳付罰金',
        target: S.HISTORY_RECORD_SCREEN,
        height: 400,
      }
    : {
        text: notice(`必須回到 ${penalty.email} 帳戶繳納 ${penalty.fine}元罰金，`, closing),
        button: '登出此帳號',
        target: S.MEMBER_SETTING_SCREEN,
        height: 440,
      };
}

/** null: no account of this phone number owes for a plan. */
export function contractDebtNotice(
  status: AllAccountUserContract | null | undefined,
  email: string,
  when: When,
): DebtNotice | null {
  // The first flagged entry decides, even if a later one belongs to the current account.
  const debt = status?.datas?.find(({ hasUnpaidUserContractActivate }) => hasUnpaidUserContractActivate);
  if (!debt) return null;
  if (debt.account.email === email) {
    const closing =
      when === 'rent' ? '可能會影響騎車權益，請前往帳單紀錄結帳。' : '須至帳單紀錄繳清款項，方可刪除帳戶。';
    return {
      text: `目前有【方案扣款失敗】紀錄，${closing}`,
      button: '前往帳單紀錄',
      target: S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN,
      height: 400,
    };
  }
  // The debt can't be settled from this login, so the rider is sent to log out, whatever `when`
  // is; only the closing words differ.
  const closing = when === 'rent' ? '目前無法進行租借車機。' : '方可刪除帳號。';
  return {
    text: `偵測到此手機號碼有【方案扣款失敗】紀錄，必須至 ${debt.account.email} 帳戶結清帳單，${closing}`,
    button: '登出此帳號',
    target: S.MEMBER_SETTING_SCREEN,
    height: 440,
  };
}

export const HasUnpaidRideBillModalType = {
  WITHIN_USER_CONTRACT: 'WITHIN_USER_CONTRACT',
  WITHOUT_USER_CONTRACT_COMBINE_PAY: 'WITHOUT_USER_CONTRACT_COMBINE_PAY',
  HAS_UNPAID_RIDE_BILL: 'HAS_UNPAID_RIDE_BILL',
  ANOTHER_ACCOUNT_HAS_UNPAID_RIDE_BILL: 'ANOTHER_ACCOUNT_HAS_UNPAID_RIDE_BILL',
} as const;

export type RideDebtAction =
  'onClose' | 'onNavigate' | 'onReportQuestion' | 'onReportQuestionRentalLog' | 'onGoToHelpCenter';

/**
 * Unlike `DebtNotice`, this has two buttons and a help link. The actions are kept as names,
 * sometimes paired with an argument, and the dialog binds them to the host's callbacks.
 */
export type RideDebtNotice = {
  lines: string[];
  help: string;
  link: RideDebtAction;
  main: { text: string; steps: Steps<RideDebtAction> };
  second: { text: string; steps: Steps<RideDebtAction> };
  height: number;
};

/** A scooter ride before one on an e-motorbike. */
export function getUnpaidRide(scooter?: AllAccountScooterRide | null, vehicle?: AllAccountVehicleRide | null) {
  // `??` turns to the vehicle list only when no scooter entry is flagged, so a rider who owes for
  // both is told of the scooter ride first.
  return (
    scooter?.datas?.find(({ hasUnpaidScooterRide }) => hasUnpaidScooterRide) ??
    vehicle?.datas?.find(({ hasUnpaidVehicleRide }) => hasUnpaidVehicleRide)
  );
}

/** Rides under one of the old plans are paid with the plan's bills. A bill that can't be read counts as a plain ride. */
function isWithinOldPlan(bill: unknown) {
  // The `{}` fallback leaves both fields undefined, which makes the result false. A plan without a
  // contract id doesn't count either.
  const { userContractId, ridePlan } = parseJsonText<Partial<RideBill>>(bill, {});
  return Boolean(
    userContractId &&
      ridePlan &&
      new RidePlan(ridePlan as ConstructorParameters<typeof RidePlan>[0]).isDeprecatedRidePlan,
  );
}

/** null: no account of this phone number owes for a ride. */
export function rideDebtNotice(
  scooter: AllAccountScooterRide | null | undefined,
  vehicle: AllAccountVehicleRide | null | undefined,
  email: string,
): RideDebtNotice | null {
  const debt = getUnpaidRide(scooter, vehicle);
  if (!debt) return null;
  // The earliest unpaid ride alone settles which wording and which payment screen are used. A
  // missing log goes through the same fallback as an unreadable bill.
  const isWithinPlan = isWithinOldPlan(debt.earliestUnpaidRentalLog?.bill);
  const { HAS_UNPAID_RIDE_BILL, ANOTHER_ACCOUNT_HAS_UNPAID_RIDE_BILL } = HasUnpaidRideBillModalType;

  if (debt.account.email === email) {
    // Both buttons close the dialog before they lead on. A ride within an old plan goes to the
    // contract bills with a height of 360, another ride to the ride records with 340.
    return {
      lines: isWithinPlan
        ? ['oops! 您有未結清的方案額外騎乘費用。', '請至帳單記錄完成付款。']
        : ['oops! 您有一筆未結清的租借帳單。', '請至騎乘記錄完成付款，'],
      help: '若已經付款',
      link: 'onReportQuestionRentalLog',
      main: {
        text: '前往記錄',
        steps: [
          'onClose',
          ['onNavigate', isWithinPlan ? S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN : S.HISTORY_RECORD_SCREEN],
        ],
      },
      second: {
        text: '問題回報',
        steps: ['onClose', ['onReportQuestionRentalLog', questionOf(HAS_UNPAID_RIDE_BILL)]],
      },
      height: isWithinPlan ? 360 : 340,
    };
  }
  // Ends in 在 because the account's email follows in the sentence. The plan affects only this
  // wording here; the steps are the same, since the bill has to be paid from the other account.
  const owed = isWithinPlan ? '未結清的方案額外騎乘費用在' : '一筆未結清的租借帳單在';
  return {
    lines: [`oops! 您有${owed}相同手機的 ${debt.account.email} 帳號。`, '請登出此帳號重新登入該帳號完成付款。'],
    help: '若無法登入該帳號',
    link: 'onGoToHelpCenter',
    main: { text: '切換帳號', steps: ['onClose', ['onNavigate', S.MEMBER_SETTING_SCREEN]] },
    second: {
      text: '問題回報',
      steps: ['onClose', ['onReportQuestion', questionOf(ANOTHER_ACCOUNT_HAS_UNPAID_RIDE_BILL)]],
    },
    height: 420,
  };
}
