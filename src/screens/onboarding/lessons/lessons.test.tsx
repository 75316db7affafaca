/*
 * Runs the lesson screens against a fake service and checks what the rider sees, which lessons are
 * noted as finished and where the app moves next. openLesson keeps the rider's record in memory,
 * so a save shows up in later reads, and lets a test replace single answers with faults or delays.
 * Time is moved on by pass, which is how the tests place a press, a drag or an unmount in the
 * middle of a request or an animation.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { writeEntry } from '@/api/queryClient';
import { endSession } from '@/hooks/queries/session';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { CoreInfoMeta } from '@/models/records/meta';
import { useLoadingStore } from '@/stores/loadingStore';
import { type Answers, doneButUnanswered, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import * as location from '@/utils/location';
import { KickGroundToRide } from './demo/KickGroundToRide';
import { NoviceTutorialManipulateDemoScreen } from './demo/NoviceTutorialManipulateDemoScreen';
import { NoviceTutorialForbidRideOutEFenceScreen } from './NoviceTutorialForbidRideOutEFenceScreen';
import { NoviceTutorialRideAdviceScreen } from './NoviceTutorialRideAdviceScreen';
import { NoviceTutorialVehicleInspectionScreen } from './NoviceTutorialVehicleInspectionScreen';
import { NoviceTutorialWarningSection } from './NoviceTutorialWarningSection';

jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
// Pictures never load here.
const mockPictures = { loaded: true, RenderPreload: () => null };
// The factory is hoisted above the constants, and Jest lets it refer only to outer variables whose
// names begin with mock. The object is read when the hook is called, so a test can change loaded
// before it opens a screen.
jest.mock('./demo/usePreloadImageSources', () => ({ usePreloadImageSources: () => mockPictures }));

const READ = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const SECTIONS = 'GET location-meta/find-by-location-id-and-key-for-user/1/warning_section';
const HERE = { latitude: 24.8, longitude: 121 };
const SECTION = { name: '下坡', ...HERE, imgSrc: '', description: '請減速' };
const AREA = [
  [24.7, 120.9],
  [24.7, 121.1],
  [24.9, 121.1],
  [24.9, 120.9],
];
const AGREE = '我同意並遵守上述注意事項';

/**
 * Opens a lesson for a rider who has registered but has no checklist record yet, so the first
 * lesson finished has to create that record too. With position null nothing is written to the
 * cache, and the lesson starts without knowing where the rider is.
 */
async function openLesson(lesson: ReactElement, answers: Answers = {}, position: typeof HERE | null = HERE) {
  const coreInfo: CoreInfoMeta = { REGISTER_PROCESS: { permission: true, usage: true, usageSurvey: null } };
  const state = { rows: [{ metaKey: 'core_info', metaValue: JSON.stringify(coreInfo) }] };
  if (position) writeEntry(useGeoLocation.key(), { coords: position, timestamp: 1, canGetLocation: true });
  const healthy: Answers = {
    [READ]: () => state.rows,
    // A save replaces the whole record, and the read above returns whatever was saved last.
    [SAVE]: (row: (typeof state.rows)[0]) => {
      state.rows = [row];
      return {};
    },
    'GET ravo-options': [{ name: 'location_settings', value: '{"town-a":{"lat":24.8,"lng":121}}' }],
    'GET location/custom-nest-query': [{ id: 1, name: 'town-a' }],
    'GET location-meta/cache/efence-display-ranges': [{ name: 'town_a', metaValue: JSON.stringify([AREA]) }],
    [SECTIONS]: [{ metaKey: 'warning_section', metaValue: JSON.stringify([SECTION]) }],
  };
  // Answers of the test win over the healthy ones, key by key.
  const opened = await openScreen(lesson, { answers: { ...healthy, ...answers } });
  return {
    ...opened,
    // Changes the answers in place, so the screen that is already open gets healthy ones from its
    // next request on.
    mend: () => Object.assign(opened.answers, healthy),
    // Names of the lessons whose flag is true, from both groups of the checklist. A record without
    // a checklist gives an empty list.
    finished: () => {
      const lessons = (JSON.parse(state.rows[0]?.metaValue ?? '{}') as CoreInfoMeta).NOVICE_CHECK_LIST_PROCESS;
      const flags = Object.entries({ ...lessons?.tutorial, ...lessons?.safetyInstruction });
      return flags.flatMap(([name, isDone]) => (isDone ? name : []));
    },
  };
}

