/*
 * Loads pictures ahead by rendering them unseen, and tells through loaded when the last of them
 * has ended. The caller has to render RenderPreload, or nothing loads.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

/** `RenderPreload` holds the pictures, unseen. One that fails to load counts as loaded: nobody waits for it. */
export function usePreloadImageSources(sources: readonly ImageSourcePropType[]) {
  const ended = useRef(new Set<number>());
  const [loaded, setLoaded] = useState(sources.length === 0);
  const end = useCallback(
    (position: number) => {
      // A set of positions, so a picture that ends twice counts once.
      ended.current.add(position);
      if (ended.current.size === sources.length) setLoaded(true);
    },
    [sources],
  );

  // Memoized because React takes a new function for a new component type and would mount the
  // pictures again. For the same reason sources must keep its identity between renders.
  const RenderPreload = useMemo(
    () => () => (
      <View style={styles.hidden} pointerEvents="none" aria-hidden>
        {sources.map((source, position) => (
          <Image
            // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
            key={position}
            source={source}
            style={styles.picture}
            fadeDuration={0}
            onLoadEnd={() => end(position)}
          />
        ))}
      </View>
    ),
    [sources, end],
  );
  return { RenderPreload, loaded };
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', top: 0, left: 0, opacity: 0 },
  picture: { position: 'absolute', width: 1, height: 1 },
});
