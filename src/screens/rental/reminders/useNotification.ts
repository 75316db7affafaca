import { useEffect, useMemo, useState } from 'react';
import { cancelReminder, getHeldReminderIds, requestAuthorisation, scheduleReminder } from '@/platform/reminders';
import { BatchEventQueue } from './batchEventQueue';
import { type NotificationType, RIDE_REMINDERS, type RideReminder } from './rideReminders';

/** One for all callers: what is cancelled and set up in the same moment reaches the phone in that order. */
const queue = new BatchEventQueue({ waitingTime: 100 });

/** Ids may come back with something of the phone's own around them. */
const heldIdsOf = async ({ id }: RideReminder) => (await getHeldReminderIds()).filter((held) => held.includes(id));

async function schedule(reminder: RideReminder, since: number | null) {
  // One that waits already keeps its time.
  if ((await heldIdsOf(reminder)).length > 0) return;
  const { delayMs, ...notice } = reminder;
  const at = (since ?? Date.now()) + delayMs;
  if (at > Date.now()) await scheduleReminder({ ...notice, at: new Date(at) });
}

async function cancel(reminder: RideReminder) {
  await Promise.all((await heldIdsOf(reminder)).map(cancelReminder));
}

/** The phone's own notices about a booking or a ride. Both actions return at once and ask for no permission. */
export function useNotification(type: NotificationType) {
  const reminders = RIDE_REMINDERS[type];
  if (!reminders) throw new Error('no notification type exist!');

  const [isEnable, setIsEnable] = useState(false);
  useEffect(() => {
    let isShown = true;
    requestAuthorisation().then(
      (answer) => isShown && setIsEnable(answer === 'authorised' || answer === 'provisional'),
      console.warn,
    );
    return () => {
      isShown = false;
    };
  }, []);

  const actions = useMemo(() => {
    const add = (name: string, run: (reminder: RideReminder) => Promise<void>) =>
      queue.addEvent({ name: `${name} ${type}`, event: reminders.map((reminder) => () => run(reminder)) });
    return {
      /** They count from `since`, and without it from now. Those that would be past are left out. */
      setup: (since: number | null = null) => add('set up', (reminder) => schedule(reminder, since)),
      cancel: () => add('cancel', cancel),
    };
  }, [type, reminders]);
  return { ...actions, isEnable };
}
