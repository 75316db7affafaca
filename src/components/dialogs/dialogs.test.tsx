/*
 * Checks the dialogs twice over: as data, where rows and notices are compared as texts and lists
 * of steps, and on screen, where a button is pressed and the recorded calls are compared. Recorded
 * steps are compared as whole arrays, so a dialog that closes at the wrong moment fails just as
 * one that leads to the wrong screen does. Rendered dialogs need a portal, which comes from
 * `PortalProvider` or from `openScreen`. The stores live outside the components and keep their
 * state until it is changed.
 */
import { PortalProvider } from '@gorhom/portal';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { getShowInternalErrorModal, getShowNetworkTimeoutModal } from '@/api/errorChain';
import { HintType } from '@/constants/hints';
import { ScreenNames as S } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { routeStore } from '@/stores/routeStore';
import { openScreen, press } from '@/testing/openScreen';
import { ApiErrorReminder } from './ApiErrorReminder';
import { basicWarningRow } from './BasicWarningModal';
import { AccountSuspendModal, UnCheckoutRideModal, UnCheckoutRidePlanMinutesModal } from './DebtNoticeModal';
import { contractDebtNotice, rideDebtNotice, suspensionNotice } from './debtRows';
import { HintTwoOptionsModal } from './HintTwoOptionsModal';
import { HINT_MODAL_MAP } from './hintMap';
import { hintRow } from './hintRows';
import type { Steps } from './steps';
import { WarningConfirmModal, warningRow } from './WarningConfirmModal';
import { WARNING_ROWS } from './warningRows';

// Keeps warnings out of the test output; no test here looks at them.
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

const nothing = () => {};
/**
 * Passed as the signed-in address, so a debt under `MINE` is the rider's own and one under `OTHER`
 * belongs to another account.
 */
const MINE = 'me@example.com';
const OTHER = 'other@example.com';

// Both failures are told before the one press. Were they two messages, the second would still be
// on screen afterwards.
test('a time-out and a server fault in a row are one message', async () => {
  await openScreen(<ApiErrorReminder>{null}</ApiErrorReminder>);
  act(() => {
    // The first call returns the function that shows the message, the second call runs it.
    getShowNetworkTimeoutModal()();
    getShowInternalErrorModal()();
  });
  await press('我知道了');
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a failure told over the report that the rider is writing leaves it alone', async () => {
  const { moves } = await openScreen(<ApiErrorReminder>{null}</ApiErrorReminder>);
  act(getShowNetworkTimeoutModal());
  // Pretends that the report screen is the current route. The button then has to close the message
  // without a move, which is why `moves` stays empty.
  const route = jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue(S.QUESTION_REPORT_SCREEN);
  await press('回報問題');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(moves).toEqual([]);
  route.mockRestore();
});

