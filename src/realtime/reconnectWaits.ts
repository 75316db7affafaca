import { growingWait } from '@/utils/growingWait';

const LONGEST_MS = 30_000;
/** A connection that lasted this long was a good one: the waits begin anew. */
const HELD_MS = 10_000;

/** How long to wait before the next attempt: 1 s, 2 s, 4 s ... 30 s, a little apart for each phone. */
export class ReconnectWaits {
  private attempts = 0;
  private openedAt: number | null = null;

  opened() {
    this.openedAt = Date.now();
  }

  /** After a connection has closed or could not be made. */
  next(random = Math.random()) {
    if (this.openedAt !== null && Date.now() - this.openedAt >= HELD_MS) this.attempts = 0;
    this.openedAt = null;
    return growingWait(this.attempts++, LONGEST_MS, random);
  }

  reset() {
    this.attempts = 0;
  }
}
