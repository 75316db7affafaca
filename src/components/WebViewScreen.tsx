import { WebPage } from '@/platform/webPage';
import type { WebPageProps } from '@/platform/webPage.types';

/** Lays the page out at the phone's width and keeps it from being zoomed. */
const FIT_TO_WIDTH = `
  const meta = document.createElement('meta');
  meta.name = 'viewport';
  meta.content = 'width=device-width, initial-scale=1, maximum-scale=0.99, user-scalable=0';
  document.head.appendChild(meta);
  true;
`;

export const WebViewScreen = (props: WebPageProps) => <WebPage injectedJavaScript={FIT_TO_WIDTH} {...props} />;
