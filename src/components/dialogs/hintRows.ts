/*
 * Holds what hints say and what their answers do, as data. `hintRow` finds the row of a type, and
 * the steps in it are names of `HintActions` that `runSteps` calls in order. The types are worked
 * out from the same rows: `ActionOf` reads which actions a hint's answers use, and `HintFor` in
 * the dialog entries lets a screen queue just those hints whose answers it can carry out. Changing
 * a step can therefore change which screens may show the hint.
 */
import { RESERVATION_LIMIT_TIMES } from '@/constants/app';
import { HintType as H, type HintKind } from '@/constants/hints';
import { ScreenNames as S } from '@/constants/screenNames';
import { type QuestionParams, ZENDESK_CONFIG } from '@/constants/zendesk';
import type { PlainScreenName } from '@/navigation/screenParams';
import type { Steps } from './steps';

/** What the answers of hints can do. */
export type HintActions = {
  onClose: () => void;
  onNavigate: (screen: PlainScreenName) => void;
  /**
   * The parameters are optional because the hints about a failed return open their report without
   * any.
   */
  onReportQuestion: (questionParams?: QuestionParams) => void;
  onReportQuestionRentalLog: (questionParams?: QuestionParams) => void;
  onGoToHelpCenter: () => void;
  onGoToRegister: () => void;
  onRefetchRentingMachine: () => void;
  reserveReservation: () => void;
  cancelReservation: () => void;
  onRefetchReservation: () => void;
  onReReturn: () => void;
  onReGetBill: () => void;
  onDeleteAccount: () => void;
  onCancelDeleteAccount: () => void;
  onConfirm: () => void;
};

/**
 * `Action` narrows the names that the steps may use. Left at its default it admits the whole of
 * `HintActions`.
 */
type Answer<Action extends string = keyof HintActions> = { text: string; steps: Steps<Action> };

export type HintRow<Action extends string = keyof HintActions> = {
  title?: string;
  /** One paragraph each. */
  lines: readonly string[];
  /** The situation with which the sentence about the help centre begins; empty: its usual beginning. */
  help?: string;
  main: Answer<Action> & { coolDownMs?: number };
  second: Answer<Action>;
  /** What the close icon does; null hides it. */
  close?: Steps<Action> | null;
  /**
   * Written by hand for each row and not derived from the lines, so a longer text calls for a look
   * at this number too.
   */
  height: number;
};

/** The help desk learns by this record which hint led to the report. */
export const questionOf = (type: string) => ({ [ZENDESK_CONFIG.FIELDS.ERROR_STATUS_CODE]: type });

/**
 * The return type names just the two actions used. A plain `Answer` would make `ActionOf` demand
 * every action there is from a screen that shows such a hint.
 */
const report = (type: HintKind): Answer<'onClose' | 'onReportQuestion'> => ({
  text: '問題回報',
  steps: ['onClose', ['onReportQuestion', questionOf(type)]],
});
/**
 * Same button as `report`, but for hints about a ride: it leads to the report that concerns a
 * rental log.
 */
const reportRide = (type: HintKind): Answer<'onClose' | 'onReportQuestionRentalLog'> => ({
  text: '問題回報',
  steps: ['onClose', ['onReportQuestionRentalLog', questionOf(type)]],
});
const goTo = (text: string, screen: PlainScreenName): Answer<'onClose' | 'onNavigate'> => ({
  text,
  steps: ['onClose', ['onNavigate', screen]],
});

const SORRY = '抱歉！我們遇到一些狀況...';
const COOL_DOWN_MS = 3000;

/**
 * The type serves the report alone; text and main answer are the same for the hints that share
 * this row.
 */
const rentAgain = (type: HintKind): HintRow<'onClose' | 'onNavigate' | 'onReportQuestion'> => ({
  lines: [SORRY, '請嘗試重新整理重新進行租借。'],
  help: '',
  main: goTo('重新整理', S.DASHBOARD_SCREEN),
  second: report(type),
  height: 350,
});

/**
 * The refetch is called before the move to the dashboard, but `runSteps` doesn't wait for it to
 * finish.
 */
const alreadyRiding = (
  type: HintKind,
  line: string,
): HintRow<'onClose' | 'onNavigate' | 'onReportQuestion' | 'onRefetchRentingMachine'> => ({
  lines: [line],
  help: '',
  main: { text: '重新整理', steps: ['onClose', 'onRefetchRentingMachine', ['onNavigate', S.DASHBOARD_SCREEN]] },
  second: report(type),
  height: 330,
});

/** The retry leaves closing to the screen that returns the machine; leaving the hint leaves the return too. */
const returnFailed = <Retry extends 'onReReturn' | 'onReGetBill'>(
  retry: Retry,
  { coolDownMs, ...row }: { coolDownMs?: number; lines?: readonly string[]; height?: number } = {},
): HintRow<Retry | 'onClose' | 'onNavigate' | 'onReportQuestionRentalLog'> => ({
  lines: [SORRY, '請嘗試重新整理進行還車。'],
  help: '',
  main: { text: '重新整理', steps: [retry], coolDownMs },
  second: { text: '回報問題', steps: ['onClose', 'onReportQuestionRentalLog'] },
  close: ['onClose', ['onNavigate', S.DASHBOARD_SCREEN]],
  height: 350,
  ...row,
});

