import { useSyncExternalStore } from 'react';
import type { AlertButton } from './alert.types';

/** An answer may lead to another screen. What has waited here must not come up on the way. */
const LEAVING_MS = 1000;

let open = 0;
const watchers = new Set<() => void>();

function count(change: number) {
  open += change;
  for (const tell of watchers) tell();
}

/** The buttons of an alert that opens now. Nothing else closes it. */
export function countedButtons(buttons: AlertButton[]): AlertButton[] {
  count(1);
  return buttons.map(({ text, onPress }) => ({
    text,
    onPress: () => {
      setTimeout(() => count(-1), LEAVING_MS);
      onPress?.();
    },
  }));
}

function watch(tell: () => void) {
  watchers.add(tell);
  return () => {
    watchers.delete(tell);
  };
}

/** For dialogs that can wait: the system draws its alerts over everything of ours. */
export const useIsAlertOpen = () => useSyncExternalStore(watch, () => open > 0);
