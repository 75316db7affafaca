/*
 * Renders the member page against canned answers keyed by method and path, then presses through it
 * as a rider would. The tests read back the requests that were made and the navigation moves, and
 * let time pass after each step so that the answers have arrived before anything is asserted.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { openScreen } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { MemberInfoScreen } from './MemberInfoScreen';

const TASKS = 'POST user-contracts/do-self-contract-tasks';
const ridePlan = { id: 1, planMinutes: 600, actualPayPrice: 399, details: '{"deprecated":true}' };

test('a visit has the contracts looked after once, whatever is looked at; the minutes open those of this plan', async () => {
  const answers = {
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
  };
  const { requests, moves } = await openScreen(<MemberInfoScreen />, { answers });
  await pass(1000);
  fireEvent.press(screen.getByText('咘幣紀錄'));
  await pass(1000);
  expect(screen.getByText('你還沒有任何咘幣紀錄')).toBeTruthy();
  fireEvent.press(screen.getByText('方案使用'));
  await pass(1000);
  // Changing tabs unmounts one list and mounts the other, so this count would rise if the tasks
  // hung on a tab and not on the page.
  expect(requests.filter(({ call }) => call === TASKS)).toHaveLength(1);

  expect(screen.getByText('已解約')).toBeTruthy();
  fireEvent.press(screen.getByText('查看方案時數'));
  await pass();
  expect(moves).toEqual([[S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN, { userContractId: 30, userRidePlanId: 70 }]]);
});

test('a rider whose plan can not be read is not told to buy one', async () => {
  await openScreen(<MemberInfoScreen />, { answers: { 'GET user-contracts/take-self-effect': new Error('BUSY') } });
  await pass(10_000);
  // NoRidePlan draws nothing while the plan is unknown, so a missing buy link alone would prove
  // little; the retry text shows that the failure was really reached.
  expect(screen.getByText('再試一次')).toBeTruthy();
  expect(screen.queryByText('立即購買')).toBeNull();
});
