import { createElement, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useLatest } from '@/utils/useLatest';
import type { WebPageProps } from './webPage.types';

const EMPTY = 'about:blank';

type Shown = { url: string; status: number | undefined };

/** What a frame shows; null when that is a page of another host, or the browser's own about a failure. */
function shownIn(frame: HTMLIFrameElement | null): Shown | null {
  try {
    const page = frame?.contentWindow;
    if (!page) return null;
    const [load] = page.performance.getEntriesByType('navigation') as (PerformanceEntry & {
      responseStatus?: number;
    })[];
    return { url: page.location.href, status: load?.responseStatus };
  } catch {
    return null;
  }
}

const isOnOwnHost = (address: string) => new URL(address, window.location.href).origin === window.location.origin;

/** A frame. It can neither send headers nor run scripts in a page that is not the app's own. */
export function WebPage({
  source: { uri },
  style,
  onLoad,
  onError,
  onHttpError,
  onMessage,
  onShouldStartLoadWithRequest,
}: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const loaded = useRef('');
  const tell = useLatest(onMessage);

  useEffect(() => {
    const receive = ({ source: sender, origin, data }: MessageEvent) => {
      if (sender !== frame.current?.contentWindow || typeof data !== 'string') return;
      tell.current?.({ nativeEvent: { data, url: origin } });
    };
    window.addEventListener('message', receive);
    return () => window.removeEventListener('message', receive);
  }, []);

  const isAllowed = (url: string) => onShouldStartLoadWithRequest?.({ url }) ?? true;

  const judge = () => {
    const isFirst = loaded.current !== uri;
    loaded.current = uri;
    const shown = shownIn(frame.current);
    // From there on the page may have led to another host.
    if (!shown && isFirst && isOnOwnHost(uri)) {
      onError?.();
      return;
    }
    // It is there already: all that can be done is to take it away again.
    if (shown && !isFirst && !isAllowed(shown.url)) frame.current?.contentWindow?.location.replace(EMPTY);
    if ((shown?.status ?? 0) >= 400) onHttpError?.();
    onLoad?.();
  };

  return (
    <View style={[{ flex: 1 }, style]}>
      {createElement('iframe', {
        ref: frame,
        src: isAllowed(uri) ? uri : EMPTY,
        title: uri.split('?')[0],
        onLoad: judge,
        style: { flex: 1, border: 0, width: '100%', height: '100%' },
      })}
    </View>
  );
}
