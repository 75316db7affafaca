/*
 * Opens both reminder pages with a scooter, an e-motorbike or no machine, presses one button and
 * checks three things: the request written, the screen moved to and the reminders cancelled. The
 * machines come from the store, and the notification platform is mocked.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { Scooter, Vehicle } from '@/models/machine';
import { cancelReminder } from '@/platform/reminders';
import { useMachinesStore } from '@/stores/machinesStore';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { NoviceTutorialReturnScooterReminderScreen } from './NoviceTutorialReturnScooterReminderScreen';
import { NoviceTutorialTempParkReminderScreen } from './NoviceTutorialTempParkReminderScreen';

// Jest lifts this call above the imports, so the screens get the mock when they load.
jest.mock('@/platform/reminders', () => ({
  requestAuthorisation: async () => 'denied',
  // One id of each sort: the return button must cancel the first and leave FORGET_START alone.
  getHeldReminderIds: async () => ['FORGET_RETURN_30', 'FORGET_START'],
  cancelReminder: jest.fn(),
}));

const scooters = [new Scooter({ id: 1, imei: 'S1', accountId: ACCOUNT_ID })];
const vehicles = [new Vehicle({ id: 1, ModemID: 'V1', accountId: ACCOUNT_ID })];
const SCOOTER = 'POST scooter-statuses/update-status';
const VEHICLE = 'POST vehicle-statuses/update-status';

// After the label come screen, button, store contents, request, its commandType and target. The
// same press sends 'lock' for a scooter but 'Off' for an e-motorbike.
test.each([
  ['parks', NoviceTutorialTempParkReminderScreen, '我知道了', { scooters }, SCOOTER, 'lock', S.DASHBOARD_SCREEN],
  ['parks', NoviceTutorialTempParkReminderScreen, '我知道了', { vehicles }, VEHICLE, 'Off', S.DASHBOARD_SCREEN],
  ['rides on', NoviceTutorialTempParkReminderScreen, '繼續騎乘', { scooters }, null, null, S.DASHBOARD_SCREEN],
  [
    'rides on',
    NoviceTutorialReturnScooterReminderScreen,
    '繼續騎乘',
    { scooters },
    SCOOTER,
    'unlock',
    S.DASHBOARD_SCREEN,
  ],
  ['returns', NoviceTutorialReturnScooterReminderScreen, '確認還車', { scooters }, null, null, S.GETTING_BILL_SCREEN],
  ['has no machine', NoviceTutorialReturnScooterReminderScreen, '確認還車', {}, null, null, S.DASHBOARD_SCREEN],
  ['has no machine', NoviceTutorialTempParkReminderScreen, '我知道了', {}, null, null, S.DASHBOARD_SCREEN],
])('on the first ride, a rider who %s', async (_, Reminder, button, machines, command, commandType, target) => {
  // Merged into the store: a row with `{}` sets no machines and relies on both lists being empty.
  useMachinesStore.setState({ ...machines, isAlreadyTakenMachines: true });
  const { writes, bodyOf, moves } = await openScreen(<Reminder />);
  await press(button);
  // Compares the whole list, so a null command means no write at all.
  expect(writes()).toEqual(command ? [command] : []);
  if (command) expect(bodyOf(command)).toMatchObject({ commandType });
  expect(moves).toEqual([[target]]);
  // Holds the calls of this row only if the mock is cleared between rows.
  expect(jest.mocked(cancelReminder).mock.calls.map(([id]) => id)).toEqual(
    button === '確認還車' ? ['FORGET_RETURN_30'] : [],
  );
});
