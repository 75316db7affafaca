/*
 * Shows notices through the browser's Notification API and holds planned ones as timers in a map
 * under their ids. An entry stays until its timer fires or it is cancelled, so the keys are the
 * reminders still to come. The permission is read when a notice is shown, not when it is planned.
 */
import type { Authorisation, RemindersModule } from './reminders.types';

const timers = new Map<string, ReturnType<typeof setTimeout>>();

const ANSWERS: Record<string, Authorisation> = { granted: 'authorised', denied: 'denied', default: 'undetermined' };
const answerOf = (permission: NotificationPermission) => ANSWERS[permission] ?? 'undetermined';

export const getAuthorisation: RemindersModule['getAuthorisation'] = async () => answerOf(Notification.permission);

export const requestAuthorisation: RemindersModule['requestAuthorisation'] = async () =>
  answerOf(await Notification.requestPermission());

export const showReminder: RemindersModule['showReminder'] = async ({ id, title = '', body }) => {
  // The tag lets a new notice take the place of an earlier one with the same id.
  if (Notification.permission === 'granted') new Notification(title, { body, tag: id });
};

/** Only while the page is open. */
export const scheduleReminder: RemindersModule['scheduleReminder'] = async ({ at, earlyMs: _, ...reminder }) => {
  // Without this, planning an id again would leave its first timer running, out of reach of a
  // later cancel.
  clearTimeout(timers.get(reminder.id));
  const show = () => {
    timers.delete(reminder.id);
    void showReminder(reminder);
  };
  // For a moment that has passed the delay is negative, and the timer fires as soon as it can.
  timers.set(reminder.id, setTimeout(show, at.getTime() - Date.now()));
};

export const cancelReminder: RemindersModule['cancelReminder'] = async (id) => {
  clearTimeout(timers.get(id));
  timers.delete(id);
};

export const getHeldReminderIds: RemindersModule['getHeldReminderIds'] = async () => [...timers.keys()];

/** The page's title stands in for the app's icon. */
export const setBadge: RemindersModule['setBadge'] = async (count) => {
  // Cuts off the old count before adding the new one: "(2) Rides" becomes "(3) Rides" for 3 and
  // "Rides" for 0.
  document.title = document.title.replace(/^(\(\d+\) )?/, count > 0 ? `(${count}) ` : '');
};
