/*
 * Shows slides to new riders and decides where to go when they skip or reach the end. The slides
 * after registration lead to the dashboard either way. Those before a first rental go on to the
 * screen named in the route, if there is such a screen; both kinds of machine share one component
 * for this and differ only in their slides.
 */
import CarouselPage, { type CarouselPageItem } from '@/components/CarouselPage';
import { ScreenNames } from '@/constants/screenNames';
import { isScreenName } from '@/navigation/linkRules';
import type { NoParams, PlainScreenName, ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWayBack } from '../lessons/useLessonHeader';
import { APP_SLIDES, SCOOTER_SLIDES, VEHICLE_SLIDES } from './slides';

type FromScreen = { /** Where to go on when the rider skips or has seen all. */ fromScreen?: string | null };

/**
 * Adds these screens to the shared interface by declaration merging. ScreenProps finds the
 * parameters by key, so a key must equal the screen's name.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    TEACHING_AFTER_REGISTERED: NoParams;
    TEACHING_FOR_FIRST_TIME_RENT_SCOOTER: FromScreen;
    TEACHING_FOR_FIRST_TIME_RENT_VEHICLE: FromScreen;
  }
}

export function TeachingAfterRegisteredScreenContainer() {
  const { push } = useAppNavigation();
  const goToMap = () => push(ScreenNames.DASHBOARD_SCREEN);
  return (
    <CarouselPage
      carouselList={APP_SLIDES}
      isCircleImage
      isTopLeftButton={false}
      onPressTopRightButton={goToMap}
      onPressBottomButton={(index) => {
        // The button is pressed on earlier slides too; only the last one, index 3 of four, leaves.
        if (index === APP_SLIDES.length - 1) goToMap();
      }}
    />
  );
}

function FirstRent({ slides, fromScreen }: { slides: readonly CarouselPageItem[]; fromScreen: unknown }) {
  const { push } = useAppNavigation();
  const goBack = useWayBack();
  // Links bring it too, and anybody can write one.
  const next = isScreenName(fromScreen) ? (fromScreen as PlainScreenName) : null;
  return (
    <CarouselPage
      carouselList={slides}
      onPressTopRightButton={() => (next ? push(next) : goBack())}
      onPressBottomButton={(index) => {
        // Without a valid name the end leads to the dashboard, while skipping goes back.
        if (index === slides.length - 1) push(next ?? ScreenNames.DASHBOARD_SCREEN);
      }}
    />
  );
}

export const TeachingForFirstTimeRentScooterScreenContainer = ({
  route,
}: ScreenProps<'TEACHING_FOR_FIRST_TIME_RENT_SCOOTER'>) => (
  <FirstRent slides={SCOOTER_SLIDES} fromScreen={route.params?.fromScreen} />
);

export const TeachingForFirstTimeRentVehicleScreenContainer = ({
  route,
}: ScreenProps<'TEACHING_FOR_FIRST_TIME_RENT_VEHICLE'>) => (
  <FirstRent slides={VEHICLE_SLIDES} fromScreen={route.params?.fromScreen} />
);
