import { queryClient } from '@/api/queryClient';
import { useLoadingStore } from '@/stores/loadingStore';
import { useUserStore } from '@/stores/userStore';
import { wait } from '@/utils/wait';

const LOOK_EVERY_MS = 250;
/** Between the pages of a start, and between two reads of which one needs the other, there are gaps. */
const QUIET_LOOKS = 4;

/** Background work leaves a slow line to those who are being waited for. */
const isAnybodyWaiting = () =>
  !useUserStore.getState().isAlreadyShowSplash ||
  useLoadingStore.getState().loadingState.length > 0 ||
  queryClient.isFetching() > 0;

/** For what no rider looks at: the moment when no page waits for an answer any more. */
export async function untilNobodyWaits() {
  for (let looks = 0; looks < QUIET_LOOKS; looks = isAnybodyWaiting() ? 0 : looks + 1) {
    await wait(LOOK_EVERY_MS);
  }
}

let startedAt = Number.POSITIVE_INFINITY;

/** From now on until the rider does something: several pages in a row ask for the same. */
export const isOfThisStart = (loadedAt: number) => loadedAt >= startedAt;

/** What has been loaded until now may be changed by what the rider does next. */
export const endStart = () => {
  startedAt = Number.POSITIVE_INFINITY;
};

/**
 * An account has been found: the pages on the way to its map share what they load, for as long as somebody waits. The
 * answered function ends it.
 */
export function beginStart() {
  const mine = Date.now();
  startedAt = mine;
  const end = () => {
    if (startedAt === mine) endStart();
  };
  void untilNobodyWaits().then(end);
  return end;
}
