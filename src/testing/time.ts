import './cleanUp';
import { act } from '@testing-library/react-native';

const TOO_LONG = 'This test has been over its time.';
let running: Promise<unknown> = Promise.resolve();
let isOver = false;
let end = () => {};
let ended = Promise.resolve();

/** A test over its time goes on beside the next one, and would take that one's clock and screens with it: it ends here. */
async function step(work: () => Promise<unknown>) {
  if (isOver) throw new Error(TOO_LONG);
  await work();
}
const render = (work: () => Promise<unknown>) =>
  act(async () => {
    await work();
  });
function follow(own: Promise<void>) {
  running = own;
  return own;
}
beforeEach(() => {
  isOver = false;
  ended = new Promise((resolve) => {
    end = resolve;
  });
});
afterEach(async () => {
  isOver = true;
  end();
  await running.catch(() => {});
});

/** Waits for the work of a test, and no longer than the test lasts. */
export const withinTest = <Result>(work: Promise<Result>) =>
  Promise.race([
    work,
    ended.then((): never => {
      throw new Error(TOO_LONG);
    }),
  ]);

/** What is ready happens, and everybody has rendered it. */
export const settle = () => follow(step(() => render(async () => {})));

/** With jest's own clock: lets time go by. */
export const pass = (ms = 0) => follow(step(() => render(() => jest.advanceTimersByTimeAsync(ms))));

/** Lets time go by while somebody else's `act` waits for that time to go by. */
export const passMeanwhile = (ms: number) => follow(step(() => jest.advanceTimersByTimeAsync(ms)));
