import { useCallback, useEffect, useRef, useState } from 'react';
import { EnvConfig } from '@/constants/environment';
import { resolveHost } from '@/platform/hosts';
import { SocketConnector } from '@/realtime/socketConnector';
import { useLatest } from '@/utils/useLatest';

type Handlers = { onOpen?: () => void; onMessage?: (event: MessageEvent) => void; onClose?: () => void };

/**
 * Waits for the confirmation of a mailed link. Nobody is signed in yet, so the socket needs no token and follows
 * nothing but this address.
 */
export function useLoginWebSocket(email: string, handlers: Handlers = {}) {
  const [isClosed, setIsClosed] = useState(true);
  const connector = useRef<SocketConnector | null>(null);
  const latest = useLatest(handlers);

  useEffect(() => {
    if (!email) return;
    const own = new SocketConnector('login');
    connector.current = own;
    own.initSocket({
      url: `${resolveHost(EnvConfig.NEST_WS_HOST ?? '', 'ws')}/?subscribe=login__${encodeURIComponent(email)}`,
      onOpen: () => {
        setIsClosed(false);
        latest.current.onOpen?.();
      },
      onMessage: (event) => latest.current.onMessage?.(event),
      onClose: () => {
        if (connector.current !== own) return;
        setIsClosed(true);
        latest.current.onClose?.();
      },
    });
    return () => {
      // Nobody waits any more: its end is no news.
      connector.current = null;
      own.close();
    };
  }, [email]);

  const close = useCallback(() => connector.current?.close(), []);
  return { isClosed, close };
}