describe('hints', () => {
  test('every kind has a row, but the one that nothing shows', () => {
    // `hintRow` throws for a type without a row and otherwise returns an object, so it is the
    // `catch` that lets a type into this list.
    const without = Object.values(HintType).filter((type) => {
      try {
        return !hintRow(type);
      } catch {
        return true;
      }
    });
    // Compared as a whole, so a new hint type without a row fails here.
    expect(without).toEqual(['ALMOST_CANCEL_RESERVATION']);
  });

  // The expected answers are spelled as `written` below prints steps: names in running order,
  // joined by a comma, with an argument following its action after a space.
  const CLOSE = 'onClose';
  const home = `onNavigate ${S.DASHBOARD_SCREEN}`;
  const pay = `onNavigate ${S.PAY_SETTING_SCREEN}`;
  const rides = `onNavigate ${S.HISTORY_RECORD_SCREEN}`;
  const bills = `onNavigate ${S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN}`;
  // `OWN_TYPE` stands for whichever type is being checked, so types with equal behaviour can share
  // a table line. Reports from a failed return are listed without it, because they pass no
  // argument.
  const report = 'onClose, onReportQuestion OWN_TYPE';
  const reportRide = 'onClose, onReportQuestionRentalLog OWN_TYPE';
  const leave = `onClose, ${home}`;

  // The first column may hold several types, separated by spaces. A missing fourth column means
  // that the icon just closes.
  test.each<[types: string, main: string, second: string, close?: string]>([
    ['CANCEL_RESERVATION', 'reserveReservation', 'cancelReservation'],
    ['DELETE_ACCOUNT', 'onDeleteAccount', 'onCancelDeleteAccount'],
    ['REGISTER', 'onClose, onGoToRegister', report],
    ['BIND_CREDIT_CARD', `onClose, ${pay}`, report],
    ['BOOKED', 'onClose, onRefetchReservation', report],
    ['HAS_UNPAID_RIDE HAS_UNCHECKOUT_MACHINE', `onClose, ${rides}`, reportRide],
    ['HAS_UNPAID_USER_CONTRACT', `onClose, ${bills}`, report],
    ['ACCOUNT_NOT_FOUND ACCOUNT_NO_EMAIL SCOOTER_NOT_FOUND', leave, report],
    ['RENTED_BY_ME ALREADY_RENT', `onClose, onRefetchRentingMachine, ${home}`, report],
    [
      'ACCOUNT_NOT_FOUND_OF_RETURN SCOOTER_NOT_FOUND_OF_RETURN NO_RENTAL_LOG_OF_RETURN',
      'onReReturn',
      'onClose, onReportQuestionRentalLog',
      leave,
    ],
    [
      'NO_POSITION_ERROR GENERIC_RETURNING_MACHINE_ERROR TOO_FAR_ERROR',
      'onReReturn',
      'onClose, onReportQuestionRentalLog',
      leave,
    ],
    ['TAKING_TOO_LONG_TO_GET_BILL_AND_RETURN', 'onReGetBill', 'onClose, onReportQuestionRentalLog', leave],
    ['BLOCK_PURCHASE_NEXT_CONTRACT_WHEN_USING_LINE_PAY', CLOSE, `onClose, ${pay}`],
    ['GET_LINE_PAY_PRIME_TIMEOUT', `onClose, ${pay}`, CLOSE],
    ['CANCEL_CLAIM_TOURIST_REGISTER_COUPON CANCEL_CLAIM_STUDENT_REGISTER_COUPON', 'onConfirm', CLOSE, 'no icon'],
  ])('%s: where the answers lead, in order', (types, ...expected) => {
    for (const type of types.split(' ')) {
      // A report names the hint that led to it.
      const told = (argument: unknown) =>
        typeof argument === 'string' ? argument : Object.values(argument as object).includes(type) ? 'OWN_TYPE' : '?';
      // Turns `['onClose', ['onReportQuestion', {…}]]` into `onClose, onReportQuestion OWN_TYPE`.
      // An object counts as `OWN_TYPE` if the type is among its values, since the report of
      // REGISTER carries a form id as well; without the type it prints `?` and the comparison
      // fails.
      const written = (steps: Steps) =>
        steps.map((step) => (typeof step === 'string' ? step : `${step[0]} ${told(step[1])}`)).join(', ');
      // Two kinds of absence differ here: `close` undefined means the icon runs `onClose`, while
      // null means that there is no icon.
      const { main, second, close } = hintRow(type);
      const [, , onIcon = CLOSE] = expected;
      expect([
        written(main.steps),
        written(second.steps),
        close === null ? 'no icon' : written(close ?? [CLOSE]),
      ]).toEqual([expected[0], expected[1], onIcon]);
    }
  });

  test('the question about a booking tells how many are left', () => {
    // Zero has to appear as a number in the text. The 2 comes from `RESERVATION_LIMIT_TIMES`, so
    // changing that constant changes the expected sentence too.
    const [text] = hintRow(HintType.CANCEL_RESERVATION, { reservationTimesLeft: 0 }).lines;
    expect(text).toBe(
      '要放棄預約這台車嗎？\n  \n一個小時內你還可預約 0 次，若放棄預約超過 2 次，一個小時內將不能用預約借車',
    );
  });

  test('the deletion question has no way to close, and its link texts read as one paragraph', () => {
    // There is no `onClose` among these answers, and so no icon, although the row itself doesn't
    // hide it.
    const answers = { onDeleteAccount: nothing, onCancelDeleteAccount: nothing };
    const { rerender } = render(<HintTwoOptionsModal type="DELETE_ACCOUNT" visible {...answers} />, {
      wrapper: PortalProvider,
    });
    expect(screen.queryByLabelText('關閉')).toBeNull();
    const onClose = jest.fn();
    const onGoToHelpCenter = jest.fn();
    const ways = { onClose, onGoToHelpCenter, onGoToRegister: nothing, onReportQuestion: nothing };
    rerender(<HintTwoOptionsModal type="REGISTER" visible {...ways} />);
    fireEvent.press(screen.getByText(' ravo 幫助中心 '));
    // An empty `toHaveBeenCalledWith()` demands a call without arguments: the press event must not
    // be handed on to the action.
    expect(onGoToHelpCenter).toHaveBeenCalledWith();
    expect(onClose).toHaveBeenCalledTimes(1);
  });
});

