import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { WebViewScreen } from '@/components/WebViewScreen';
import type { WebPageProps } from '@/platform/webPage.types';
import { Colors } from '@/styles/colors';

const PATIENCE_MS = 15_000;
/** iOS also asks about the frames that a page makes up for itself. What is not listed, as `tel:`, opens outside. */
const OPENS_HERE = ['https://*', 'http://*', 'about:*', 'blob:*', 'data:*'];

type Props = Pick<WebPageProps, 'onMessage' | 'onShouldStartLoadWithRequest' | 'setSupportMultipleWindows'> & {
  /** null: still being found out. Another one would load the page anew, and what the rider has typed would be gone. */
  address: string | null;
  /** Covers the app until the page is there. */
  hasLoadingLayer?: boolean;
};

/** A web page on which the rider writes to customer service. */
export function HelpPage({ address, hasLoadingLayer = false, ...page }: Props) {
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const [isLate, setIsLate] = useState(false);
  const isCovered = hasLoadingLayer && state === 'loading' && !isLate;
  useLoadingWhile(isCovered);

  useEffect(() => {
    if (state !== 'loading') return;
    setIsLate(false);
    // The layer covers the way back too.
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [state]);

  /** Only the first load counts: later ones begin on a page that holds the rider's words. */
  const end = (result: 'loaded' | 'failed') => () => setState((now) => (now === 'loading' ? result : now));

  if (state === 'failed') {
    return (
      <View style={styles.page}>
        <LoadFailed what="頁面" onRetry={() => setState('loading')} />
      </View>
    );
  }
  return (
    <View style={styles.page}>
      {address && (
        <WebViewScreen
          {...page}
          originWhitelist={OPENS_HERE}
          source={{ uri: address }}
          style={styles.page}
          onLoad={end('loaded')}
          onError={end('failed')}
          onHttpError={end('failed')}
        />
      )}
      {state === 'loading' && !isCovered && (
        <View style={styles.waiting}>
          <LoadingAnimation />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  waiting: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
