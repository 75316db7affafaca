import { useEffect, useRef, useState } from 'react';
import { NavigationService } from '@/navigation/NavigationService';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';

/** One tap must not count twice. It is no guard against sending a request twice: whoever pays asks its own state. */
const LOCK_MS = 800;

/** What a press on a control does before its work: recorded under the screen on which it was made, then locked. */
export function useTrackedPress() {
  const [locked, setLocked] = useState<{ id: string } | null>(null);
  // The state comes one render too late for a quick second finger, and some controls ignore `disabled`.
  const latest = useRef<string | null>(null);

  useEffect(() => {
    if (!locked) return;
    const timer = setTimeout(() => {
      latest.current = null;
      setLocked(null);
    }, LOCK_MS);
    return () => clearTimeout(timer);
  }, [locked]);

  /** `id` is from `BUTTON_ID`. Of several controls only the one that was pressed last is locked. */
  const press = (id: string, work: () => void, payload: object | null = null) => {
    if (latest.current === id) return;
    const buttonId = `${NavigationService.getCurrentRouteName()}_${id}`;
    useUserActionRecorderStore
      .getState()
      .record({ type: 'Press', event: { buttonId }, ...(payload !== null && { payload }) });
    latest.current = id;
    setLocked({ id });
    work();
  };

  return { isLocked: locked !== null, press };
}
