/*
 * Checks the teaching of the new scooter model at two levels. The table asks isInstructionDue
 * directly, with a record put into storage beforehand, while the later tests draw the instruction
 * itself, walk to its last page and leave it by one of two buttons. Giving the machine back must
 * also write the record that the table reads.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Scooter, Vehicle } from '@/models/machine';
import { storage } from '@/platform/storage';
import { openScreen, press } from '@/testing/openScreen';
import { NewScooterModelInstruction } from './NewScooterModelInstruction';
import { isInstructionDue } from './newScooterModel';

const wgt = new Scooter({ id: 1, VehicleModel: 'wgt' });
test.each([
  ['the new model, never taught', wgt, null, true],
  ['recorded as not taught', wgt, '{"recorded":false}', true],
  ['taught', wgt, '{"recorded":true}', false],
  ['an unreadable record', wgt, 'x', false],
  ['another model', new Scooter({ id: 1, VehicleModel: 'c5' }), null, false],
  ['an e-motorbike', new Vehicle({ id: 1, VehicleModel: 'wgt' }), null, false],
])('%s', async (_case, machine, record, isDue) => {
  // Null writes nothing, as on a phone without a record; 'x' makes JSON.parse throw, and that
  // counts as taught.
  if (record) await storage.setItem('rent_wgt', record);
  expect(await isInstructionDue(machine)).toBe(isDue);
});

const RIDES = 'GET rental-logs/get-rental-logs-by-account';
const open = async (rides = 2) => {
  const onClose = jest.fn();
  const opened = await openScreen(<NewScooterModelInstruction onClose={onClose} />, {
    answers: { [RIDES]: Array(rides).fill({}) },
  });
  for (const button of ['立即查看', '下一步', '下一步']) await press(button);
  return { ...opened, onClose };
};

test('riding on wants the tick', async () => {
  const { onClose } = await open();
  expect(screen.getByRole('button', { name: '開始騎乘' })).toBeDisabled();
  const tick = () => screen.getByTestId(/^modal_NEW_SCOOTER_MODEL_INSTRUCTION_select/);
  expect(tick()).not.toBeChecked();
  fireEvent.press(tick());
  expect(tick()).toBeChecked();
  await press('開始騎乘');
  expect(onClose).toHaveBeenCalledTimes(1);
});

test.each([
  [1, 'NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN'],
  [2, 'GETTING_BILL_SCREEN'],
])('giving it back at once, on ride %i, leads to %s and is remembered', async (rides, target) => {
  // The length of the answered list picks the target, since its entries are empty: one ride leads
  // to the tutorial's reminder, two straight to the bill.
  const { moves } = await open(rides);
  await press('再想想！先還車');
  expect(moves).toEqual([[target]]);
  expect(await storage.getItem('rent_wgt')).toBe('{"recorded":true}');
});
