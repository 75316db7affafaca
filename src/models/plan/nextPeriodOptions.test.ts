/*
 * Checks which options the next period has, how their captions read, and in which of three ways
 * nextPeriodOf brings a rider to another plan. The options are tested with bare booleans. The
 * captions and the plan change use real UserContract and UserRidePlan objects, so they also rely
 * on how those classes read their details and logs.
 */
import { RidePlan, UserRidePlan } from '../ridePlan';
import { UserContract } from '../userContract';
import { nextPeriodOf } from './nextPeriod';
import { nextPeriodCaption, nextPeriodOptionsOf } from './nextPeriodOptions';

/**
 * The two options that end a pause share this start; the suffix tells whether a contract still
 * runs before the pause.
 */
const PAUSE_ENDS = 'TO_TERMINATE_PAUSE_CONTRACT';
test.each([
  ['no next period', { hasNext: false, isRiding: true }, ['TO_RESUME', 'TERMINATED']],
  ['a pause', { isPausing: true }, ['TO_ALTER', `${PAUSE_ENDS}_WITHOUT_RUNNING_USER_CONTRACT`]],
  ['a pause ahead', { isPausing: true, hasRunning: true }, ['TO_ALTER', `${PAUSE_ENDS}_WHILE_RUNNING_USER_CONTRACT`]],
  ['riding', { hasRunning: true, isRiding: true }, ['TO_ALTER', 'ON_RENTING']],
  ['a renewal', { hasRunning: true }, ['TO_ALTER', 'TO_TERMINATE']],
])('what can be done about the next period: %s', (_, facts, expected) => {
  // A rider with a next period and nothing else, so each row states only what sets it apart.
  const none = { hasNext: true, isPausing: false, hasRunning: false, isRiding: false };
  expect(nextPeriodOptionsOf({ ...none, ...facts })).toEqual(expected);
});

test('a date that is not known is left out', () => {
  // Both times are midnight at +08:00, which is still the day before in UTC. The expected
  // 2026/05/01 and 2026/04/02 therefore need days counted at +08:00 or further east.
  const known = new UserContract({
    details: '{"endTime":"2026-05-01T00:00:00+08:00"}',
    activateLogs: '[{"terminated":{"date":"2026-04-02T00:00:00+08:00"}}]',
  });
  // These two options cover all three dates between them: the first prints the termination, the
  // second the end and the resumption. Neither prints `nextMinutes`.
  const captions = (running: UserContract | null, resumesAt?: string) =>
    (['TERMINATED', `${PAUSE_ENDS}_WHILE_RUNNING_USER_CONTRACT`] as const).map((option) =>
      nextPeriodCaption(option, { running, resumesAt, nextMinutes: 300 }),
    );
  expect(captions(known, '2026-06-01')).toEqual([
    '您已於 2026/04/02 終止自動續約',
    '在 2026/05/01 方案截止後，您的方案將暫停，並於 2026/06/01 回復續約，您若不需要再次續訂，請變更自動續約。',
  ]);
  // Without a contract and without `resumesAt` no date can be read, so each sentence has to stay
  // whole with its date dropped.
  expect(captions(null)).toEqual([
    '您已終止自動續約',
    '方案截止後，您的方案將暫停，並將回復續約，您若不需要再次續訂，請變更自動續約。',
  ]);
});

describe('another plan', () => {
  const running = new UserContract({ id: 1, isActive: true });
  const planOf = (details: object) => new UserRidePlan({ ridePlan: new RidePlan({ details }) });
  const today = planOf({});
  // The deprecated flag alone turns the outcome from RESERVE to REPLACE, or to BUY once something
  // is left to buy.
  const old = planOf({ deprecated: true });

  test.each([
    ['follows the running one', running, today, null, 'RESERVE'],
    ['takes the place of an old rent', running, old, null, 'REPLACE'],
    ['takes the place of one that was ended early', null, old, null, 'REPLACE'],
    ['is left to buy', running, old, {}, 'BUY'],
    ['is left to buy, and the service knows of nothing any more', null, null, {}, 'BUY'],
    ['has nothing to follow', null, null, null, undefined],
    ['has only a contract without an allowance', running, null, null, undefined],
  ])('%s', (_, runningUserContract, activatedUserRidePlan, left, expected) => {
    // nextPeriodOf answers null where nothing can be changed; the optional chaining turns that
    // into the undefined of the last two rows.
    expect(nextPeriodOf({ runningUserContract, activatedUserRidePlan, left })?.kind).toBe(expected);
  });
});
