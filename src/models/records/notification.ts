/** One notification of the rider. Marking it read takes `notificationId`, not `id`. */
export type NotificationRecord = {
  id: number;
  notificationId: number;
  subject?: string | null;
  subtitle?: string | null;
  publishDate?: string | null;
  /** JSON text of `NotificationDeepLink`. */
  deepLink?: string | null;
  haveRead?: boolean | number | null;
  mobileNotified?: boolean | number | null;
  mobileNotifyWhilePublish?: boolean | number | null;
  tag?: string | null;
  createdAt: string;
};

export type ScreenDestination = { name: string; params?: Record<string, unknown> };
/** Type "screen" leads to a screen of the app, "link" to an address outside. */
export type NotificationDeepLink = { type?: string; destination?: ScreenDestination | string };
