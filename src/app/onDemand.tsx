import { type ComponentType, useEffect, useReducer, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import type { ScreenComponent } from '@/navigation/screenLoaders';
import { captureMessageToSentry } from '@/utils/crashReport';
import { wait } from '@/utils/wait';
import { ScreenBoundary } from './ScreenBoundary';

const ASK_AGAIN_MS = [500, 1000, 2000];
const LONGEST_WAIT_MS = 5000;
/** An empty page for longer than this looks broken. */
const LATE_MS = 300;

/** In a browser each screen is a file of its own, and the network may fail just when it is wanted. */
async function load(get: () => Promise<ScreenComponent>) {
  for (let failures = 0; ; failures++) {
    try {
      return await get();
    } catch (error) {
      if (failures === ASK_AGAIN_MS.length + 1) captureMessageToSentry(`A screen can't be loaded: ${error}`);
      await wait(ASK_AGAIN_MS[failures] ?? LONGEST_WAIT_MS);
    }
  }
}

function ScreenToCome() {
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), LATE_MS);
    return () => clearTimeout(timer);
  }, []);
  useLoadingWhile(isLate);
  return <View style={styles.page} />;
}

type Source = { get: () => Promise<ScreenComponent>; loading?: Promise<void>; Screen?: ScreenComponent };

function OnDemand({ source, ...props }: { source: Source }) {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (source.Screen) return;
    let isShown = true;
    source.loading ??= load(source.get).then((Screen) => {
      source.Screen = Screen;
    });
    void source.loading.then(() => isShown && drawAgain());
    return () => {
      isShown = false;
    };
  }, [source]);
  if (!source.Screen) return <ScreenToCome />;
  return (
    <ScreenBoundary>
      <source.Screen {...props} />
    </ScreenBoundary>
  );
}

/**
 * A screen whose code is loaded when it is first opened. React's own `lazy` would hold it back for 300 ms after the
 * empty page, and after one failed load it would take the whole app down.
 */
export function onDemand(get: () => Promise<ScreenComponent>): ComponentType {
  const source: Source = { get };
  return (props: object) => <OnDemand source={source} {...props} />;
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'white' } });
