import { useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { fakeService } from '@/testing/fakeService';
import { handleSetEFenceStatusLogs } from './eFenceSocket';

const META = 'GET scooter-meta/get-by-scooter-id-for-users/';
const outsideSince = () => useEFenceStatusStore.getState().eFenceStatusLogs[0]?.ts ?? null;

/** Begins a load and answers how to end it. */
async function begin(answers: Record<string, unknown>) {
  let reply = (_: object[]) => {};
  answers[META] = () => new Promise((resolve) => (reply = resolve));
  const load = handleSetEFenceStatusLogs();
  await new Promise(setImmediate);
  return (outside: number | null) => {
    reply([{ metaValue: JSON.stringify({ multiFeatureEfenceRecord: [], efence: { outside } }) }]);
    return load;
  };
}

test('the log tells what was asked for last, or what the socket has told since', async () => {
  const { answers } = fakeService();
  const { followScooter, setEFenceStatusLogs } = useEFenceStatusStore.getState();
  followScooter(1);

  const [first, second] = [await begin(answers), await begin(answers)];
  await first(100);
  expect(outsideSince()).toBe(100);
  await second(null);
  expect(outsideSince()).toBeNull();

  const [slow, quick] = [await begin(answers), await begin(answers)];
  await quick(null);
  await slow(100);
  expect(outsideSince()).toBeNull();

  const overtaken = await begin(answers);
  setEFenceStatusLogs({ efence: { outside: 300 } });
  await overtaken(null);
  expect(outsideSince()).toBe(300);
});
