import { stagingLogTracking } from '@/utils/stagingLog';

// The form of these two frames is the service's own. It stands here once.
export const WebSocketSubscribeEvent = (channel: string) => ({ event: 'subscribe', data: channel });
export const WebSocketUnsubscribeEvent = (channel: string) => ({ event: 'unsubscribe', data: channel });

/** Keeps proxies on the way from closing a quiet connection. */
export const keepAlive = { event: 'message' };

type Handlers = Record<string, (data: unknown) => void>;

/**
 * Hands an inbound frame {type, data} to the handler of its type; "efence-status__" serves every type that begins so.
 * Anything else, broken frames too, changes nothing.
 */
export function routeFrame(text: unknown, handlers: Handlers) {
  let frame: { type?: unknown; data?: unknown } | null;
  try {
    frame = JSON.parse(String(text));
  } catch {
    // Not a frame of ours: a proxy's greeting, or half a message.
    return;
  }
  const type = frame?.type;
  if (typeof type !== 'string' || typeof frame?.data !== 'object' || frame.data === null) return;
  const name =
    type in handlers ? type : Object.keys(handlers).find((key) => key.endsWith('__') && type.startsWith(key));
  try {
    if (name) handlers[name]?.(frame.data);
  } catch {
    // Data that its handler can't read is a broken frame too; outside a render an error would end the app.
    stagingLogTracking('unreadable frame', type);
  }
}
