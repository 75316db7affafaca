/*
 * Drives dialogs the whole way: an entry goes into the queue, a small host component passes the
 * result of `useDialogHost` to `ModalsRenderer`, a button is pressed, and the recorded steps are
 * compared. Navigation is replaced by a recorder. The queue is a store shared by the tests, so it
 * is reset before each of them.
 */
import { PortalProvider } from '@gorhom/portal';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { transformUserInstance } from '@/stores/userStore';
import type { DialogEntry } from './dialogEntry';
import { ModalsRenderer } from './ModalsRenderer';
import { useDialogHost } from './useDialogHost';

const mockSteps: unknown[] = [];
/**
 * Notes the head of the queue at the moment of the move. Null in that place proves that the hint
 * had closed before the screen changed.
 */
const mockMove = (name: string) => mockSteps.push([name, useModalQueueStore.getState().modal]);
// Jest hoists this call above the imports and lets its factory use outer names that begin with
// `mock`, so the prefix has to stay.
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => ({ push: mockMove, replace: mockMove }) }));

type Entry = DialogEntry<'onReReturn' | 'onReGetBill'>;
const hint = (type: Extract<Entry, { category: 'HINT_TWO_OPTIONS_MODAL' }>['type']): Entry => ({
  category: 'HINT_TWO_OPTIONS_MODAL',
  type,
});
/**
 * Taken straight from the store, past the type check of a host. That is how a test can leave a
 * hint to a screen that has no answer for it.
 */
const { addModal } = useModalQueueStore.getState();
/**
 * The async `act` also lets promises started by the press settle before the test goes on.
 */
const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));

beforeEach(() => {
  mockSteps.length = 0;
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  useModalQueueStore.getState().reset();
});

/**
 * An own action receives `close` and has to call it; without that call the hint would stay in the
 * queue.
 */
function Returning() {
  const dialogs = useDialogHost({
    onReReturn: (close) => {
      close();
      mockSteps.push('return');
    },
  });
  return <ModalsRenderer {...dialogs} />;
}

/**
 * Its own `onNavigate` replaces the usual move, so a string is recorded and not the pair from
 * `mockMove`.
 */
function Other() {
  const dialogs = useDialogHost({ onNavigate: (name) => mockSteps.push(`reset to ${name}`) });
  return <ModalsRenderer {...dialogs} />;
}

// TOO_FAR_ERROR appears under both hosts: `Returning` runs its retry, while `Other` has none and
// the press just empties the queue.
test.each<[string, Entry, () => React.JSX.Element, string, unknown[]]>([
  ['a refused return is tried again', hint('TOO_FAR_ERROR'), Returning, '重新整理', ['return']],
  ['what another screen has left behind only closes', hint('TOO_FAR_ERROR'), Other, '重新整理', []],
  [
    'a hint leads on when it has closed',
    hint('BIND_CREDIT_CARD'),
    Returning,
    '前往設定',
    [[S.PAY_SETTING_SCREEN, null]],
  ],
  [
    'a hint leads on as its screen wants',
    hint('BIND_CREDIT_CARD'),
    Other,
    '前往設定',
    [`reset to ${S.PAY_SETTING_SCREEN}`],
  ],
  [
    'so does a debt',
    { category: 'UN_CHECKOUT_RIDE_MODAL' },
    Other,
    '前往帳單紀錄',
    [`reset to ${S.HISTORY_RECORD_SCREEN}`],
  ],
])('%s', async (_, entry, Host, button, steps) => {
  addModal(entry);
  render(<Host />, { wrapper: PortalProvider });
  await press(button);
  expect(mockSteps).toEqual(steps);
  expect(useModalQueueStore.getState().modal).toBeNull();
});

const mockClose = jest.fn();
/**
 * Brings its own dialog and its own way to close it, independent of what is queued.
 */
function Landing() {
  const host = useDialogHost({ modal: { category: 'WARNING_CONFIRM_MODAL', type: 'DEFAULT' }, onClose: mockClose });
  return <ModalsRenderer {...host} />;
}

test("a screen's own dialog leaves the queue alone", async () => {
  addModal(hint('REGISTER'));
  render(<Landing />, { wrapper: PortalProvider });
  await press('我知道了');
  expect(mockClose).toHaveBeenCalledTimes(1);
  expect(useModalQueueStore.getState().modal?.type).toBe('REGISTER');
});

test('a debt is told of the signed-in rider', () => {
  // Address and suspension are put into the user store, since the entry itself carries neither.
  transformUserInstance('email')('me@example.com');
  transformUserInstance('allAccountSuspendStatus')({
    isSuspended: true,
    suspended: [{ accountId: 1, email: 'me@example.com', fine: 300 }],
  });
  addModal({ category: 'ACCOUNT_SUSPEND_MODAL' });
  render(<Other />, { wrapper: PortalProvider });
  expect(screen.getByText(/必須繳納 300元罰金，目前無法進行租借車機/)).toBeOnTheScreen();
});

test('a screen must have the answers of what it queues', () => {
  const returning = renderHook(() => useDialogHost({ onReReturn: () => {} })).result.current;
  const other = renderHook(() => useDialogHost()).result.current;
  // `as const` keeps the literal type. As a plain string it would be refused for that reason and
  // prove nothing about the missing action.
  const tooSlow = { category: 'HINT_TWO_OPTIONS_MODAL', type: 'TAKING_TOO_LONG_TO_GET_BILL_AND_RETURN' } as const;
  act(() => {
    returning.addModal({ category: 'HINT_TWO_OPTIONS_MODAL', type: 'TOO_FAR_ERROR' });
    // @ts-expect-error it can't fetch the bill again
    returning.addModal(tooSlow);
    // @ts-expect-error nor can this one
    other.addModal(tooSlow);
  });
  expect(useModalQueueStore.getState().queue).toHaveLength(3);
});
