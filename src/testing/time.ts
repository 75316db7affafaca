import './cleanUp';
import { act } from '@testing-library/react-native';

let running: Promise<unknown> = Promise.resolve();
let isOver = false;

/** A test over its time goes on beside the next one, and would take that one's clock and screens with it: it ends here. */
async function step(work: () => Promise<unknown>) {
  if (isOver) throw new Error('This test has been over its time.');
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
});
afterEach(async () => {
  isOver = true;
  await running.catch(() => {});
});

/** What is ready happens, and everybody has rendered it. */
export const settle = () => follow(step(() => render(async () => {})));

/** With jest's own clock: lets time go by. */
export const pass = (ms = 0) => follow(step(() => render(() => jest.advanceTimersByTimeAsync(ms))));

/** The same while somebody else's `act` waits for that time to go by. */
export const passMeanwhile = (ms: number) => follow(step(() => jest.advanceTimersByTimeAsync(ms)));
