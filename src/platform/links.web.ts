import type { LinksModule } from './links.types';

export const openAddress: LinksModule['openAddress'] = async (address) => {
  // The system of a phone hands the app's own links back to it.
  if (/^vovodez:/i.test(address)) {
    window.postMessage({ link: address }, window.location.origin);
    return;
  }
  // With `noopener` the browser never tells whether it has blocked the window.
  const page = window.open(address, '_blank');
  if (page) page.opener = null;
  else if (/^https?:/i.test(address)) throw new Error('The browser has blocked the window.');
};

/** A browser keeps a site's permissions behind its own buttons; no page can open them. */
export const openAppSettings: LinksModule['openAppSettings'] = async () => {
  throw new Error('The browser has no settings page to open.');
};

/** The browser knows no link scheme: a link comes as `?link=` when the page loads, or as a message to the page. */
export const getInitialLink: LinksModule['getInitialLink'] = async () => {
  const address = new URL(window.location.href);
  const link = address.searchParams.get('link');
  address.searchParams.delete('link');
  if (link !== null) window.history.replaceState(window.history.state, '', address);
  return link;
};

export const onLink: LinksModule['onLink'] = (listener) => {
  const receive = ({ origin, data }: MessageEvent) => {
    if (origin === window.location.origin && typeof data?.link === 'string') listener(data.link);
  };
  window.addEventListener('message', receive);
  return () => window.removeEventListener('message', receive);
};