test('every hint code of the map leads to a dialog that exists', () => {
  for (const entry of Object.values(HINT_MODAL_MAP)) {
    // Needs no `expect`, as `hintRow` throws when the row is missing. An unknown basic warning
    // gets a fallback instead, so there the button text is checked.
    if (entry?.category === 'HINT_TWO_OPTIONS_MODAL') hintRow(entry.type as string);
    if (entry?.category === 'BASIC_WARNING_MODAL') expect(basicWarningRow(entry.type as string).button).not.toBe('');
  }
});

test('some warnings lead on, each to one page', () => {
  // Rows without a target drop out, and the rest is compared as one object. A target added to
  // another warning therefore fails here until it is listed.
  const targets = Object.entries(WARNING_ROWS).flatMap(([type, row]) => (row?.target ? [[type, row.target]] : []));
  expect(Object.fromEntries(targets)).toEqual({
    EM_QUALIFICATION: S.MEMBER_SETTING_SCREEN,
    MOBILE: S.MEMBER_SETTING_SCREEN,
    EMAIL: S.MEMBER_SETTING_SCREEN,
    URL_ERROR: S.DASHBOARD_SCREEN,
    NO_RIDE_PLAN: S.DASHBOARD_SCREEN,
    ALREADY_BUY_RIDE_PLAN: S.DASHBOARD_SCREEN,
  });
});

// Unlike `hintRow`, these two don't throw for an unknown type: they are handed raw error messages
// and answer with a general sentence.
test('an error message that is no known kind still tells something', () => {
  expect(warningRow('REGISTER_GIFT').content).toBe('未知錯誤，請聯繫客服');
  expect(basicWarningRow('Request failed').lines).toEqual(['未知錯誤，請聯繫客服']);
});

// Columns are the case, the penalty, a part of the text and the target. Without a fine there is no
// target, even for another account. The end time 2026-12-24T10:00:00 reads as 2026/12/24, and
// `soon` makes the text do without a date.
test.each([
  [
    'without a fine',
    { fine: 0, email: OTHER, endTime: '2026-12-24T10:00:00' },
    '停權至 2026/12/24，在這段期間',
    undefined,
  ],
  ['without a date that can be read', { fine: 0, email: MINE, endTime: 'soon' }, '停權紀錄，在這段期間', undefined],
  ['with a fine of mine', { fine: 300, email: MINE }, '必須繳納 300元罰金，目前', S.HISTORY_RECORD_SCREEN],
  [
    'with a fine of another account',
    { fine: 300, email: OTHER },
    `必須回到 ${OTHER} 帳戶繳納 300元罰金`,
    S.MEMBER_SETTING_SCREEN,
  ],
])('a suspension %s', (_, penalty, text, target) => {
  const notice = suspensionNotice({ isSuspended: true, suspended: [{ accountId: 1, ...penalty }] }, MINE, 'rent');
  expect(notice?.text).toContain(text);
  expect(notice?.target).toBe(target);
});

describe('notices with one button', () => {
  // One record for both callbacks, so that their order shows: a screen name for a move, `close`
  // for either way of closing.
  const steps: string[] = [];
  const actions = {
    visible: true,
    onNavigate: (to: string) => steps.push(to),
    onClose: () => steps.push('close'),
    onConfirmButtonPress: () => steps.push('close'),
  };
  const suspended = (suspended: { accountId: number; email: string; fine: number }[]) => (
    <AccountSuspendModal {...actions} currentLoginEmail={MINE} suspendStatus={{ isSuspended: true, suspended }} />
  );
  beforeEach(() => {
    // Emptied in place, because the callbacks above push into this same array.
    steps.length = 0;
  });

  test.each([
    ['前往帳單紀錄', S.HISTORY_RECORD_SCREEN, () => <UnCheckoutRideModal {...actions} />],
    ['前往帳單紀錄', S.HISTORY_RECORD_SCREEN, () => <UnCheckoutRidePlanMinutesModal {...actions} />],
    ['登出此帳號', S.MEMBER_SETTING_SCREEN, () => suspended([{ accountId: 1, email: OTHER, fine: 300 }])],
  ])('%s leads to %s, then closes', (button, target, notice) => {
    render(notice(), { wrapper: PortalProvider });
    fireEvent.press(screen.getByText(button));
    // These notices move first and close afterwards, the reverse of the notice about an unpaid
    // ride further down.
    expect(steps).toEqual([target, 'close']);
  });

  test('the warning about a missing phone number leads to where it is entered, and closes', async () => {
    const { moves } = await openScreen(<WarningConfirmModal {...actions} type="MOBILE" />);
    await press('請至個人檔案完成驗證');
    // The warning navigates by itself instead of calling `onNavigate`, so the move turns up in
    // `moves` and `steps` holds just the closing.
    expect(moves).toEqual([[S.MEMBER_SETTING_SCREEN]]);
    expect(routeStore.previousRoutes).toEqual([{ name: S.DASHBOARD_SCREEN }]);
    expect(steps).toEqual(['close']);
  });

  // The flag says suspended but the list is empty. The notice then has no date, fine or target to
  // tell, and its button merely closes.
  test('a suspension of nobody is told all the same', () => {
    render(suspended([]), { wrapper: PortalProvider });
    expect(screen.getByText('偵測到此手機號碼有停權紀錄，在這段期間無法進行租借車機。')).toBeOnTheScreen();
    fireEvent.press(screen.getByText('知道了'));
    expect(steps).toEqual(['close']);
  });
});

