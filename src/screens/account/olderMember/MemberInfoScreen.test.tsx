import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { queryClient } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { fakeService } from '@/hooks/mutations/fakeService';
import { NavigationService } from '@/navigation/NavigationService';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance } from '@/stores/userStore';
import { MemberInfoScreen } from './MemberInfoScreen';

const mockMoves = { push: jest.fn(), replace: jest.fn() };
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => mockMoves }));

jest.useFakeTimers();
const pass = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));

const TASKS = 'POST user-contracts/do-self-contract-tasks';
const ridePlan = { id: 1, planMinutes: 600, actualPayPrice: 399, details: '{"deprecated":true}' };

beforeEach(() => {
  jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue('');
  queryClient.clear();
  StoreCleanerInvoker.clear();
  transformUserInstance()({ id: 7 });
});

test('a visit has the contracts looked after once, whatever is looked at; the minutes open those of this plan', async () => {
  const { requests } = fakeService({
    [TASKS]: {},
    'POST user-contracts/pay-unpaid-bill-by-user': {},
    'GET user-contracts/take-self-effect': {
      // The contract has been terminated; its minutes last until the period ends.
      activatedUserRidePlan: { id: 70, userContractId: 30, remainingMinutes: 0, ridePlan },
      runningUserContract: [],
      activeUserContract: [],
    },
    'GET contracts': [],
    'GET ride-plans': [ridePlan],
    'GET user-contracts/self': [],
    'GET transaction-logs/get-transaction-logs-by-account': [],
  });
  render(<MemberInfoScreen />);
  await pass();
  fireEvent.press(screen.getByText('咘幣紀錄'));
  await pass();
  expect(screen.getByText('你還沒有任何咘幣紀錄')).toBeTruthy();
  fireEvent.press(screen.getByText('方案使用'));
  await pass();
  expect(requests.filter(({ call }) => call === TASKS)).toHaveLength(1);

  expect(screen.getByText('已解約')).toBeTruthy();
  fireEvent.press(screen.getByText('查看方案時數'));
  expect(mockMoves.push).toHaveBeenCalledWith(S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN, {
    userContractId: 30,
    userRidePlanId: 70,
  });
});

test('a rider whose plan can not be read is not told to buy one', async () => {
  fakeService({ 'GET user-contracts/take-self-effect': new Error('BUSY'), 'GET user-meta/get-self': [] });
  await render(<MemberInfoScreen />);
  await pass(10_000);
  expect(screen.getByText('再試一次')).toBeTruthy();
  expect(screen.queryByText('立即購買')).toBeNull();
});
