import { stagingLogTracking } from '@/utils/stagingLog';

type SocketEvents = {
  onOpen?: (socket: WebSocket, event: Event) => void;
  onMessage?: (event: MessageEvent) => void;
  onClose?: (socket: WebSocket, event: CloseEvent) => void;
};

export const OPEN = 1;
export const CLOSED = 3;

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
    socket.onopen = (event) => whileCurrent(() => onOpen?.(socket, event));
    socket.onmessage = (event) => whileCurrent(() => onMessage?.(event));
    socket.onclose = (event) => whileCurrent(() => onClose?.(socket, event));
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
