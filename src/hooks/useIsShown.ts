import { type RefObject, useEffect, useRef } from 'react';

/** For work that goes on after its component has gone: it must not move the rider from wherever they are by then. */
export function useIsShown(): Readonly<RefObject<boolean>> {
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return isShown;
}
