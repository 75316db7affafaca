import { useEffect, useRef } from 'react';
import { WebView } from 'react-native-webview';
import type { WebPageProps } from './webPage.types';

/** Android first reports a failed load as finished, then as failed. */
const UNTIL_FAILURE_MS = 100;

const ignore = () => {};

export function WebPage({ onLoad, onError, onMessage = ignore, ...props }: WebPageProps) {
  const finish = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(finish.current), []);

  return (
    <WebView
      {...props}
      // Without one, iOS runs no `injectedJavaScript`, and a page that speaks to the app breaks off there.
      onMessage={onMessage}
      onLoad={() => {
        clearTimeout(finish.current);
        finish.current = setTimeout(() => onLoad?.(), UNTIL_FAILURE_MS);
      }}
      onError={
        onError &&
        ((event) => {
          clearTimeout(finish.current);
          // Whoever hears of it says so in the app's words. The library would cover the page with its own.
          event.preventDefault();
          onError();
        })
      }
    />
  );
}
