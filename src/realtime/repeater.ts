import { getSessionNumber, useUserStore } from '@/stores/userStore';
import { growingWait } from '@/utils/growingWait';

/** Answers whether nothing is left to do. `isRepeated`: the last attempt failed. */
export type Attempt = (isRepeated: boolean) => Promise<boolean>;

/** Changes with each sign-in and sign-out. */
export const riderNow = () => `${getSessionNumber()} ${useUserStore.getState().user.auth.accountId}`;

/**
 * For work that nothing else would begin again: repeats it with growing waits until it is done, or the rider leaves. A
 * visitor's is tried once.
 */
export class Repeater {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private starts = 0;

  constructor(
    private readonly attempt: Attempt,
    /** Undefined: somebody waits for it, as for his ride. */
    private readonly longestWaitMs: () => number | undefined = () => undefined,
  ) {}

  /** At once, in place of a repetition that still waits. */
  start() {
    this.stop();
    void this.run(this.starts, riderNow(), 0);
  }

  stop() {
    this.starts++;
    clearTimeout(this.timer);
  }

  private async run(start: number, rider: string, tries: number) {
    const isDone = await this.attempt(tries > 0);
    if (isDone || start !== this.starts || !useUserStore.getState().user.auth.accountId) return;
    this.timer = setTimeout(
      () => {
        if (rider === riderNow()) void this.run(start, rider, tries + 1);
      },
      growingWait(tries, this.longestWaitMs()),
    );
  }
}
