/*
 * Plays the mission screens against a fake service whose answers are looked up by method and path.
 * Each test opens a screen, lets time pass or presses buttons, and then looks at the text shown,
 * the navigation moves and the writes sent. Several change `service.answers` halfway, so that the
 * same open screen meets a failure first and a success afterwards.
 */
import { act, screen } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { fetchAuth } from '@/hooks/queries/session';
import { lostConnection } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID, TOKEN } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { AchieveUserMissionHintScreen } from './AchieveUserMissionHintScreen';
import { ScooterRentalComboMissionInstructionsScreen } from './ScooterRentalComboMissionInstructionsScreen';
import { ScooterRentalComboMissionScreen } from './ScooterRentalComboMissionScreen';

jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));

/**
 * These strings serve twice: as keys of the answers and as the entries that `writes()` returns.
 */
const METAS = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const SYNC = 'POST user-flexible-mission/sync-user-meta-missions';
/**
 * The number at the end is the id of the `achieved` record.
 */
const CLAIM = 'POST user-flexible-mission/claim-rewards/31';
const MISSIONS = 'GET user-flexible-mission/get-self';

const daysFromNow = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
/**
 * The `createdAt` is what makes a rider count as having begun.
 */
const begun = { metaKey: 'missions', metaValue: '[]', createdAt: daysFromNow(-2) };
/**
 * The log is a JSON string within the record. It ends with `achieved` and has no `claimed`, so the
 * reward is still open.
 */
const achieved = {
  id: 31,
  missionId: 1,
  userMissionId: 1,
  type: 'scooterRentalDays',
  target: '{"times":1}',
  startDate: daysFromNow(-2),
  endDate: daysFromNow(2),
  eventLogs: JSON.stringify([
    { status: 'combostat', rentalDays: 1 },
    { status: 'achieved', dateTime: daysFromNow(0) },
  ]),
};
/**
 * The definition with id 1 belongs to the record's `missionId` 1 and gives the title that the
 * claim button is found by.
 */
const answers = {
  [METAS]: [begun] as unknown,
  [MISSIONS]: [achieved],
  'GET accounts/same-mobile-accounts-info': { userMetas: [], earlistCreatedAt: '2020-01-01' },
  'GET ravo-options': [{ name: 'flexible_missions', value: '[{"id":1,"descAttrs":{"title":"每週騎乘"}}]' }],
  'GET user-flexible-mission/': { lastCombo: 3, maxCmobo: 3, stars: 2, hpLogs: [] },
};

test('each visit takes what has come on offer, once', async () => {
  const { writes } = await openScreen(<ScooterRentalComboMissionScreen />, { answers });
  await pass(5000);
  // The full list is compared, so a second round of writes within the five seconds would fail the
  // test.
  expect(writes()).toEqual([SAVE, SYNC]);
  // Today and yesterday get the same answer, so 3 is no new record, and two hearts give the
  // ordinary hint.
  expect(screen.getByText('每天騎乘，拿獎勵！')).toBeTruthy();
});

test('a rider who has not begun is told first what the missions are, and nothing is taken', async () => {
  const { moves, writes } = await openScreen(<ScooterRentalComboMissionScreen />, {
    answers: { ...answers, [METAS]: [] },
  });
  await pass(100);
  expect(moves).toEqual([['SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN']]);
  // Taking missions belongs to the streak page, which is not mounted for this rider.
  expect(writes()).toEqual([]);
});

// With an id the settings are the open step; without one the profile has to be read first.
test.each([
  ['settings', METAS, [begun], { id: ACCOUNT_ID }],
  ['profile', 'GET accounts/get-user-profile', { id: ACCOUNT_ID }, {}],
])('a rider whose %s can’t be read can try again, or leave', async (_, call, answer, rider) => {
  const service = await openScreen(<ScooterRentalComboMissionScreen />, {
    rider,
    answers: { ...answers, [call]: lostConnection() },
  });
  await pass(10_000);
  // A read that failed must not be taken for a rider who has not begun, who would be moved to the
  // introduction.
  expect(service.moves).toEqual([]);
  expect(screen.getByRole('button', { name: '關閉' })).toBeTruthy();
  service.answers[call] = answer;
  await press('再試一次');
  expect(screen.getByText('騎乘任務')).toBeTruthy();
});

