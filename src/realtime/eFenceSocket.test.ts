/*
 * Checks which writes reach the area log: a load counts only if no frame has overtaken it, and a
 * frame only if both its scooter and its key match. The first test holds the service's replies
 * back and ends each load by hand; the second feeds frames to the hook through a fake socket.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Scooter } from '@/models/machine';
import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { useMachinesStore } from '@/stores/machinesStore';
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { handleSetEFenceStatusLogs, useEFenceSocket } from './eFenceSocket';

const META = 'GET scooter-meta/get-by-scooter-id-for-users/';
const outsideSince = () => useEFenceStatusStore.getState().eFenceStatusLogs[0]?.ts ?? null;

/** Begins a load and answers how to end it. */
async function begin(answers: Record<string, unknown>) {
  // Each call has its own `reply`, so several loads can be open at once and be ended one by one.
  let reply = (_: object[]) => {};
  answers[META] = () => new Promise((resolve) => (reply = resolve));
  const load = handleSetEFenceStatusLogs();
  // Lets the request go out first, so that `reply` is already the resolver of this load.
  await new Promise(setImmediate);
  return (outside: number | null) => {
    reply([{ metaValue: JSON.stringify({ multiFeatureEfenceRecord: [], efence: { outside } }) }]);
    return load;
  };
}

test('the log tells what was loaded last, or what the socket has told since', async () => {
  const { answers } = fakeService();
  const { followScooter, setEFenceStatusLogs } = useEFenceStatusStore.getState();
  followScooter(1);

  const [first, second] = [await begin(answers), await begin(answers)];
  // A load writes the log without touching `version`, so the first one doesn't shut out the
  // second, which began at the same version.
  await first(100);
  expect(outsideSince()).toBe(100);
  await second(null);
  expect(outsideSince()).toBeNull();

  const overtaken = await begin(answers);
  // This stands for a frame during the load: it changes `version`, and the load's null is dropped.
  setEFenceStatusLogs({ efence: { outside: 300 } });
  await overtaken(null);
  expect(outsideSince()).toBe(300);
});

test('a frame is known by the scooter that it is about, whatever it is called', async () => {
  const socket = { close() {}, onmessage: (_: { data: string }) => {} };
  // `new` on a function that returns an object gives that object, so the hook's `onmessage` lands
  // on `socket`, where the test can call it.
  globalThis.WebSocket = jest.fn(() => socket) as never;
  fakeService();
  await signIn({ id: 7 });
  useMachinesStore.setState({ scooters: [new Scooter({ id: 1, accountId: 7 })] });
  const { result } = renderHook(() => useEFenceSocket({ name: 'areas' }));
  await act(async () => result.current.init('token'));

  const tell = (scooterId: number, metaKey: string, outside: number) => {
    const data = { scooterId, metaKey, metaValue: JSON.stringify({ efence: { outside } }) };
    act(() => socket.onmessage({ data: JSON.stringify({ type: 'scooter-meta', data }) }));
    return outsideSince();
  };
  // The calls run in order: scooter 2 and the key `other` leave the log empty, and only the third
  // frame matches on both counts.
  expect([tell(2, 'efence_status', 500), tell(1, 'other', 500), tell(1, 'efence_status', 400)]).toEqual([
    null,
    null,
    400,
  ]);
});
