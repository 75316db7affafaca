import { type ReactNode, useEffect } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { NavigationService } from '@/navigation/NavigationService';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { isReportOpen } from '@/navigation/useGoToQuestionReport';
import { holdBackKey } from '@/platform/backKey';
import { useAppActive } from '@/services/useAppActive';
import { useUserStore } from '@/stores/userStore';
import { setQuestionReportOpener } from '@/utils/location';

type Props = { children: ReactNode };

/**
 * The way back is the app's own: the hardware key would leave a ride or a payment half done. It lies round the navigation
 * container, which listens too: who listens last is asked first.
 */
export function DisableAndroidBack({ children }: Props) {
  useEffect(holdBackKey, []);
  return children;
}

/** Hands the root's navigation to code outside components. */
export function SetCustomNavigationServices({ children }: Props) {
  const navigation = useAppNavigation();
  NavigationService.setContainer(navigation);
  useEffect(() => {
    setQuestionReportOpener(() => {
      if (!isReportOpen()) NavigationService.push(ScreenNames.QUESTION_REPORT_SCREEN);
    });
  }, []);
  return children;
}

/** Each stay in the foreground records the rider's position once. */
export function DetectAppActive({ children }: Props) {
  useAppActive({ onAppActivated: () => useUserStore.setState({ isAlreadyRecordedLocationWhenActive: false }) });
  return children;
}
