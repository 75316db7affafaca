/*
 * Plays a bundled film in an endless loop, its module number turned into an address by `Asset`.
 * Browsers start films by themselves only when they are muted.
 */
import { Asset } from 'expo-asset';
import type { LoopingVideoProps } from './loopingVideo.types';

export function LoopingVideo({ source, width, height }: LoopingVideoProps) {
  return (
    <video
      src={Asset.fromModule(source).uri}
      width={width}
      height={height}
      autoPlay
      loop
      muted
      playsInline
      aria-hidden
      // Presses belong to the button around it.
      style={{ pointerEvents: 'none' }}
    />
  );
}