const isCovered = () => useLoadingStore.getState().loadingState.length > 0;

/** Up to the last press of the lesson. */
const prepareDemo = async () => {
  // Each press brings the next step. The second after the kick lets the rider slide away first,
  // because the brake step comes only then.
  await press('踢起側柱');
  await press('用力蹬地');
  await pass(1000);
  await press('按下左煞車');
};
/**
 * Lesson, the button that finishes it, the flag this sets and the screen that follows.
 */
const LESSONS = [
  [<NoviceTutorialManipulateDemoScreen key="1" />, '按下右煞車', 'howToRide', 'NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN'],
  [<NoviceTutorialRideAdviceScreen key="2" />, AGREE, 'advice', 'NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN'],
  [
    <NoviceTutorialVehicleInspectionScreen key="3" />,
    AGREE,
    'inspect',
    'NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN',
  ],
  [<NoviceTutorialForbidRideOutEFenceScreen key="4" />, AGREE, 'eFence', 'NOVICE_TUTORIAL_WARNING_SECTION_SCREEN'],
  [<NoviceTutorialWarningSection key="5" />, '我瞭解', 'warningSection', 'DASHBOARD_SCREEN'],
] as const;

const FAULTS: [string, Answers][] = [
  ['the save is refused', { [SAVE]: refusal('FORBIDDEN', 403) }],
  ['the save gets no answer', { [SAVE]: () => noAnswer() }],
  ['the save is done, its answer lost', { [SAVE]: doneButUnanswered(() => {}) }],
  ['the read is refused', { [READ]: refusal('FORBIDDEN', 403) }],
  ['the read finds no network', { [READ]: () => lostConnection() }],
];

// Every lesson meets every fault: five times five makes 25 cases.
test.each(
  LESSONS.flatMap(([lesson, button, flag, next]) =>
    FAULTS.map(([fault, answers]) => [flag, fault, lesson, button, next, answers] as const),
  ),
)('%s: %s, and a repeat works', async (flag, _, lesson, button, next, answers) => {
  const { mend, moves, finished } = await openLesson(lesson, answers);
  // This lesson shows its last button only after the steps before it.
  if (flag === 'howToRide') await prepareDemo();
  await press(button);
  // Long enough for a save without an answer to be given up. Afterwards the loading cover must be
  // gone and the rider still on the lesson, or there would be no way to repeat.
  await pass(20_000);
  expect(isCovered()).toBe(false);
  expect(moves).toEqual([]);

  mend();
  await press(button);
  // The repeat must set this lesson's flag alone and move on once; the failed attempt adds no move
  // of its own.
  expect(finished()).toEqual([flag]);
  expect(moves).toEqual([[next]]);
});

test('a second press while the record is read finishes nothing twice', async () => {
  const { answers, moves, writes } = await openLesson(<NoviceTutorialRideAdviceScreen />);
  const read = answers[READ] as () => unknown;
  // The read now takes 1500 ms, so the second press at 900 ms falls into it. The rows are taken
  // when the answer is due, not when it is asked for.
  answers[READ] = () => new Promise((resolve) => setTimeout(() => resolve(read()), 1500));
  fireEvent.press(screen.getByRole('button', { name: AGREE }));
  await pass(900);
  expect(isCovered()).toBe(true);
  fireEvent.press(screen.getByRole('button', { name: AGREE }));
  await pass(10_000);
  // The missing record, then the lesson.
  expect(writes()).toEqual([SAVE, SAVE]);
  expect(moves).toHaveLength(1);
});

