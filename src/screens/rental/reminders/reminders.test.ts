/*
 * Plays the reminders against a phone made of a map: the mocked platform functions schedule into
 * it, list it and delete from it, so a set-up sees what an earlier one left. Fake time starts at
 * zero in each test, which makes the planned times plain sums of the queue's wait and the
 * reminder's delay. The hook tests share one queue with a wait of 100 ms; the batch test builds
 * its own with the default wait.
 */
import { renderHook } from '@testing-library/react-native';
import * as platform from '@/platform/reminders';
import { pass } from '@/testing/time';
import { BatchEventQueue } from './batchEventQueue';
import { useNotification } from './useNotification';

const held = new Map<string, number>();
jest.mock('@/platform/reminders', () => ({
  requestAuthorisation: jest.fn(),
  getHeldReminderIds: jest.fn(),
  cancelReminder: jest.fn(),
  scheduleReminder: jest.fn(),
}));
jest.useFakeTimers();

beforeEach(() => {
  held.clear();
  jest.setSystemTime(0);
  jest.mocked(platform).requestAuthorisation.mockResolvedValue('authorised');
  jest.mocked(platform).getHeldReminderIds.mockImplementation(async () => [...held.keys()]);
  jest.mocked(platform).cancelReminder.mockImplementation(async (id) => void held.delete(id));
  jest.mocked(platform).scheduleReminder.mockImplementation(async ({ id, at }) => void held.set(id, at.getTime()));
});
/** What the phone will show, and after how many seconds. */
const planned = () => Object.fromEntries([...held].map(([id, at]) => [id, at / 1000]));
const open = (type: Parameters<typeof useNotification>[0]) => renderHook(() => useNotification(type)).result.current;

// The first batch runs at 100 ms, hence 0.1 + 240 and 0.1 + 300 seconds. The second finds both ids
// held and schedules nothing.
test('a second set-up leaves the times of the first', async () => {
  const booking = open('FORGET_RESERVATION');
  booking.setup();
  await pass(100);
  booking.setup();
  await pass(5000);
  expect(planned()).toEqual({
    FORGET_RESERVATION_ALMOST_FORGET_RESERVATION: 240.1,
    FORGET_RESERVATION_FORGET_RESERVATION: 300.1,
  });
});

// Counted from 270 seconds ago, the notice after 240 would lie 30 seconds back and is dropped; the
// one after 300 is still 30 seconds ahead.
test('what counts from an earlier moment and would be past is left out', async () => {
  open('FORGET_RESERVATION').setup(-270_000);
  await pass(100);
  expect(planned()).toEqual({ FORGET_RESERVATION_FORGET_RESERVATION: 30 });
});

test('callers share one order, and cancel only what is theirs', async () => {
  const [start, riding] = [open('FORGET_START'), open('FORGET_RETURN')];
  start.setup();
  riding.setup();
  // Half the wait: the next two calls start it anew, so nothing is planned before 150 ms, and the
  // times below end in .15.
  await pass(50);
  start.cancel();
  start.setup();
  expect(planned()).toEqual({});
  await pass(100);
  expect(planned()).toEqual({
    FORGET_START: 60.15,
    FORGET_RETURN_30: 1800.15,
    FORGET_RETURN_60: 3600.15,
    FORGET_RETURN_90: 5400.15,
  });
  riding.cancel();
  await pass(100);
  expect(Object.keys(planned())).toEqual(['FORGET_START']);
});

test('what comes during a batch waits for the next, also when a function fails', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const order: string[] = [];
  const queue = new BatchEventQueue();
  const add = (name: string, run: () => Promise<unknown>) =>
    queue.addEvent({ name, event: [async () => void order.push(name), run] });
  add('first', async () => {
    add('meanwhile', async () => {});
    throw new Error('refused');
  });
  add('second', () => new Promise((resolve) => setTimeout(resolve, 1000)));
  await pass(2499);
  expect(order).toEqual([]);
  await pass(1);
  expect(order).toEqual(['first', 'second']);
  // The batch began at 2500 ms and 'second' ends at 3500. The wait for 'meanwhile' starts there,
  // so it runs at 3500 + 2500 = 6000.
  await pass(3499);
  expect(order).toEqual(['first', 'second']);
  await pass(1);
  expect(order).toEqual(['first', 'second', 'meanwhile']);
});

test('a type without reminders is a mistake', () => {
  // React also reports an error thrown while rendering on the console.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  expect(() => open('FORGET_ME' as never)).toThrow('no notification type exist!');
});
