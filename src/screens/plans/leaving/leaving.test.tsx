import { fireEvent, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { type Answers, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { ApplyContractRefundScreen } from './ApplyContractRefundScreen';
import { TerminationContractScreen } from './TerminationContractScreen';
import { TerminationContractSurveyScreen } from './TerminationContractSurveyScreen';

const DAY_MS = 86_400_000;
const days = (count: number) => new Date(Date.now() + count * DAY_MS).toISOString();

const SURVEY = 'POST user-contracts/survey';
const END = 'POST user-contracts/terminate/41';
const CANCEL = 'POST user-contracts/cancel-auto-renew';
const DAMAGES = 'GET user-contracts/breach/41';
const SELF = 'GET user-contracts/self';

const monthly = { id: 12, planMinutes: 300, isActive: true, isVisible: true, details: '{}' };
const oldRent = { id: 31, actualPayPrice: 299, details: '{"deprecated":true}' };

function service(plan: typeof monthly | typeof oldRent, others: Answers = {}): Answers {
  const ridePlanDuration = [days(-5), days(25)];
  const owned = {
    id: 41,
    contractId: 112,
    isActive: true,
    createdAt: days(-1),
    details: JSON.stringify({
      startTime: days(-5),
      endTime: days(25),
      activateDatas: [{ idx: 0, isPaid: true, isActivated: true, date: days(-5), ridePlanDuration, amount: 299 }],
    }),
    activateLogs: '[]',
  };
  return {
    'GET user-contracts/take-self-effect': {
      activeUserContract: [owned],
      runningUserContract: [owned],
      activatedUserRidePlan: { id: 100, userContractId: 41, endDate: days(25), ridePlan: plan },
    },
    [SELF]: [owned],
    'GET contracts': [{ id: 112, itemId: plan.id, paymentType: 'Monthly', details: '{}' }],
    'GET ride-plans': [plan],
    'GET rental-logs/get-rental-logs-by-account': [],
    'GET ravo-options': [
      {
        name: 'termination_contract_survey',
        value: JSON.stringify([
          { id: 1, key: 'wantToPause', text: '想暫停' },
          { id: 2, key: 'ridePlanMinutesIsNotSuitableForMe', text: '時數不適合' },
        ]),
      },
      { name: 'area_contract_mapping', value: '{"default":[112]}' },
    ],
    'POST user-contracts/terminate/': { terminatedUserContract: { id: 41 } },
    ...others,
  };
}

const openSurvey = (plan: typeof monthly | typeof oldRent, answers: Answers = {}) => {
  const route = {
    name: S.TERMINATION_CONTRACT_SURVEY_SCREEN,
    params: { terminationUserContract: true },
  } as const;
  return openScreen(<TerminationContractSurveyScreen route={route} />, { answers: service(plan, answers) });
};
const choose = (text: string) => fireEvent.press(screen.getByRole('radio', { name: text }));

test('the answer is posted once, however often its consequence has to be tried', async () => {
  const { writes, answers, bodyOf, moves } = await openSurvey(monthly, { [CANCEL]: { error: 'BUSY' } });
  await pass(3000);
  choose('時數不適合');
  await press('繼續');
  expect(moves).toEqual([]);
  answers[CANCEL] = {};
  await press('繼續');
  expect(writes().filter((call) => call === SURVEY)).toHaveLength(1);
  expect(bodyOf(SURVEY)).toEqual({
    id: 41,
    survey: { questions: { ridePlanMinutesIsNotSuitableForMe: true }, description: null },
  });
  expect(moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
});

test('damages that could not be read are not taken for none', async () => {
  const { answers, moves, writes } = await openSurvey(oldRent, { [DAMAGES]: refusal('X') });
  await pass(3000);
  choose('想暫停');
  expect(screen.getByText('無法讀取違約金')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: '繼續' })).toBeDisabled();

  answers[DAMAGES] = { liquidatedDamages: 300 };
  await press('再試一次');
  await press('繼續');
  expect(moves).toEqual([[S.LIQUIDATED_DAMAGES_CHECK_SCREEN, { userContractId: 41 }]]);
  expect(writes()).not.toContain(END);
});

describe('ending a contract', () => {
  const open = (press: number | undefined, answers: Answers = {}) => {
    const params = { userContractId: 41, press: press as number };
    const route = { name: S.TERMINATION_CONTRACT_SCREEN, params } as const;
    return openScreen(<TerminationContractScreen route={route} />, { answers: service(oldRent, answers) });
  };

  test('once for each press, however often the screen opens', async () => {
    const first = await open(1001);
    await pass(1000);
    expect(first.writes()).toEqual([END]);
    expect(first.moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
    first.unmount();
    const second = await open(1001);
    await pass(1000);
    expect(second.writes()).toEqual([]);
    expect(second.moves[0]?.[0]).toBe(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN);
  });

  test('a refused card leads to the failure; without a press nothing ends', async () => {
    const refused = await open(1002, { 'POST user-contracts/terminate/': { error: 'PAYMENT_FAILED' } });
    await pass(1000);
    expect(refused.moves).toMatchObject([[S.FAILED_CHECKOUT_SCREEN, { reason: { error: 'PAYMENT_FAILED' } }]]);
    refused.unmount();
    const unasked = await open(undefined);
    await pass(1000);
    expect(unasked.writes()).toEqual([]);
    expect(unasked.moves).toHaveLength(1);
  });

  test('without an answer the rider may look again, and nothing is sent twice', async () => {
    const { answers, writes, moves } = await open(1003, {
      'POST user-contracts/terminate/': noAnswer(),
      [SELF]: refusal('X', 500),
    });
    await pass(20_000);
    expect(moves).toEqual([]);
    answers[SELF] = [{ id: 41, contractId: 112, isActive: false, details: '{}', activateLogs: '[]' }];
    await press('再試一次');
    await pass(1000);
    expect(writes()).toEqual([END]);
    expect(moves[0]?.[0]).toBe(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN);
  });
});

describe('money back', () => {
  const open = async (answers: Answers = {}) => {
    const route = { name: S.APPLY_CONTRACT_REFUND_SCREEN, params: undefined } as const;
    const opened = await openScreen(<ApplyContractRefundScreen route={route} />, {
      answers: service(monthly, answers),
    });
    await pass(1000);
    return opened;
  };
  const endings = (writes: string[]) => writes.filter((call) => call === END).length;

  test('a cancelled request sends nothing; the next one is sent once, 5 seconds after its own press', async () => {
    const { writes } = await open();
    await press('送出');
    await pass(3000);
    await press('取消申請');
    await press('送出');
    await pass(3500);
    expect(endings(writes())).toBe(0);
    await pass(3000);
    expect(endings(writes())).toBe(1);
    expect(screen.getByText('審核通過')).toBeOnTheScreen();
  });

  test.each([
    ['a refusal is shown as one', { 'POST user-contracts/terminate/': { error: 'TOO_LATE' } }, '申請未完成'],
    ['the plan has ended, and nobody was told to pay', { 'POST tickets.json': refusal('X', 500) }, '請聯絡客服'],
  ])('%s', async (_, answers, title) => {
    await open(answers);
    await press('送出');
    await pass(12_000);
    expect(screen.getByText(title)).toBeOnTheScreen();
  });

  test('whoever leaves in time has asked for nothing', async () => {
    const { writes, unmount } = await open();
    await press('送出');
    unmount();
    await pass(10_000);
    expect(endings(writes())).toBe(0);
  });
});
