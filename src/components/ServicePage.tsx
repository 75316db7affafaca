import { openAddress } from '@/platform/links';
import type { WebPageProps } from '@/platform/webPage.types';
import { parseJsonText } from '@/utils/jsonText';
import { isOfWebHost, mayPageOpen } from '@/utils/webHost';
import { tellRider } from './tellRider';
import { WebViewScreen } from './WebViewScreen';

export type PageMessage = { messageType?: string; data?: unknown };

const LINK_INTO_THE_APP = /^vovodez:\/\//i;
/** What pages make up for their own frames. */
const MADE_BY_THE_PAGE = /^(about|blob|data):/i;

function mayGoOn({ url }: { url: string }) {
  if (mayPageOpen(url) || MADE_BY_THE_PAGE.test(url)) return true;
  if (LINK_INTO_THE_APP.test(url)) openAddress(url).catch(tellRider);
  return false;
}

type Props = Omit<WebPageProps, 'onMessage' | 'onShouldStartLoadWithRequest' | 'originWhitelist'> & {
  onMessage: (message: PageMessage) => void;
};

/**
 * A page of the service that works with the app. From there the rider may come to pages of others, such as a bank's:
 * those are shown, but what they say doesn't count, and they can open no other app.
 */
export const ServicePage = ({ onMessage, ...page }: Props) => (
  <WebViewScreen
    {...page}
    originWhitelist={['*']}
    onShouldStartLoadWithRequest={mayGoOn}
    onMessage={({ nativeEvent: { data, url } }) => {
      const message = isOfWebHost(url) ? parseJsonText<PageMessage | null>(data, null) : null;
      if (typeof message === 'object' && message !== null) onMessage(message);
    }}
  />
);
