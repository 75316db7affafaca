import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { RidingDemo } from './RidingDemo';

/** The riding lesson for whoever looks it up in the help centre. */
export function ScooterRideTutorialScreen() {
  const { replace } = useAppNavigation();
  const goBackToHelp = () => replace(ScreenNames.HELP_CENTER_SCREEN);
  return <RidingDemo onFinish={goBackToHelp} onLeave={goBackToHelp} />;
}