/**
 * With `close` null the rider has to choose one of the two buttons. Giving up runs `onConfirm`
 * alone, so closing the hint is left to whoever supplies that action.
 */
const cancelClaim = (line: string): HintRow<'onClose' | 'onConfirm'> => ({
  lines: [`是否要放棄\n${line}`],
  main: { text: '放棄', steps: ['onConfirm'] },
  second: { text: '查看優惠', steps: ['onClose'] },
  close: null,
  height: 285,
});

/**
 * `as const satisfies` checks the rows against `HintRow` and still keeps their exact step names,
 * which `ActionOf` needs; an annotation would widen them. `Partial` allows kinds without a row
 * here. Options given to `returnFailed` are spread last and replace its defaults: TOO_FAR_ERROR
 * gets height 460 instead of 350, while `coolDownMs` is taken out first, because it belongs to the
 * main answer.
 */
const ROWS = {
  [H.DELETE_ACCOUNT]: {
    lines: ['確認刪除帳號?'],
    main: { text: '確認', steps: ['onDeleteAccount'] },
    second: { text: '取消', steps: ['onCancelDeleteAccount'] },
    height: 292,
  },
  [H.REGISTER]: {
    lines: ['oops! 您似乎尚未註冊', '請確認是否註冊成功。'],
    help: '',
    main: { text: '前往註冊', steps: ['onClose', 'onGoToRegister'] },
    second: {
      text: '問題回報',
      steps: [
        'onClose',
        ['onReportQuestion', { formId: ZENDESK_CONFIG.FORMS.UNAUTHORIZED, ...questionOf(H.REGISTER) }],
      ],
    },
    height: 360,
  },
  [H.BIND_CREDIT_CARD]: {
    lines: ['oops! 您似乎尚未綁卡。', '請至支付設定完成綁卡並設定預設卡片。'],
    help: '若已經綁卡或持續綁卡失敗',
    main: goTo('前往設定', S.PAY_SETTING_SCREEN),
    second: report(H.BIND_CREDIT_CARD),
    height: 390,
  },
  [H.BOOKED]: {
    lines: ['oops! 您已成功預約此車，若無出現預約畫面，請嘗試重新整理。'],
    help: '',
    main: { text: '重新整理', steps: ['onClose', 'onRefetchReservation'] },
    second: report(H.BOOKED),
    height: 320,
  },
  [H.HAS_UNPAID_RIDE]: {
    lines: ['oops ! 您有一筆未結清的租借帳單。請至騎乘記錄完成付款，'],
    help: '若已經付款',
    main: goTo('前往記錄', S.HISTORY_RECORD_SCREEN),
    second: reportRide(H.HAS_UNPAID_RIDE),
    height: 320,
  },
  [H.HAS_UNPAID_USER_CONTRACT]: {
    lines: ['oops ! 您有一筆未結清方案。請至帳單記錄完成付款。'],
    help: '若已經付款',
    main: goTo('前往記錄', S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN),
    second: report(H.HAS_UNPAID_USER_CONTRACT),
    height: 320,
  },
  [H.HAS_UNCHECKOUT_MACHINE]: {
    lines: ['oops ! 您有一筆未完成時數折抵的方案騎乘，請至騎乘記錄完成時數折抵。'],
    help: '若已經完成',
    main: goTo('前往記錄', S.HISTORY_RECORD_SCREEN),
    second: reportRide(H.HAS_UNCHECKOUT_MACHINE),
    height: 350,
  },
  [H.ACCOUNT_NOT_FOUND]: rentAgain(H.ACCOUNT_NOT_FOUND),
  [H.ACCOUNT_NO_EMAIL]: rentAgain(H.ACCOUNT_NO_EMAIL),
  [H.SCOOTER_NOT_FOUND]: {
    lines: [SORRY, '請確認此 QR Code 是租借 ravo 用的 QR Code。'],
    help: '如果確認是我們的 QR Code',
    main: goTo('重新整理', S.DASHBOARD_SCREEN),
    second: report(H.SCOOTER_NOT_FOUND),
    height: 400,
  },
  [H.RENTED_BY_ME]: alreadyRiding(H.RENTED_BY_ME, 'oops! 您已成功租借此車，若無出現租借畫面，請嘗試重新整理。'),
  [H.ALREADY_RENT]: alreadyRiding(H.ALREADY_RENT, 'oops! 您已成功租借其他車輛，若無出現租借畫面，請嘗試重新整理。'),
  [H.ACCOUNT_NOT_FOUND_OF_RETURN]: returnFailed('onReReturn'),
  [H.SCOOTER_NOT_FOUND_OF_RETURN]: returnFailed('onReReturn'),
  [H.NO_RENTAL_LOG_OF_RETURN]: returnFailed('onReReturn'),
  [H.NO_POSITION_ERROR]: returnFailed('onReReturn'),
  [H.GENERIC_RETURNING_MACHINE_ERROR]: returnFailed('onReReturn'),
  [H.TOO_FAR_ERROR]: returnFailed('onReReturn', {
    lines: [
      '喔不，差一點點....',
      '目前距離站點有一段距離，請確認車輛在停車範圍或站樁中，並檢查是否開啟 ravo gps 權限。',
    ],
    coolDownMs: COOL_DOWN_MS,
    height: 460,
  }),
  [H.TAKING_TOO_LONG_TO_GET_BILL_AND_RETURN]: returnFailed('onReGetBill', {
    lines: ['oops ! 還車操作遇到延遲了嗎？', '請嘗試重新整理進行還車。'],
    coolDownMs: COOL_DOWN_MS,
    height: 400,
  }),
  [H.BLOCK_PURCHASE_NEXT_CONTRACT_WHEN_USING_LINE_PAY]: {
    title: '無法變更下期方案',
    lines: ['您目前支付設定為 Line Pay\n無法新增下期方案。\n若想變更下期方案，請至支付設定選取信用卡支付。'],
    main: { text: '我知道了', steps: ['onClose'], coolDownMs: COOL_DOWN_MS },
    second: goTo('前往支付設定', S.PAY_SETTING_SCREEN),
    height: 420,
  },
  [H.GET_LINE_PAY_PRIME_TIMEOUT]: {
    lines: [
      '抱歉！我們遇到一些支付方連線問題...',
      '若您欲繼續結帳，可以嘗試變更支付方式為綁定信用卡。\n或嘗試清除 ravo APP 快取，來重新連線支付。',
      '若以上方式都無法進行，可以透過問題回報聯絡我們。',
    ],
    main: goTo('前往支付方式', S.PAY_SETTING_SCREEN),
    second: { text: '稍後再試', steps: ['onClose'] },
    height: 440,
  },
  [H.CANCEL_CLAIM_TOURIST_REGISTER_COUPON]: cancelClaim('新註冊遊客限定優惠？'),
  [H.CANCEL_CLAIM_STUDENT_REGISTER_COUPON]: cancelClaim('新註冊學生限定優惠？'),
} as const satisfies Partial<Record<HintKind, HintRow>>;

