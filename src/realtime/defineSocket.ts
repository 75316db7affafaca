import { useEffect } from 'react';
import { OPEN } from './socketConnector';
import { routeFrame, WebSocketSubscribeEvent, WebSocketUnsubscribeEvent } from './socketFrames';
import { type SocketHandle, useWebSocket } from './useWebSocket';

export type SocketHook = (input: { name: string; socketOptions?: SocketOptions }) => SocketHandle;
// biome-ignore lint/suspicious/noExplicitAny: each hook names its own options, and hosts pass them on unread
export type SocketOptions = any;

type Subject = {
  /** Subscribed with every opening, and anew when they change. */
  channels: readonly string[];
  /** By the frame's type. */
  messages: Record<string, (data: never) => void>;
  /** What may have been missed: loaded with every opening and every return to the foreground. */
  reload?: () => unknown;
};

/**
 * A hook that follows one subject over its own socket:
 *
 *     export const useLoanSocket = defineSocket(() => ({
 *       channels: ['loan-changed__any'],
 *       messages: { 'loan-changed__any': (loan: Loan) => useLoanStore.getState().put(loan) },
 *       reload: () => refetchEntries(['loans']),
 *     }));
 */
export function defineSocket(useSubject: (options: SocketOptions) => Subject): SocketHook {
  return ({ name, socketOptions }) => {
    const { channels, messages, reload } = useSubject(socketOptions);
    const handle = useWebSocket({
      name,
      onOpenAsync: reload,
      onAppActiveAsync: reload,
      onMessage: ({ data }) => routeFrame(data, messages as Record<string, (data: unknown) => void>),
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
