/*
 * Maps the names of the first steps and tutorials to functions that load their screens. Nothing is
 * imported when the table is built: a module is asked for when its function is called, and `then`
 * takes the one component out of its named exports. `satisfies` checks the table against
 * ScreenLoaders and still keeps its exact keys for whoever reads the type.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** First steps and tutorials. */
export const onboardingScreens = {
  // The path has to be written out in each `import()`, because the bundler resolves it while
  // building; it can't be put together from the screen name.
  [S.REQUEST_PERMISSIONS_SCREEN]: () =>
    import('./RequestPermissionsScreen').then((module) => module.RequestPermissionsScreen),
  [S.ONBOARD_INVESTIGATION_SCREEN]: () =>
    import('./OnboardInvestigationScreen').then((module) => module.OnboardInvestigationScreen),
  [S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN]: () =>
    import('./lessons/demo/NoviceTutorialManipulateDemoScreen').then(
      (module) => module.NoviceTutorialManipulateDemoScreen,
    ),
  [S.SCOOTER_RIDE_TUTORIAL_SCREEN]: () =>
    import('./lessons/demo/ScooterRideTutorialScreen').then((module) => module.ScooterRideTutorialScreen),
  [S.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN]: () =>
    import('./lessons/NoviceTutorialRideAdviceScreen').then((module) => module.NoviceTutorialRideAdviceScreen),
  [S.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN]: () =>
    import('./lessons/NoviceTutorialVehicleInspectionScreen').then(
      (module) => module.NoviceTutorialVehicleInspectionScreen,
    ),
  [S.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN]: () =>
    import('./lessons/NoviceTutorialForbidRideOutEFenceScreen').then(
      (module) => module.NoviceTutorialForbidRideOutEFenceScreen,
    ),
  // File and export both end in Section here, without the Screen that the key has.
  [S.NOVICE_TUTORIAL_WARNING_SECTION_SCREEN]: () =>
    import('./lessons/NoviceTutorialWarningSection').then((module) => module.NoviceTutorialWarningSection),
  // This loader and the next two share one module. It is evaluated once, and each takes its own
  // container from it.
  [S.TEACHING_AFTER_REGISTERED]: () =>
    import('./teaching/TeachingScreens').then((module) => module.TeachingAfterRegisteredScreenContainer),
  [S.TEACHING_FOR_FIRST_TIME_RENT_SCOOTER]: () =>
    import('./teaching/TeachingScreens').then((module) => module.TeachingForFirstTimeRentScooterScreenContainer),
  [S.TEACHING_FOR_FIRST_TIME_RENT_VEHICLE]: () =>
    import('./teaching/TeachingScreens').then((module) => module.TeachingForFirstTimeRentVehicleScreenContainer),
  [S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN]: () =>
    import('./reminders/NoviceTutorialTempParkReminderScreen').then(
      (module) => module.NoviceTutorialTempParkReminderScreen,
    ),
  // A renamed export shows up here as a type error, since the import is typed by its path.
  [S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN]: () =>
    import('./reminders/NoviceTutorialReturnScooterReminderScreen').then(
      (module) => module.NoviceTutorialReturnScooterReminderScreen,
    ),
} satisfies ScreenLoaders;
