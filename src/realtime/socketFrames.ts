import { stagingLogTracking } from '@/utils/stagingLog';

// The form of these two frames is the service's own. It stands here once.
export const WebSocketSubscribeEvent = (channel: string) => ({ event: 'subscribe', data: channel });
export const WebSocketUnsubscribeEvent = (channel: string) => ({ event: 'unsubscribe', data: channel });

/** Keeps proxies on the way from closing a quiet connection. */
export const keepAlive = { event: 'message' };

type Handler = (data: unknown) => void;
/** By the frame's type; "update-email__" serves every type that begins so. Or one for all, which goes by the data. */
export type Handlers = Record<string, Handler> | Handler;

function handlerOf(type: unknown, handlers: Handlers) {
  if (typeof handlers === 'function') return handlers;
  if (typeof type !== 'string') return undefined;
  const name = Object.keys(handlers).find((key) => key === type || (key.endsWith('__') && type.startsWith(key)));
  return name === undefined ? undefined : handlers[name];
}

/** Hands an inbound frame {type, data} to its handler. Anything else, broken frames too, changes nothing. */
export function routeFrame(text: unknown, handlers: Handlers) {
  let frame: { type?: unknown; data?: unknown } | null;
  try {
    frame = JSON.parse(String(text));
  } catch {
    // Not a frame of ours: a proxy's greeting, or half a message.
    return;
  }
  if (typeof frame?.data !== 'object' || frame.data === null) return;
  try {
    handlerOf(frame.type, handlers)?.(frame.data);
  } catch {
    // Data that its handler can't read is a broken frame too; outside a render an error would end the app.
    stagingLogTracking('unreadable frame', frame.type);
  }
}
