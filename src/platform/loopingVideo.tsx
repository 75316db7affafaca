import { useVideoPlayer, VideoView } from 'expo-video';
import type { LoopingVideoProps } from './loopingVideo.types';

/** A film without sound or controls that plays for ever. */
export function LoopingVideo({ source, width, height }: LoopingVideoProps) {
  const player = useVideoPlayer(source, (created) => {
    created.loop = true;
    created.muted = true;
    // The rider's music goes on.
    created.audioMixingMode = 'mixWithOthers';
    created.play();
  });
  return <VideoView player={player} nativeControls={false} contentFit="contain" style={{ width, height }} />;
}
