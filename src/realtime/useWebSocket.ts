import { useEffect, useMemo, useState } from 'react';
import { EnvConfig } from '@/constants/environment';
import { onAppActive } from '@/platform/appState';
import { resolveHost } from '@/platform/hosts';
import { useLatest } from '@/utils/useLatest';
import { CLOSED, OPEN, SocketConnector } from './socketConnector';

export type SocketSubject = {
  name: string;
  onOpenAsync?: () => unknown;
  onMessage?: (event: MessageEvent) => void;
  onAppActiveAsync?: () => unknown;
};

export type SocketHandle = {
  /** Opens the socket with a one-time token; an older socket is closed. */
  init: (token: string | null | undefined) => void;
  /** null until the first opening. */
  readyState: number | null;
  send: (frame: object) => void;
  close: () => void;
};

/** Owns one socket. Handlers are always those of the latest render, so they may read current values. */
export function useWebSocket(subject: SocketSubject): SocketHandle {
  const [connector] = useState(() => new SocketConnector(subject.name));
  // A new object with each event: an attempt that fails before the next render must not pass unseen.
  const [connection, setConnection] = useState({ readyState: null as number | null });
  const latest = useLatest(subject);

  useEffect(() => onAppActive(() => latest.current.onAppActiveAsync?.()), []);

  const actions = useMemo(
    () => ({
      init: (token: string | null | undefined) => {
        connector.close();
        const socket = connector.initAuthorizeSocket({
          url: resolveHost(EnvConfig.NEST_WS_HOST ?? '', 'ws'),
          token,
          onOpen: () => {
            latest.current.onOpenAsync?.();
            setConnection({ readyState: OPEN });
          },
          onMessage: (event) => latest.current.onMessage?.(event),
          onClose: () => setConnection({ readyState: CLOSED }),
        });
        if (socket) setConnection({ readyState: socket.readyState });
      },
      send: (frame: object) => connector.send(JSON.stringify(frame)),
      close: () => connector.close(),
    }),
    [connector],
  );
  return useMemo(() => ({ ...actions, ...connection }), [actions, connection]);
}
