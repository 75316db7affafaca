import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** First steps and tutorials. */
export const onboardingScreens: ScreenLoaders = {
  [S.REQUEST_PERMISSIONS_SCREEN]: () =>
    import('./RequestPermissionsScreen').then((module) => module.RequestPermissionsScreen),
  [S.ONBOARD_INVESTIGATION_SCREEN]: () =>
    import('./OnboardInvestigationScreen').then((module) => module.OnboardInvestigationScreen),
  [S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN]: () =>
    import('./reminders/NoviceTutorialTempParkReminderScreen').then(
      (module) => module.NoviceTutorialTempParkReminderScreen,
    ),
  [S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN]: () =>
    import('./reminders/NoviceTutorialReturnScooterReminderScreen').then(
      (module) => module.NoviceTutorialReturnScooterReminderScreen,
    ),
};