/**
 * A function and not a row in `ROWS`, since its text depends on the count. With 0 left and a limit
 * of 2 it says that 0 bookings remain and that giving up more than 2 blocks booking for an hour.
 * Neither answer has a closing step, so the two handlers must see to that.
 */
const cancelReservation = (timesLeft: number): HintRow<'reserveReservation' | 'cancelReservation'> => ({
  lines: [
    `要放棄預約這台車嗎？\n  \n一個小時內你還可預約 ${timesLeft} 次，若放棄預約超過 ${RESERVATION_LIMIT_TIMES} 次，一個小時內將不能用預約借車`,
  ],
  main: { text: '保留預約', steps: ['reserveReservation'] },
  second: { text: '放棄預約', steps: ['cancelReservation'] },
  height: 360,
});

/**
 * Adds the hint that is built on demand, so that `ShownHint` and `ActionOf` know it like the
 * others.
 */
type Rows = typeof ROWS & { [H.CANCEL_RESERVATION]: ReturnType<typeof cancelReservation> };

/** The hints that have something to say. */
export type ShownHint = keyof Rows;

/**
 * Gives the name of a step with or without an argument: `['onNavigate', screen]` becomes
 * `'onNavigate'`, and `'onClose'` stays as it is. `ActionOf` applies it to the main and second
 * answers; the steps of the close icon don't count there.
 */
type ActionIn<Step> = Step extends readonly [infer Action, unknown] ? Action : Step;

/** What the answers of a hint do: whoever shows it has to give these. */
export type ActionOf<Type extends ShownHint> = Type extends ShownHint
  ? ActionIn<Rows[Type]['main' | 'second']['steps'][number]> & keyof HintActions
  : never;

/**
 * Takes any string, because callers such as the hint map check hand over types that the compiler
 * no longer knows exactly.
 */
export function hintRow(type: string, { reservationTimesLeft = 0 } = {}): HintRow {
  // Widened so that any string can be looked up; the result may then be undefined, which the check
  // below turns into an error.
  const rows: Partial<Record<string, HintRow>> = ROWS;
  const row = type === H.CANCEL_RESERVATION ? cancelReservation(reservationTimesLeft) : rows[type];
  // Fails loudly instead of showing an empty dialog. The tests rely on this to find types without
  // a row.
  if (!row) throw new Error(`Have no type ${type} of HintTwoOptionsModal.`);
  return row;
}
