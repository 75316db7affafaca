import { captureMessageToSentry } from '@/utils/crashReport';
import { type ScooterPatch, scooterMessageTransform } from './machinePatches';

/** A batch goes out after this much quiet, and at the latest after the longest wait. */
const QUIET_MS = 500;
const LONGEST_WAIT_MS = 2000;

/** Gathers items and hands them over together, in the order in which they came. */
export class HandlerQueue<Item> {
  queue: Item[] = [];
  executeDelaying: ReturnType<typeof setTimeout> | null = null;
  private waitingSince = 0;

  constructor(private readonly handler: (batch: Item[]) => void) {}

  get hasWaitingInQueue() {
    return this.queue.length > 0;
  }

  push(item: Item) {
    if (!this.hasWaitingInQueue) this.waitingSince = Date.now();
    this.queue.push(item);
    this.execute();
  }

  private execute() {
    if (this.executeDelaying) clearTimeout(this.executeDelaying);
    const rest = this.waitingSince + LONGEST_WAIT_MS - Date.now();
    this.executeDelaying = setTimeout(() => this.handle(), Math.min(QUIET_MS, Math.max(rest, 0)));
  }

  private handle() {
    this.executeDelaying = null;
    const batch = this.queue;
    this.queue = [];
    try {
      this.handler(batch);
    } catch (error) {
      // One bad batch must not keep the map still until the app is started again.
      captureMessageToSentry(`Machine patches failed: ${error instanceof Error ? error.message : error}`);
    }
  }
}

export const scooterMessageTransformQueue = new HandlerQueue<ScooterPatch>(scooterMessageTransform);
