/*
 * Runs the queue of recorded actions against a fake service and checks which requests go out and
 * which actions stay stored. A test fills the queue with `keep`, flushes it, then compares
 * `requests` with `waiting()`. The clock stands still at NOW, so equal timestamps and the 30-day
 * limit can be tested exactly.
 */
import { transformUserInstance } from '@/stores/userStore';
import { fakeService, lostConnection, refusal } from '@/testing/fakeService';
import {
  flushRecordedActions,
  getRecordUserActionFromLocalStore,
  storeRecordUserActionToLocalStore,
} from './actionQueue';

jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'device' }));

const GUEST = 'POST user-action/record-guest-action';
const RIDER = 'POST user-action/record-user-action-with-auth';
const NOW = 1_700_000_000_000;
const DAY = 86_400_000;

const signIn = (accountId: number | null) => transformUserInstance('auth')({ accountId, accessToken: '' });
const keep = (type: string, accountId: number | null = null, ts = NOW) =>
  storeRecordUserActionToLocalStore({ data: { type }, accountId, ts });
const waiting = async () => (await getRecordUserActionFromLocalStore()).map(({ data }) => data.type);

beforeEach(() => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW);
  signIn(null);
});

test.each([401, 408, 429, 500])(
  'what was refused with %s waits, also beside an action of the same millisecond',
  async (status) => {
    const { answers, requests } = fakeService({
      [GUEST]: ({ type }: { type: string }) =>
        type === 'b' ? refusal('BUSY', status) : type === 'c' ? refusal('VALIDATION_FAILED') : {},
    });
    // All three share NOW, so only their ids tell them apart: were `ts` the key, settling 'a'
    // would remove 'b' as well.
    await Promise.all(['a', 'b', 'c'].map((type) => keep(type)));
    await flushRecordedActions();
    // Sent again, the last one would be refused for ever.
    expect(await waiting()).toEqual(['b']);

    answers[GUEST] = {};
    await flushRecordedActions();
    expect(await waiting()).toEqual([]);
    expect(requests.map(({ body }) => (body as { type: string }).type)).toEqual(['a', 'b', 'c', 'b']);
    expect(requests[0]?.body).toEqual({ type: 'a', ts: NOW, deviceImei: 'device' });
  },
);

test('without a network a long queue is not tried through', async () => {
  const { requests } = fakeService({ [GUEST]: lostConnection() });
  await Promise.all(Array.from({ length: 50 }, (_, index) => keep(String(index))));
  await flushRecordedActions();
  expect(await waiting()).toHaveLength(50);
  // Four workers each take an action before the first failure empties the list of those still to
  // send, so a handful of requests go out instead of 50.
  expect(requests.length).toBeLessThan(10);
});

test('one flush runs at a time, and what comes meanwhile is neither lost nor sent twice', async () => {
  const { answers, requests } = fakeService();
  let answer = (_: object) => {};
  // Resolves once the request has reached the service. Stored any sooner, 'late' could still be
  // read into the running flush and go out with 'early'.
  const isAsked = new Promise<void>((resolve) => {
    answers[GUEST] = () => {
      resolve();
      return new Promise((reply) => {
        answer = reply;
      });
    };
  });
  await keep('early');
  const running = flushRecordedActions();
  await isAsked;
  await keep('late');
  // Returns at once, because the first flush is still waiting for its answer.
  await flushRecordedActions();
  expect(requests).toHaveLength(1);

  answer({});
  await running;
  // The removal reads the stored queue afresh and drops only settled keys, so 'late' survives
  // although the flush never saw it.
  expect(await waiting()).toEqual(['late']);
  answers[GUEST] = {};
  await flushRecordedActions();
  expect(requests).toHaveLength(2);
  expect(await waiting()).toEqual([]);
});

test("an action goes out only under its own account's token, and waits for it for 30 days", async () => {
  const { bodyOf, requests } = fakeService();
  // One on each side of the limit: under account 8 neither is sent, but the flush drops the one of
  // 31 days and keeps the one of 29.
  await keep('of 7', 7, NOW - 29 * DAY);
  await keep('long ago', 7, NOW - 31 * DAY);
  signIn(8);
  await flushRecordedActions();
  expect(requests).toEqual([]);
  expect(await waiting()).toEqual(['of 7']);

  signIn(7);
  await flushRecordedActions();
  expect(bodyOf(RIDER)).toEqual({ type: 'of 7', ts: NOW - 29 * DAY });
  expect(await waiting()).toEqual([]);
});

test('a rider who leaves while the queue goes out takes the rest of it along', async () => {
  const { requests } = fakeService({
    [RIDER]: () => {
      // Requests already under way still finish and are settled. What a worker takes after this
      // belongs to 7, counts as foreign and stays stored.
      signIn(8);
      return {};
    },
  });
  signIn(7);
  await Promise.all(Array.from({ length: 20 }, (_, index) => keep(String(index), 7)));
  await flushRecordedActions();
  expect(requests.length).toBeLessThan(10);
  expect(await waiting()).toHaveLength(20 - requests.length);
});

test('what a visitor does names nobody, what a rider does arrives whole', async () => {
  const { bodyOf } = fakeService();
  signIn(7);
  // The id sits in JSON text within a string field, so redaction has to reach inside it and still
  // leave `planId` readable.
  const event = JSON.stringify({ toPageParams: { uploadImageId: 4711, planId: 3 } });
  for (const accountId of [null, 7]) {
    await storeRecordUserActionToLocalStore({ data: { type: 'Navigate', event }, accountId, ts: NOW });
  }
  await flushRecordedActions();
  expect(bodyOf(RIDER)).toMatchObject({ event });
  expect(bodyOf(GUEST)).toMatchObject({ event: event.replace('4711', '"[redacted]"') });
});
