/*
 * Runs `useTakeMissions` against a fake service that keeps the rider's missions row, then checks
 * which mission ids the row holds or which writes were sent. The tests replace single entries of
 * `answers`, keyed by method and path, to make a call fail, return something unusable or lose the
 * rider on the way. Reads and saves share one row, so a second run starts from what the first has
 * saved.
 */
import { act, renderHook } from '@testing-library/react-native';
import { RiderLeft } from '@/api/errorRecord';
import { queryClient, writeEntry } from '@/api/queryClient';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { fakeService, noAnswer, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { USER_META } from '../queries/userMeta';
import { useTakeMissions } from './missions';

const METAS = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const SYNC = 'POST user-flexible-mission/sync-user-meta-missions';
const SAME = 'GET accounts/same-mobile-accounts-info';
const OPTIONS = 'GET ravo-options';
const PASSPORT = 'GET account-apply/self-apply';

/**
 * Mission 7 is held from the start and 8 is on offer, in a window from 2000 to 2100, so that the
 * day of the run doesn't matter.
 */
const held = [{ id: 1, missionId: 7, duration: [0, 1] }];
const offered = {
  id: 8,
  availableConditions: [[{ registerType: 'old' }]],
  availableDuration: ['2000-01-01', '2100-01-01'],
  durationDays: 1,
};

/** Keeps the row like the real one. */
function service() {
  let row = { metaKey: 'missions', metaValue: JSON.stringify(held), createdAt: '2024-01-01' };
  const answers = {
    [METAS]: () => [row],
    [SAVE]: (body: { metaValue: string }) => {
      row = { ...row, metaValue: body.metaValue };
      return {};
    },
    [SAME]: () => ({ userMetas: [row], earlistCreatedAt: '2020-01-01' }),
    [OPTIONS]: [{ name: 'flexible_missions', value: JSON.stringify([offered]) }],
  };
  return {
    ...fakeService(answers),
    taken: () => JSON.parse(row.metaValue).map(({ missionId }: { missionId: number }) => missionId),
  };
}

// Each case gives the failing call, the ids in the row after that run and the writes sent. A
// failed read of the row or of the other accounts stops before the save. A failed passport read
// counts as no school, which 8 doesn't ask for. A refused save keeps the sync from being sent,
// while a refused sync comes when 8 is already in the row.
test.each([
  [METAS, [7], []],
  [SAME, [7], []],
  [OPTIONS, [7], [SAVE, SYNC]],
  [PASSPORT, [7, 8], [SAVE, SYNC]],
  [SAVE, [7], [SAVE]],
  [SYNC, [7, 8], [SAVE, SYNC]],
])('nothing is lost when %s fails, and the next run takes what was missed, once', async (call, kept, writes) => {
  const { answers, taken, ...sent } = service();
  // What an earlier screen has left in the cache decides nothing.
  writeEntry(USER_META, []);
  const answer = answers[call];
  answers[call] = refusal('BROKEN');
  await runMutation(useTakeMissions, undefined);
  expect(taken()).toEqual(kept);
  expect(sent.writes()).toEqual(writes);

  answers[call] = answer;
  // Where 8 was saved before the failure, as with the sync, this run must find it in the row and
  // not add it again.
  queryClient.clear();
  await runMutation(useTakeMissions, undefined);
  expect(taken()).toEqual([7, 8]);
});

test.each([
  ['the row is no JSON', METAS, [{ metaKey: 'missions', metaValue: '[{"id":1', createdAt: '' }]],
  ['the other accounts are a web page', SAME, '<html></html>'],
  ['nobody knows since when the rider is one', SAME, { userMetas: [] }],
  [
    'the row of another account is no JSON',
    SAME,
    { userMetas: [{ metaKey: 'missions', metaValue: '[{"id":1' }], earlistCreatedAt: '2020-01-01' },
  ],
])('nothing is saved when %s', async (_, call, answer) => {
  const { answers, writes } = service();
  answers[call] = answer;
  const { error } = await runMutation(useTakeMissions, undefined);
  expect(error).toBeTruthy();
  expect(writes()).toEqual([]);
});

// The rider is checked between the reads and the save, and again before the sync: leaving during a
// read sends nothing, leaving during the save stops the sync.
test.each([
  [OPTIONS, []],
  [SAVE, [SAVE]],
])('a rider who leaves during %s hands nothing on to the next one', async (call, writes) => {
  const { answers, ...sent } = service();
  const answer = answers[call];
  answers[call] = (body: never) => {
    // Once: what was read for another rider is read again.
    answers[call] = answer;
    StoreCleanerInvoker.clear();
    return typeof answer === 'function' ? answer(body) : answer;
  };
  const { error } = await runMutation(useTakeMissions, undefined);
  expect(error).toBeInstanceOf(RiderLeft);
  expect(sent.writes()).toEqual(writes);
});

test('the missions of a school are for the riders who have applied as its members', async () => {
  const { answers, taken } = service();
  const ofSchool = { ...offered, availableConditions: [[{ locations: ['lake'] }]] };
  answers[OPTIONS] = [{ name: 'flexible_missions', value: JSON.stringify([ofSchool]) }];
  await runMutation(useTakeMissions, undefined);
  expect(taken()).toEqual([7]);
  // Having applied is enough: the form names the school while `approved` is still false.
  answers[PASSPORT] = { applicationForm: '{"school":"lake"}', approved: false };
  await runMutation(useTakeMissions, undefined);
  expect(taken()).toEqual([7, 8]);
});

test('two runs at once, the first of them saved but unanswered, take a mission once', async () => {
  const { answers, taken } = service();
  const save = answers[SAVE] as (body: object) => object;
  let isFirst = true;
  answers[SAVE] = (body: object) => {
    // The row changes before the answer is lost, so the second run, which waits its turn and reads
    // afresh, finds 8 there.
    const reply = save(body);
    if (!isFirst) return reply;
    isFirst = false;
    return noAnswer();
  };
  const { result } = renderHook(() => [useTakeMissions(), useTakeMissions()]);
  await act(async () => {
    await Promise.allSettled(result.current.map(({ mutateAsync }) => mutateAsync()));
  });
  expect(taken()).toEqual([7, 8]);
});
