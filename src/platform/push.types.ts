/** A message as the push service delivers it. `data.notificationId` names the rider's notification. */
export type PushMessage = {
  notification?: { title?: string; body?: string };
  data?: Record<string, unknown>;
};

export type PushModule = {
  /** The token to which this device's messages are sent; null where there is none. */
  getPushToken(): Promise<string | null>;
  /** Messages that arrive while the app is shown. Others are the system's to show. */
  onForegroundMessage(listener: (message: PushMessage) => void): void;
  /** The message whose notice started the app, or null. */
  getOpeningMessage(): Promise<PushMessage | null>;
  /** Messages whose notice brings the app back from the background. */
  onMessageOpened(listener: (message: PushMessage) => void): () => void;
};
