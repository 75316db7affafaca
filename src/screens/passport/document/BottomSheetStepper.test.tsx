/*
 * Presses through a stepper of two pages and checks which step the second page was last told is
 * the current one.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Pressable, Text } from 'react-native';
import { openScreen, press } from '@/testing/openScreen';
import { BottomSheetStepper, type Step } from './BottomSheetStepper';

test('a page that slides away turns no other page', async () => {
  const shown = jest.fn();
  const photo: Step = ({ onNext, onPrev }) => (
    <>
      <Pressable role="button" onPress={onNext}>
        <Text>upload</Text>
      </Pressable>
      <Pressable role="button" onPress={onPrev}>
        <Text>again</Text>
      </Pressable>
    </>
  );
  // Draws nothing and records the step of each render. All pages render at once, so it gets 0
  // first and 1 after the turn.
  const upload: Step = ({ currentStep }) => {
    shown(currentStep);
    return null;
  };
  await openScreen(<BottomSheetStepper steps={[photo, upload]} />);
  const again = screen.getByRole('button', { name: 'again' });
  await press('upload');
  fireEvent.press(again);
  expect(shown).toHaveBeenLastCalledWith(1);
});
