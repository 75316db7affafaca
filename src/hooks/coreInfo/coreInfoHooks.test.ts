/*
 * Tests changes to the core info where they could go wrong: when an old answer arrives late, when
 * the rider leaves midway, and when two callers ask at once. A fake service keeps the last saved
 * row and answers reads from it, so each test can compare what was really stored with what the
 * hooks report. Reads are held back by promises that the test resolves itself, which fixes the
 * order of events.
 */
import { act, renderHook } from '@testing-library/react-native';
import { readEntry } from '@/api/queryClient';
import { endSession } from '@/hooks/queries/session';
import { USER_META, useUserMetas } from '@/hooks/queries/userMeta';
import type { CoreInfoMeta } from '@/models/records/meta';
import { type Answers, fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { settle } from '@/testing/time';
import { useNotificationQuestion, useNoviceChecklist } from './coreInfoHooks';

const READ = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const rowsOf = (coreInfo: CoreInfoMeta) => [{ metaKey: 'core_info', metaValue: JSON.stringify(coreInfo) }];
const OPEN: CoreInfoMeta = {
  REGISTER_PROCESS: { permission: true, usage: true, usageSurvey: null },
  NOVICE_CHECK_LIST_PROCESS: {
    tutorial: { howToRide: false, advice: false, inspect: false },
    safetyInstruction: { eFence: false, warningSection: false },
  },
};

/** It keeps what is saved, and answers from before a save can be held back. */
function service(first: CoreInfoMeta, answers: Answers = {}) {
  const state = { stored: rowsOf(first) };
  const fake = fakeService({
    [READ]: () => state.stored,
    [SAVE]: (row: (typeof state.stored)[0]) => {
      state.stored = [row];
      return {};
    },
    ...answers,
  });
  return { ...fake, coreInfo: () => JSON.parse(state.stored[0]?.metaValue ?? '{}') as CoreInfoMeta };
}

test('a load from before a save never undoes it', async () => {
  const { answers, coreInfo } = service(OPEN);
  await signIn();
  const { result } = renderHook(() => ({ lessons: useNoviceChecklist(), rows: useUserMetas(7) }));
  await settle();
  await act(() => result.current.lessons.noviceChecklistProcess.finishHowToRide());

  // Another reader's load left before the next save, and its answer arrives after it.
  const now = answers[READ] as () => unknown;
  let release = () => {};
  const before = now();
  // Holds back one read only: it puts the normal answer in place again before it returns its open
  // promise.
  answers[READ] = () => {
    answers[READ] = now;
    return new Promise((resolve) => {
      release = () => resolve(before);
    });
  };
  // Started but not awaited inside `act`, since the held answer is released only further down.
  let saving: Promise<void> | undefined;
  act(() => {
    void result.current.rows.refetch();
    saving = result.current.lessons.noviceChecklistProcess.finishAdvice();
  });
  await settle();
  release();
  await act(async () => saving);
  await act(() => result.current.lessons.noviceChecklistProcess.finishInspect());
  await settle();
  // Each save sends the core info whole. Had the late answer become the base of the last one,
  // `advice` would be false again here.
  expect(coreInfo().NOVICE_CHECK_LIST_PROCESS?.tutorial).toEqual({ howToRide: true, advice: true, inspect: true });
  expect(result.current.lessons.noviceChecklistFinishStatus.tutorialChecklistFinishStatus.isFinished).toBe(true);
  expect(readEntry(USER_META)).toHaveLength(1);
});

test.each(['while it is read', 'while it waits for its turn'])(
  'the records of a rider who leaves never reach the next one: %s',
  async (moment) => {
    // Each read makes a new promise and points `release` at it, so a call resolves the latest read
    // only.
    let release = () => {};
    const { writes } = service(OPEN, {
      [READ]: () =>
        new Promise((resolve) => {
          release = () => resolve(rowsOf(OPEN));
        }),
    });
    await signIn();
    const { result } = renderHook(() => useNoviceChecklist());
    await settle();
    const process = result.current.noviceChecklistProcess;
    const works = [process.finishHowToRide()];
    if (moment !== 'while it is read') works.push(process.finishAdvice());
    // Collected before the session ends, so that the rejections to come are already handled.
    const ends = Promise.allSettled(works);
    await settle();
    await act(endSession);
    await act(() => signIn({ id: 8 }));
    // Several rounds, because an answer may let a further read begin, which then needs its own
    // release.
    for (let turn = 0; turn < 3; turn++) {
      release();
      await settle();
    }
    // All have settled and none was fulfilled, so each change was rejected: its caller can't carry
    // on with the next rider's records.
    expect((await ends).map(({ status }) => status)).not.toContain('fulfilled');
    expect(writes()).toEqual([]);
  },
);

// `OPEN` has no mark of an earlier question. The first claim sets it and gets true; the second
// finds it and gets false. The rest of the core info must survive that save.
test('an account is asked about notifications once, however many ask at a time', async () => {
  const { coreInfo } = service(OPEN);
  await signIn();
  const { result } = renderHook(() => [useNotificationQuestion(), useNotificationQuestion()] as const);
  const answers = await act(() => Promise.all(result.current.map((question) => question.claim())));
  expect(answers).toEqual([true, false]);
  expect(coreInfo()).toEqual({ ...OPEN, askedForNotificationPermission: true });
});
