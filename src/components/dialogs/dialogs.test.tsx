import { PortalProvider } from '@gorhom/portal';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { HintType } from '@/constants/hints';
import { ScreenNames as S } from '@/constants/screenNames';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { routeStore } from '@/stores/routeStore';
import { openScreen, press } from '@/testing/openScreen';
import { basicWarningRow } from './BasicWarningModal';
import { AccountSuspendModal, UnCheckoutRideModal, UnCheckoutRidePlanMinutesModal } from './DebtNoticeModal';
import { contractDebtNotice, rideDebtNotice, suspensionNotice } from './debtRows';
import { HintTwoOptionsModal } from './HintTwoOptionsModal';
import { HINT_MODAL_MAP } from './hintMap';
import { hintRow } from './hintRows';
import { WarningConfirmModal, warningRow } from './WarningConfirmModal';

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

const nothing = () => {};
const MINE = 'me@example.com';
const OTHER = 'other@example.com';

describe('hints', () => {
  test('every kind has a row, but the one that nothing shows', () => {
    const without = Object.values(HintType).filter((type) => {
      try {
        return !hintRow(type);
      } catch {
        return true;
      }
    });
    expect(without).toEqual(['ALMOST_CANCEL_RESERVATION']);
  });

  test.each([
    [HintType.BIND_CREDIT_CARD, ['onClose', ['onNavigate', S.PAY_SETTING_SCREEN]]],
    [HintType.RENTED_BY_ME, ['onClose', 'onRefetchRentingMachine', ['onNavigate', S.DASHBOARD_SCREEN]]],
    [HintType.TOO_FAR_ERROR, ['onReReturn']],
    [HintType.HAS_UNPAID_USER_CONTRACT, ['onClose', ['onNavigate', S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN]]],
  ])('%s: the main button takes its steps in order', (type, steps) => {
    expect(hintRow(type).main.steps).toEqual(steps);
  });

  test('the question about a booking tells how many are left', () => {
    const [text] = hintRow(HintType.CANCEL_RESERVATION, { reservationTimesLeft: 0 }).lines;
    expect(text).toBe(
      '要放棄預約這台車嗎？\n  \n一個小時內你還可預約 0 次，若放棄預約超過 2 次，一個小時內將不能用預約借車',
    );
  });

  test('the deletion question has no way to close, and its link texts read as one paragraph', () => {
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
    expect(onGoToHelpCenter).toHaveBeenCalledWith();
    expect(onClose).toHaveBeenCalledTimes(1);
  });
});

test('every hint code of the map leads to a dialog that exists', () => {
  for (const entry of Object.values(HINT_MODAL_MAP)) {
    if (entry?.category === 'HINT_TWO_OPTIONS_MODAL') hintRow(entry.type as string);
    if (entry?.category === 'BASIC_WARNING_MODAL') expect(basicWarningRow(entry.type as string).button).not.toBe('');
  }
  expect(Object.keys(HINT_MODAL_MAP)).toHaveLength(22);
});

test('an error message that is no known kind still tells something', () => {
  expect(warningRow('REGISTER_GIFT').content).toBe('未知錯誤，請聯繫客服');
  expect(basicWarningRow('Request failed').lines).toEqual(['未知錯誤，請聯繫客服']);
});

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
    steps.length = 0;
  });

  test.each([
    ['前往帳單紀錄', S.HISTORY_RECORD_SCREEN, () => <UnCheckoutRideModal {...actions} />],
    ['前往帳單紀錄', S.HISTORY_RECORD_SCREEN, () => <UnCheckoutRidePlanMinutesModal {...actions} />],
    ['登出此帳號', S.MEMBER_SETTING_SCREEN, () => suspended([{ accountId: 1, email: OTHER, fine: 300 }])],
  ])('%s leads to %s, then closes', (button, target, notice) => {
    render(notice(), { wrapper: PortalProvider });
    fireEvent.press(screen.getByText(button));
    expect(steps).toEqual([target, 'close']);
  });

  test('the warning about a missing phone number leads to where it is entered, and closes', async () => {
    const { moves } = await openScreen(<WarningConfirmModal {...actions} type="MOBILE" />);
    await press('請至個人檔案完成驗證');
    expect(moves).toEqual([[S.MEMBER_SETTING_SCREEN]]);
    expect(routeStore.previousRoutes).toEqual([{ name: S.DASHBOARD_SCREEN }]);
    expect(steps).toEqual(['close']);
  });

  test('a suspension of nobody closes unseen, once', () => {
    const { rerender } = render(suspended([]), { wrapper: PortalProvider });
    rerender(suspended([]));
    expect(screen.queryByRole('button')).toBeNull();
    expect(steps).toEqual(['close']);
  });
});

describe('an unpaid ride', () => {
  const debts = (email: string, bill: string | null) => ({
    hasUnpaidScooterRide: true,
    datas: [{ account: { id: 1, email }, hasUnpaidScooterRide: true, earliestUnpaidRentalLog: { bill } as never }],
  });
  const ridePlan = { id: 1, details: '{"deprecated":true}' };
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
  });

  test('nobody owes: there is nothing to show', () => {
    expect(rideDebtNotice({ datas: [], hasUnpaidScooterRide: true }, null, MINE)).toBeNull();
    expect(contractDebtNotice({ datas: [], hasUnpaidUserContractActivate: true }, MINE, 'rent')).toBeNull();
  });
});

test('the queue shows its head and closes only the kind that is asked for', () => {
  const { addModal, closeModal, clearAllModal } = useModalQueueStore.getState();
  const head = () => useModalQueueStore.getState().modal?.type;
  addModal({ category: 'A', type: 'first' });
  addModal({ category: 'B', type: 'second' });
  closeModal('B');
  expect(head()).toBe('first');
  closeModal('A');
  expect(head()).toBe('second');
  clearAllModal();
  expect(head()).toBeUndefined();
});
