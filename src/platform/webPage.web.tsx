import { createElement, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useLatest } from '@/utils/useLatest';
import type { WebPageProps } from './webPage.types';

/** A frame. It can neither send headers nor run scripts in a page that is not the app's own. */
export function WebPage({ source, style, onLoad, onMessage, onShouldStartLoadWithRequest }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const tell = useLatest(onMessage);

  useEffect(() => {
    const receive = ({ source: sender, origin, data }: MessageEvent) => {
      if (sender !== frame.current?.contentWindow || typeof data !== 'string') return;
      tell.current?.({ nativeEvent: { data, url: origin } });
    };
    window.addEventListener('message', receive);
    return () => window.removeEventListener('message', receive);
  }, []);

  const isAllowed = onShouldStartLoadWithRequest?.({ url: source.uri }) ?? true;
  return (
    <View style={[{ flex: 1 }, style]}>
      {createElement('iframe', {
        ref: frame,
        src: isAllowed ? source.uri : 'about:blank',
        title: source.uri.split('?')[0],
        onLoad,
        style: { flex: 1, border: 0, width: '100%', height: '100%' },
      })}
    </View>
  );
}
