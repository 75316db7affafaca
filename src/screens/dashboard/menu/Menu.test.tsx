/*
 * Renders the menu on a test screen with canned answers, and checks when its plan line appears and
 * what closing and choosing lead to. `pass` moves time on, so that late answers and the slide can
 * finish.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useUserStore } from '@/stores/userStore';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { Menu } from './Menu';

const CONTRACTS = 'GET user-contracts/take-self-effect';
const setMenuVisible = jest.fn();
const Trial = () => (
  <Menu
    type="menu"
    visible
    setMenuVisible={setMenuVisible}
    showRegisterChecklist={() => {}}
    user={useUserStore((state) => state.user)}
  />
);

test('a rider whose plan is still to come is not told to buy one', async () => {
  await openScreen(<Trial />, {
    answers: {
      // Answers after 3000 ms: the first check runs while the plan is still unknown, the second
      // after 5000 ms.
      [CONTRACTS]: () => new Promise((resolve) => setTimeout(resolve, 3000, { activeUserContract: [] })),
      'GET contracts': [],
      'GET rental-logs/get-last-rental-log-by-account': [{ id: 1, scootersInfoId: 1 }],
    },
  });
  expect(screen.queryByText('加入 ravo plus 享各種優惠')).toBeNull();
  await pass(5000);
  expect(screen.getByText('加入 ravo plus 享各種優惠')).toBeOnTheScreen();
});

test('a choice leads on, and a tap beside the panel only closes it, both after it has slid out', async () => {
  const { moves } = await openScreen(<Trial />);
  // The mock leaves `visible` true, so the items can still be pressed afterwards.
  await press('關閉');
  expect(setMenuVisible).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByText('ravo 找工作'));
  await pass(1000);
  expect(moves).toEqual([['JOBS_SCREEN', { entryMethod: 'menu' }]]);
});