// Finishing here takes two saves, first the missing record and then the flag. The rider changes
// between them, so the second must not be made on behalf of whoever has signed in since.
test('a lesson that is saved after a change of rider finishes nothing for the next one', async () => {
  const { answers, finished, unmount } = await openLesson(<NoviceTutorialRideAdviceScreen />);
  const save = answers[SAVE] as (row: unknown) => unknown;
  let answer = () => {};
  // The missing record comes first.
  answers[SAVE] = (row: unknown) => {
    // Only the first save is held back; the usual handler is put back at once for those that
    // follow.
    answers[SAVE] = save;
    return new Promise((resolve) => {
      answer = () => resolve(save(row));
    });
  };
  fireEvent.press(screen.getByRole('button', { name: AGREE }));
  await pass(500);
  await act(endSession);
  unmount();
  await act(() => signIn({ id: 8 }));
  // The held save is answered only now, when the other rider is signed in. It stores a checklist
  // in which no lesson is done, hence the empty list below.
  answer();
  await pass(2000);
  expect(finished()).toEqual([]);
});

test('pictures that never come hold nobody up for long', async () => {
  mockPictures.loaded = false;
  try {
    const { moves } = await openLesson(<NoviceTutorialManipulateDemoScreen />);
    expect(isCovered()).toBe(true);
    // As long as the demo's patience lasts. It does not start again with the next step, so the
    // rest of the demo runs without a cover although loaded stays false.
    await pass(5000);
    expect(isCovered()).toBe(false);
    await prepareDemo();
    await press('按下右煞車');
    expect(moves).toEqual([['NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN']]);
  } finally {
    // The object is shared by the whole file; left at false, it would make later demos wait.
    mockPictures.loaded = true;
  }
});

test('whoever leaves while the rider slides away is not led on', async () => {
  const onNext = jest.fn();
  const { unmount } = await openScreen(<KickGroundToRide onNextTutorial={onNext} />);
  fireEvent.press(screen.getByRole('button', { name: '用力蹬地' }));
  // At 600 ms the success message is up but the step has not led on yet. Leaving now must cancel
  // what is pending, and the 2000 ms after the unmount would bring it to light.
  await pass(600);
  expect(screen.getByText('成功')).toBeOnTheScreen();
  unmount();
  await pass(2000);
  expect(onNext).not.toHaveBeenCalled();
});

describe('which lesson follows the riding area', () => {
  // The last value tells whether the warning sections come next. They are skipped only when it is
  // known that there are none, or when there is no position to look them up for; a failed read is
  // not taken for an empty list.
  test.each<[string, Answers, typeof HERE | null, boolean]>([
    [
      'sections that come late are waited for',
      {
        // Comes after 3000 ms, within the 5000 ms that the test lets pass after the press.
        [SECTIONS]: () =>
          new Promise((resolve) =>
            setTimeout(() => resolve([{ metaKey: 'warning_section', metaValue: JSON.stringify([SECTION]) }]), 3000),
          ),
      },
      HERE,
      true,
    ],
    ['sections that can’t be read are no empty list', { [SECTIONS]: refusal('FORBIDDEN', 403) }, HERE, true],
    ['settings that can’t be read say nothing', { 'GET ravo-options': refusal('FORBIDDEN', 403) }, HERE, true],
    ['a town without sections', { [SECTIONS]: [] }, HERE, false],
    ['no position', {}, null, false],
  ])('%s', async (_, answers, position, isNext) => {
    const { moves, finished } = await openLesson(<NoviceTutorialForbidRideOutEFenceScreen />, answers, position);
    await press(AGREE);
    await pass(5000);
    // A skipped lesson has to be noted as finished as well, or the checklist could never be
    // completed.
    expect(finished()).toEqual(isNext ? ['eFence'] : ['eFence', 'warningSection']);
    expect(moves).toEqual([[isNext ? 'NOVICE_TUTORIAL_WARNING_SECTION_SCREEN' : 'DASHBOARD_SCREEN']]);
  });
});

