type BatchEvent = { name: string; event: (() => Promise<unknown>)[] };

const DEFAULT_WAIT_MS = 2500;

/**
 * Runs what callers ask for in the order in which they asked, in batches: a batch begins once nobody has asked for a
 * while. The functions of one event run together; the next event begins when all of them have ended, well or not.
 */
export class BatchEventQueue {
  queue: BatchEvent[] = [];
  /** What came while a batch ran. */
  tempQueue: BatchEvent[] = [];
  isBatchExecuting = false;
  timeout: ReturnType<typeof setTimeout> | null = null;
  readonly waitingTime: number;

  constructor({ waitingTime }: { waitingTime?: number } = {}) {
    this.waitingTime = waitingTime || DEFAULT_WAIT_MS;
  }

  addEvent(event: BatchEvent) {
    if (this.isBatchExecuting) {
      this.tempQueue.push(event);
      return;
    }
    this.queue.push(event);
    this.wait();
  }

  private wait() {
    if (this.timeout) clearTimeout(this.timeout);
    this.timeout = setTimeout(() => void this.executeBatch(), this.waitingTime);
  }

  private async executeBatch() {
    this.timeout = null;
    this.isBatchExecuting = true;
    for (let next = this.queue.shift(); next; next = this.queue.shift()) {
      const outcomes = await Promise.allSettled(next.event.map(async (run) => run()));
      for (const outcome of outcomes) if (outcome.status === 'rejected') console.warn(next.name, outcome.reason);
    }
    this.isBatchExecuting = false;
    if (this.tempQueue.length === 0) return;
    this.queue = this.tempQueue;
    this.tempQueue = [];
    this.wait();
  }
}
