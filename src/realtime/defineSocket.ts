import { useEffect, useState } from 'react';
import { useLatest } from '@/utils/useLatest';
import { type Attempt, Repeater } from './repeater';
import { OPEN } from './socketConnector';
import { type Handlers, routeFrame, WebSocketSubscribeEvent, WebSocketUnsubscribeEvent } from './socketFrames';
import { type SocketHandle, useWebSocket } from './useWebSocket';

export type SocketHook = (input: { name: string; socketOptions?: SocketOptions }) => SocketHandle;
// biome-ignore lint/suspicious/noExplicitAny: each hook names its own options, and hosts pass them on unread
export type SocketOptions = any;

type Subject = {
  /** Subscribed with every opening, and anew when they change. */
  channels: readonly string[];
  /** By the frame's type, or one for all frames. */
  messages: Record<string, (data: never) => void> | ((data: never) => void);
  /**
   * What may have been missed: loaded with every opening and every return to the foreground. As long as the socket stays
   * open nothing else would ask again, so it is repeated until it succeeds.
   */
  reload?: Attempt;
  /** Loads anew when this changes, too. */
  reloadsWith?: unknown;
};

/**
 * A hook that follows one subject over its own socket:
 *
 *     export const useLoanSocket = defineSocket(() => ({
 *       channels: ['loan-changed__any'],
 *       messages: { 'loan-changed__any': (loan: Loan) => useLoanStore.getState().put(loan) },
 *       reload: () => useLoans.fetch().then(() => true, () => false),
 *     }));
 */
export function defineSocket(useSubject: (options: SocketOptions) => Subject): SocketHook {
  return ({ name, socketOptions }) => {
    const { channels, messages, reload, reloadsWith } = useSubject(socketOptions);
    const latestReload = useLatest(reload);
    const [reloader] = useState(() => new Repeater(async (isRepeated) => latestReload.current?.(isRepeated) ?? true));
    useEffect(() => {
      if (reloadsWith !== undefined) reloader.start();
    }, [reloadsWith, reloader]);
    useEffect(() => () => reloader.stop(), [reloader]);

    const handle = useWebSocket({
      name,
      onOpenAsync: () => reloader.start(),
      onAppActiveAsync: () => reloader.start(),
      onMessage: ({ data }) => routeFrame(data, messages as Handlers),
    });

    const { readyState, send } = handle;
    const wanted = channels.join('\n');
    useEffect(() => {
      if (readyState !== OPEN || !wanted) return;
      const subscribed = wanted.split('\n');
      for (const channel of subscribed) send(WebSocketSubscribeEvent(channel));
      return () => {
        for (const channel of subscribed) send(WebSocketUnsubscribeEvent(channel));
      };
    }, [readyState, send, wanted]);
    return handle;
  };
}
