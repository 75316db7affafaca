/** A message as the push service delivers it. `data.notificationId` names the rider's notification. */
export type PushMessage = {
  messageId?: string;
  notification?: { title?: string; body?: string };
  data?: Record<string, unknown>;
};

export type PushModule = {
  /** The token to which this device's messages are sent; null where there is none. */
  getPushToken(): Promise<string | null>;
  /** Ends the messages to this device. Whoever asks for a token from now on gets a new one. */
  deletePushToken(): Promise<void>;
  /** Messages that arrive while the app is shown. Others are the system's to show. */
  onForegroundMessage(listener: (message: PushMessage) => void): void;
  /** The message whose notice started the app, or null. Each tap on a notice is told once, here or below. */
  getOpeningMessage(): Promise<PushMessage | null>;
  /** Messages whose notice brings the app back from the background. */
  onMessageOpened(listener: (message: PushMessage) => void): () => void;
};
