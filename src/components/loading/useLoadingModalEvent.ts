import { useEffect, useMemo, useRef, useState } from 'react';
import type { LoadingKind } from '@/constants/loadingTypes';
import { useLoadingStore } from '@/stores/loadingStore';

let lastId = 0;

/**
 * A component's own loading request: `setLoadingState(true)` covers the app until it is withdrawn or the component
 * goes away. To show another kind, turn it off and on again.
 */
export function useLoadingModalEvent() {
  const [id] = useState(() => ++lastId);
  const isGone = useRef(false);
  const events = useMemo(
    () => ({
      setLoadingState: (on: boolean, loadingType?: LoadingKind) => {
        // An answer that comes after the component has gone must not leave a layer that nobody can close.
        if (!isGone.current) useLoadingStore.getState().setLoadingState(id, on, loadingType);
      },
    }),
    [id],
  );

  useEffect(() => {
    isGone.current = false;
    return () => {
      events.setLoadingState(false);
      isGone.current = true;
    };
  }, [events]);
  return { events };
}

/** Covers the app for as long as `isBusy` holds. */
export function useLoadingWhile(isBusy: boolean, loadingType?: LoadingKind) {
  const { setLoadingState } = useLoadingModalEvent().events;
  useEffect(() => {
    setLoadingState(isBusy, loadingType);
    return () => setLoadingState(false);
  }, [isBusy, loadingType, setLoadingState]);
}
