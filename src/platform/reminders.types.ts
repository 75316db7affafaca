/** A notice with an id replaces an earlier one with the same id. */
type Reminder = { id: string; title?: string; body?: string };

export type Authorisation = 'authorised' | 'provisional' | 'denied' | 'undetermined';

export type RemindersModule = {
  showReminder(reminder: Reminder): Promise<void>;
  /** `earlyMs`: how much sooner it is planned on phones that may bring it minutes late. */
  scheduleReminder(reminder: Reminder & { at: Date; earlyMs?: number }): Promise<void>;
  cancelReminder(id: string): Promise<void>;
  /** Of those that are scheduled and have not been shown yet. */
  getHeldReminderIds(): Promise<string[]>;
  /** The number on the app's icon; 0 removes it. */
  setBadge(count: number): Promise<void>;
  getAuthorisation(): Promise<Authorisation>;
  /** Asks the rider, once; later it answers what was chosen. */
  requestAuthorisation(): Promise<Authorisation>;
};
