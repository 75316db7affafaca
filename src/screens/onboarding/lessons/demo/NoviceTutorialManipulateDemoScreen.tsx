/*
 * Runs the riding demo as a lesson: finishing hands over LESSONS.DEMO, while leaving puts the
 * dashboard in this screen's place, so the demo doesn't stay beneath it.
 */
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { LESSONS } from '../chain';
import { useFinishLesson } from '../useFinishLesson';
import { RidingDemo } from './RidingDemo';

/** The first lesson of a new member. */
export function NoviceTutorialManipulateDemoScreen() {
  const { replace } = useAppNavigation();
  const finish = useFinishLesson();
  return (
    <RidingDemo
      bar={LESSONS.DEMO.bar}
      onFinish={() => finish(LESSONS.DEMO)}
      onLeave={() => replace(ScreenNames.DASHBOARD_SCREEN)}
    />
  );
}
