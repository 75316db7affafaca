/*
 * Plays drawing data in a browser, with a player that is loaded only once the component is
 * mounted. The effect starts it inside the empty box and ends it on unmount, or when the source or
 * loop changes.
 */
import { useEffect, useRef } from 'react';
import type { DrawnAnimationProps } from './animation.types';

export function DrawnAnimation({ source, width, height, loop = false }: DrawnAnimationProps) {
  const frame = useRef<HTMLDivElement>(null);

  useEffect(() => {
    // Does nothing until the player runs, so the cleanup may call it at any time.
    let stop = () => {};
    let isShown = true;
    import('lottie-web/build/player/lottie_light')
      .then(({ default: player }) => {
        const container = frame.current;
        // The component may be gone before the player has loaded; an animation started then would
        // never be destroyed.
        if (!isShown || !container) return;
        // The player rewrites the data that it is given.
        const animation = player.loadAnimation({ container, animationData: structuredClone(source), loop });
        stop = () => animation.destroy();
      })
      // Only an ornament is missing.
      .catch(console.warn);
    return () => {
      isShown = false;
      stop();
    };
  }, [source, loop]);

  return <div ref={frame} aria-hidden style={{ width, height }} />;
}