// One press has to carry the screen through the whole chain: sign-in, profile, then settings.
test('opened before anybody knows who is signed in, it can find that out', async () => {
  const AUTH = 'GET accounts/auth/';
  const service = await openScreen(<ScooterRentalComboMissionScreen />, {
    rider: null,
    answers: {
      ...answers,
      [AUTH]: lostConnection(),
      [METAS]: lostConnection(),
      'GET accounts/get-user-profile': { id: ACCOUNT_ID },
    },
  });
  await new AccessTokenManager().set(TOKEN);
  // The connection is still lost here, so the rejection is expected and swallowed.
  await act(() => fetchAuth().catch(() => {}));
  await pass(100);
  expect(screen.getByRole('button', { name: '關閉' })).toBeTruthy();
  Object.assign(service.answers, { [AUTH]: { userId: ACCOUNT_ID }, [METAS]: [begun] });
  await press('再試一次');
  expect(screen.getByText('騎乘任務')).toBeTruthy();
});

test('the hint after a ride doesn’t speak of a success that it can’t read', async () => {
  const service = await openScreen(<AchieveUserMissionHintScreen />, {
    answers: { ...answers, [MISSIONS]: lostConnection() },
  });
  await pass(10_000);
  // `queryByText` gives null for absent text, where `getByText` would throw.
  expect(screen.queryByText('完成挑戰')).toBeNull();
  service.answers[MISSIONS] = [achieved];
  await press('再試一次');
  expect(screen.getByText('完成挑戰')).toBeTruthy();
});

// The refusal arrives as an ordinary answer with an `error` field, not as a broken connection, and
// still must not open the coupons.
test('a reward: a refusal is no success, and a claim leads to the coupons', async () => {
  const service = await openScreen(<ScooterRentalComboMissionScreen />, {
    answers: { ...answers, [CLAIM]: { error: 'MISSION_NOT_ACHIEVED' } },
  });
  await press('領取 每週騎乘');
  expect(service.moves).toEqual([]);
  service.answers[CLAIM] = { success: true };
  await press('領取 每週騎乘');
  expect(service.moves).toEqual([['USER_COUPON_LIST_SCREEN']]);
});

test('a reward that is claimed only after the connection broke is claimed once', async () => {
  const service = await openScreen(<ScooterRentalComboMissionScreen />, { answers: { ...answers } });
  // Books the claim on the service's side: the next read of the missions finds `claimed` at the
  // end of the log.
  const claim = () => {
    const eventLogs = JSON.stringify([...JSON.parse(achieved.eventLogs), { status: 'claimed' }]);
    service.answers[MISSIONS] = [{ ...achieved, eventLogs }];
  };
  // A function as answer runs when the request comes in. The rider sees a lost connection, and the
  // claim is booked three seconds later, within the five that pass below.
  service.answers[CLAIM] = () => {
    setTimeout(claim, 3000);
    return lostConnection();
  };
  await press('領取 每週騎乘');
  await press('領取 每週騎乘');
  await pass(5000);
  expect(service.moves).toEqual([['USER_COUPON_LIST_SCREEN']]);
  // Filtered because the visit itself writes too. Two presses must leave a single claim request.
  expect(service.writes().filter((call) => call === CLAIM)).toEqual([CLAIM]);
});

test('the introduction stays on its last page until the missions have begun', async () => {
  const service = await openScreen(<ScooterRentalComboMissionInstructionsScreen />, {
    answers: { ...answers, [METAS]: [], [SAVE]: lostConnection() },
  });
  await press('瞭解連擊');
  // The first press led to page 2; four more reach page 6, the last.
  for (let page = 2; page < 6; page += 1) await press('下一步');
  await press('開始挑戰');
  // Saving failed, so the rider is still on the last page and the same button can be pressed
  // again.
  expect(service.moves).toEqual([]);
  service.answers[SAVE] = {};
  await press('開始挑戰');
  expect(service.moves).toEqual([['SCOOTER_RENTAL_COMBO_MISSION_SCREEN']]);
});
