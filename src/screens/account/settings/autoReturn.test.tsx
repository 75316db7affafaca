/*
 * Flips the switch on the rendered screen against a faked service and checks that it stays on
 * after a save, but falls back to off when the service refuses or can't be reached.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { lostConnection, refusal } from '@/testing/fakeService';
import { openScreen } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { AutoReturnSettingScreen } from './AutoReturnSettingScreen';

test.each([
  ['refused', refusal('X'), false],
  ['unanswered', lostConnection(), false],
  ['saved', {}, true],
])('the switch shows what the service has noted: %s', async (_, answer, isOn) => {
  // Plays the service's storage. Reads get a copy, so a row added later can't change an answer
  // already given.
  const rows: object[] = [];
  await openScreen(<AutoReturnSettingScreen />, {
    answers: {
      'GET user-meta/get-self': () => [...rows],
      'POST user-meta/save-self': (row: object) => {
        if (isOn) rows.push(row);
        return answer;
      },
    },
  });
  await pass(1000);
  fireEvent(screen.getByRole('switch'), 'valueChange', true);
  // Long enough for the save and what follows it to settle, so that the check sees the stored
  // value and not the rider's choice shown meanwhile.
  await pass(20_000);
  expect(screen.getByRole('switch').props.value).toBe(isOn);
});