// The address of the debt decides: the rider's own leads to the bills, a foreign one to the member
// settings.
test.each([
  ['mine', MINE, S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN],
  ['of another account', OTHER, S.MEMBER_SETTING_SCREEN],
])('an unpaid plan, %s, leads to where it can be paid', (_, email, target) => {
  const datas = [{ account: { id: 1, email }, hasUnpaidUserContractActivate: true }];
  expect(contractDebtNotice({ datas, hasUnpaidUserContractActivate: true }, MINE, 'rent')?.target).toBe(target);
});

describe('an unpaid ride', () => {
  // `bill` is JSON text or null, as the notice has to parse it. The cast spares the test the other
  // fields of a rental log.
  const debts = (email: string, bill: string | null) => ({
    hasUnpaidScooterRide: true,
    datas: [{ account: { id: 1, email }, hasUnpaidScooterRide: true, earliestUnpaidRentalLog: { bill } as never }],
  });
  // `details` is JSON inside the JSON of the bill, so it takes a second parse to find
  // `deprecated`.
  const ridePlan = { id: 1, details: '{"deprecated":true}' };
  // The old bill list is the target when the bill has both a contract id and a deprecated plan.
  // The same plan without `userContractId` leads to the ride history, as the fourth case shows.
  const oldPlan = JSON.stringify({ userContractId: 4, ridePlan });

  test.each([
    ['mine', MINE, '{}', S.HISTORY_RECORD_SCREEN],
    ['mine, without a bill that can be read', MINE, null, S.HISTORY_RECORD_SCREEN],
    ['mine, under an old plan', MINE, oldPlan, S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN],
    ['mine, of an old plan but not under a contract', MINE, JSON.stringify({ ridePlan }), S.HISTORY_RECORD_SCREEN],
    ['of another account', OTHER, oldPlan, S.MEMBER_SETTING_SCREEN],
  ])('%s: the notice closes, then leads on', (_, email, bill, screenName) => {
    const notice = rideDebtNotice(debts(email, bill), null, MINE);
    expect(notice?.main.steps).toEqual(['onClose', ['onNavigate', screenName]]);
    // Whoever has paid reports the ride; whoever can't sign in to the other account needs help.
    const isMine = email === MINE;
    expect(notice?.link).toBe(isMine ? 'onReportQuestionRentalLog' : 'onGoToHelpCenter');
    // The second step is a pair of action and argument, of which just the name is taken. The
    // defaults turn a missing notice or step into a failed comparison instead of a crash.
    const [close, [reported] = []] = (notice?.second.steps ?? []) as [string, [string]?];
    expect([close, reported]).toEqual(['onClose', isMine ? 'onReportQuestionRentalLog' : 'onReportQuestion']);
  });

  // The flags say that something is owed, but no account is listed. These notices give null then,
  // whereas a suspension of nobody is still shown.
  test('nobody owes: there is nothing to show', () => {
    expect(rideDebtNotice({ datas: [], hasUnpaidScooterRide: true }, null, MINE)).toBeNull();
    expect(contractDebtNotice({ datas: [], hasUnpaidUserContractActivate: true }, MINE, 'rent')).toBeNull();
  });
});

test('the queue shows its head and closes only the kind that is asked for', () => {
  const { addModal, closeModal, clearAllModal } = useModalQueueStore.getState();
  // Reads the store anew at each call, because `getState` returns a snapshot that later changes
  // don't touch.
  const head = () => useModalQueueStore.getState().modal?.type;
  addModal({ category: 'A', type: 'first' });
  addModal({ category: 'B', type: 'second' });
  // `B` waits behind `A`, so this must change nothing. That it wasn't removed from the middle
  // shows below, when closing `A` brings up `second`.
  closeModal('B');
  expect(head()).toBe('first');
  closeModal('A');
  expect(head()).toBe('second');
  clearAllModal();
  expect(head()).toBeUndefined();
});
