/*
 * Opens the permission step and the survey step against a fake service, and looks at two traces:
 * the moves to other screens and the writes sent. The system's answer and the position come from
 * mocks, so a test decides when they arrive. The first two tests press the button, one while facts
 * are still on their way, one across a change of rider. The last opens steps that are finished
 * already, where the rider has to be led on without a press.
 */
import { act, screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { endSession } from '@/hooks/queries/session';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { openScreen, press } from '@/testing/openScreen';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { OnboardInvestigationScreen } from './OnboardInvestigationScreen';
import { RequestPermissionsScreen } from './RequestPermissionsScreen';

jest.mock('@/platform/position');

/** The record of a rider who has just begun. */
const BEGUN = {
  'GET user-meta/get-self': [
    { metaKey: 'core_info', metaValue: JSON.stringify({ REGISTER_PROCESS: { permission: false, usage: false } }) },
  ],
};
const coords = { latitude: 24.8, longitude: 121 };
/**
 * Answers after 2 s. Three such answers, one behind the other, take 3 × 2 = 6 s, which is what the
 * first test waits.
 */
const late = (answer: unknown) => () => new Promise((resolve) => setTimeout(() => resolve(answer), 2000));

test('where everybody counts as a tourist nobody is asked, however late that is known', async () => {
  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords, timestamp: 1 });
  writeEntry(useGeoLocation.key(), { coords, timestamp: 1, canGetLocation: true });
  const { moves } = await openScreen(<RequestPermissionsScreen />, {
    answers: {
      ...BEGUN,
      'GET ravo-options': late([{ name: 'location_settings', value: '{"lake":{"lat":24.8,"lng":121}}' }]),
      'GET location/custom-nest-query': late([{ id: 1, name: 'lake' }]),
      'GET location-meta/find-by-location-id-and-key-for-user/1/is_user_to_be_determined_area': late([
        { metaValue: '1' },
      ]),
    },
  });
  // The button is disabled while the area is being looked up, so this press must lead nowhere; the
  // same press after 6 s does.
  await press('確認');
  await pass(6000);
  expect(moves).toEqual([]);
  expect(screen.getByRole('button', { name: '確認' })).toBeEnabled();
  await press('確認');
  expect(moves).toEqual([['DASHBOARD_SCREEN']]);
});

test('whoever answers the system after a change of rider finishes nothing for the next one', async () => {
  let answer = () => {};
  jest.mocked(requestPositionPermission).mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve('granted');
    }),
  );
  const { moves, writes } = await openScreen(<RequestPermissionsScreen />, { answers: BEGUN });
  await press('確認');
  await act(endSession);
  await act(() => signIn({ id: 8 }));
  // Counted after the next rider has signed in, so that the slice below holds just what the late
  // answer sets off.
  const before = writes().length;
  answer();
  await pass(2000);
  expect(writes().slice(before)).toEqual([]);
  expect(moves).toEqual([]);
});

test.each([
  [RequestPermissionsScreen, { permission: true, usage: false }, 'ONBOARD_INVESTIGATION_SCREEN'],
  [RequestPermissionsScreen, { permission: true, usage: true }, 'DASHBOARD_SCREEN'],
  [OnboardInvestigationScreen, { permission: true, usage: true }, 'DASHBOARD_SCREEN'],
  // Registered before there was a record.
  [OnboardInvestigationScreen, undefined, 'DASHBOARD_SCREEN'],
])('whoever has finished the step is led on with nothing written: %p, %j', async (Step, progress, expected) => {
  // JSON.stringify drops a key whose value is undefined: the last case is stored as {}, a record
  // without REGISTER_PROCESS.
  const metaValue = JSON.stringify({ REGISTER_PROCESS: progress });
  const { moves, writes } = await openScreen(<Step />, {
    answers: { 'GET user-meta/get-self': [{ metaKey: 'core_info', metaValue }] },
  });
  await pass(100);
  expect(moves).toEqual([[expected]]);
  expect(writes()).toEqual([]);
});
