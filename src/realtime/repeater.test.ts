/*
 * Tests the Repeater on the real work it is used for: the load of machines and stations and the
 * log of the areas, against a fake service. `begin` breaks one request, signs a rider in and
 * starts the repetition; the function it returns puts the good answer in place. The tests then let
 * fake time go by and compare how often the request was made, through `count`, with what reached
 * the stores. One test leaves the Repeater out and checks that app start and socket share one load
 * of the fleet.
 */
import { renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { useMachinesStore } from '@/stores/machinesStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { fakeService, noAnswer, refusal } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { handleSetEFenceStatusLogs } from './eFenceSocket';
import { loadFleet, useMachineSocket } from './machineSocket';
import { Repeater } from './repeater';

// Minutes of growing waits go by without the tests really waiting for them.
jest.useFakeTimers();

const LISTS = ['GET scooters-infos', 'GET vehicles-infos', 'GET scooter-statuses', 'GET vehicle-statuses'];
const STATIONS = ['GET scooter-rental-stations/active-stations', 'GET rental-stations/cache/info'];
const LOG = 'GET scooter-meta/get-by-scooter-id-for-users/';
/**
 * `outside` comes back as the `ts` of the first log in the store: `log(100)` makes
 * `outsideSince()` answer 100.
 */
const log = (outside: number) => [{ metaValue: JSON.stringify({ efence: { outside } }) }];

/**
 * Set anew by each `begin`, so it must not be called before that.
 */
let count: () => number;
/** Begins with a service that is down, for one of the subjects. */
async function begin(
  reload: (isRepeated: boolean) => Promise<boolean>,
  call: string,
  failure = refusal('Internal server error', 500),
) {
  // Every list answers empty, so that only the one request broken below can fail.
  const service = fakeService(Object.fromEntries([...LISTS, ...STATIONS].map((list) => [list, []])));
  const answer = call === LOG ? log(100) : [];
  // Broken before the sign-in, so that no request can get the good answer too early.
  service.answers[call] = failure;
  // A Repeater goes on only while the user store has an accountId; without the sign-in it would
  // stop after the first failure.
  await signIn();
  useEFenceStatusStore.getState().followScooter(1);
  new Repeater(reload).start();
  // Compared by beginning, since LOG is only the front part of its request.
  count = () => service.requests.filter((request) => request.call.startsWith(call)).length;
  return () => {
    service.answers[call] = answer;
  };
}

test('machines that could not be loaded at the start are asked for until they come', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  const mend = await begin(refetchMachinesAndStations, 'GET scooters-infos');
  await pass(60_000);
  // More than 6 in a minute shows that it keeps asking, fewer than 30 that the waits grow: one
  // request a second would make about 60.
  const asked = count();
  expect(asked).toBeGreaterThan(6);
  expect(asked).toBeLessThan(30);
  // The map tells of it.
  expect(openDialog).not.toHaveBeenCalled();

  mend();
  await pass(40_000);
  expect(useMachinesStore.getState().isAlreadyTakenMachines).toBe(true);
  const answered = count();
  await pass(60_000);
  // Another minute without a request: an attempt that answers true sets no further timer.
  expect(count()).toBe(answered);
});

test.each(['GET scooters-infos', STATIONS[0] as string])(
  'a single time-out at the start is not told: %s',
  async (call) => {
    const openDialog = jest.fn();
    setNetworkTimeoutOpener(openDialog);
    const mend = await begin(refetchMachinesAndStations, call, noAnswer());
    await pass(500);
    mend();
    await pass(5000);
    // The request that timed out and the one repetition that was answered.
    expect(count()).toBe(2);
    expect(useMachinesStore.getState().isAlreadyTakenMachines).toBe(true);
    expect(openDialog).not.toHaveBeenCalled();
  },
);

test('one load of the fleet serves start and socket, and whoever comes back later has it loaded anew', async () => {
  const { requests } = fakeService(Object.fromEntries([...LISTS, ...STATIONS].map((list) => [list, []])));
  await signIn();
  loadFleet();
  await pass(100);
  renderHook(() => useMachineSocket({ name: 'machines' }));
  const comeBack = async () => {
    // No phone changes the state here, so each registered listener is told by hand that the app
    // went away and came back.
    for (const [, onChange] of jest.mocked(AppState.addEventListener).mock.calls) {
      onChange('background');
      onChange('active');
    }
    await pass(100);
  };
  await comeBack();
  // Four lists and two station requests, each made once, though the start, the socket and a first
  // return all had occasion to load.
  expect(requests).toHaveLength(6);
  await pass(60_000);
  await comeBack();
  // A minute later the return loads all six again: 6 + 6 = 12.
  expect(requests).toHaveLength(12);
});

const outsideSince = () => useEFenceStatusStore.getState().eFenceStatusLogs[0]?.ts;

test.each([
  ['until it comes', () => {}, true, 100],
  ['until the rider leaves', () => StoreCleanerInvoker.clear(), false, undefined],
])('the log of the areas is asked for %s', async (_, happen, isAskedOn, expected) => {
  const mend = await begin(handleSetEFenceStatusLogs, LOG);
  await pass(5000);
  const asked = count();
  expect(asked).toBeGreaterThan(1);
  // Comes before `mend`: the good answer is there to be had, so only the rider's leaving can keep
  // it from being fetched.
  happen();
  mend();
  await pass(40_000);
  expect(count() > asked).toBe(isAskedOn);
  expect(outsideSince()).toBe(expected);
});
