import { stagingLogTracking } from '@/utils/stagingLog';

type SocketEvents = {
  onOpen?: () => void;
  onMessage?: (event: MessageEvent) => void;
  onClose?: () => void;
};

export const OPEN = 1;
export const CLOSED = 3;
/** A socket that neither opens nor fails, as on a dying line, counts as closed. */
const CONNECTS_WITHIN_MS = 15_000;

/** One platform socket at a time. */
export class SocketConnector {
  socket: WebSocket | null = null;

  constructor(readonly name: string) {}

  initAuthorizeSocket({ url, token, ...events }: SocketEvents & { url: string; token?: string | null }) {
    return token ? this.initSocket({ url: `${url}/?token=${token}`, ...events }) : null;
  }

  initSocket({ url, onOpen, onMessage, onClose }: SocketEvents & { url: string }) {
    const socket = new WebSocket(url);
    this.socket = socket;
    // A socket that has been replaced has nothing to say any more.
    const whileCurrent = (tell: () => void) => {
      if (this.socket === socket) tell();
    };
    const giveUp = setTimeout(() => {
      whileCurrent(() => {
        this.socket = null;
        onClose?.();
      });
      socket.close();
    }, CONNECTS_WITHIN_MS);
    socket.onopen = () => {
      clearTimeout(giveUp);
      whileCurrent(() => onOpen?.());
    };
    socket.onmessage = (event) => whileCurrent(() => onMessage?.(event));
    socket.onclose = () => {
      clearTimeout(giveUp);
      whileCurrent(() => onClose?.());
    };
    return socket;
  }

  /** Drops the text unless the socket is open. */
  send(text: string) {
    if (this.socket?.readyState !== OPEN) return;
    try {
      this.socket.send(text);
    } catch {
      // It is closing this moment; whoever sends again after the next opening repeats what matters.
      stagingLogTracking({ readyState: this.socket.readyState });
    }
  }

  close() {
    this.socket?.close();
  }
}