test('the map tells where riding is allowed, once that is known', async () => {
  const REGIONS = 'GET location-meta/cache/efence-display-ranges';
  const { mend } = await openLesson(<NoviceTutorialForbidRideOutEFenceScreen />, {
    [REGIONS]: refusal('FORBIDDEN', 403),
  });
  expect(screen.queryByTestId('map')).toBeNull();
  mend();
  await press('再試一次');
  expect(testMap.moves.at(-1)).toEqual({ center: HERE });
  // One hole in the mask means that the settings' key town-a has found the region named town_a.
  // The second area dims the whole map.
  expect(testMap.areas().map(({ key, holes }) => [key, holes?.length])).toEqual([
    ['mask', 1],
    ['dim', undefined],
  ]);
  // Latitude 30 lies outside the area, which ends at 24.9. Even so the map passes no judgement
  // until the rider has dragged it.
  await testMap.rest({ latitude: 30, longitude: 121 });
  expect(screen.getByText('移動地圖看看吧！')).toBeOnTheScreen();
  await testMap.drag();
  expect(screen.getByText('這裡騎乘是不合法的喔！')).toBeOnTheScreen();
  await testMap.rest(HERE);
  expect(screen.getByText('此區域可放心騎乘')).toBeOnTheScreen();
  // Inside the riding area one of the two layers is gone.
  expect(testMap.areas()).toHaveLength(1);
});

test('a map that the rider has begun to move is not pulled back by a late answer', async () => {
  const settings = [{ name: 'location_settings', value: '{"town-a":{"lat":24.8,"lng":121}}' }];
  await openLesson(<NoviceTutorialForbidRideOutEFenceScreen />, {
    'GET ravo-options': () => new Promise((resolve) => setTimeout(() => resolve(settings), 3000)),
  });
  // Counted before the drag. The settings arrive at 3000 ms, within the 4000 ms below, and must
  // not add a move to their centre.
  const before = testMap.moves.length;
  await testMap.drag();
  await pass(4000);
  expect(testMap.moves).toHaveLength(before);
});

test('warning sections that could not be read can be loaded again, and hold nobody up', async () => {
  const { mend } = await openLesson(<NoviceTutorialWarningSection />, { [SECTIONS]: refusal('FORBIDDEN', 403) });
  expect(screen.getByText('我瞭解')).toBeOnTheScreen();
  mend();
  await press('再試一次');
  expect(screen.getByText('請減速')).toBeOnTheScreen();
  expect(screen.queryByText('再試一次')).toBeNull();
  // The map may be centred a little south of the section at 24.8; toBeCloseTo accepts differences
  // below 0.005.
  expect(testMap.moves.at(-1)?.center.latitude).toBeCloseTo(24.798);
});

// An empty list is an answer and not a failure, so there is nothing to try again.
test('where there are no warning sections, the lesson can be finished all the same', async () => {
  const { finished, moves } = await openLesson(<NoviceTutorialWarningSection />, { [SECTIONS]: [] });
  expect(screen.queryByText('再試一次')).toBeNull();
  await press('我瞭解');
  expect(finished()).toEqual(['warningSection']);
  expect(moves).toEqual([['DASHBOARD_SCREEN']]);
});

test('a position that never comes is waited for 15 seconds, and taken again when asked for', async () => {
  // A promise that never settles stands for a device that finds no position.
  const locate = jest.spyOn(location, 'getUserGeoLocation').mockReturnValue(new Promise(() => {}));
  await openLesson(<NoviceTutorialWarningSection />, {}, null);
  act(() => void useGeoLocation.fetch().catch(() => {}));
  await pass(1);
  // About 14 seconds have passed here and 16 after the next step, which puts the limit of 15
  // between the two checks.
  await pass(14_000);
  expect(isCovered()).toBe(true);
  await pass(2000);
  expect(isCovered()).toBe(false);

  locate.mockResolvedValue({ coords: HERE, timestamp: 1, canGetLocation: true } as never);
  await press('再試一次');
  expect(screen.getByText('請減速')).toBeOnTheScreen();
});
