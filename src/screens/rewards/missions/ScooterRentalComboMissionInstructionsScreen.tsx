/*
 * Leads through the introduction slides and takes the missions when the button on the last one is
 * pressed. Only a successful request opens the mission screen; a failed one is told to the rider,
 * who stays here and can press again. The second button leaves for the dashboard without taking
 * anything.
 */
import { useEffect } from 'react';
import CarouselPage from '@/components/CarouselPage';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useTakeMissions } from '@/hooks/mutations/mutationHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';
import { INSTRUCTION_SLIDES } from './instructionSlides';

/** What the missions are about. Whoever reads to the end has begun them. */
export function ScooterRentalComboMissionInstructionsScreen() {
  const { push } = useAppNavigation();
  const { mutate, isLoading } = useTakeMissions();
  useLoadingWhile(isLoading);
  useEffect(() => useFirstRentalProcessStore.getState().clearEnterAfterFirstRentalProcess(), []);

  const begin = () => {
    // A press while the request is still running must not send another.
    if (isLoading) return;
    mutate(undefined, {
      onSuccess: () => push(ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_SCREEN),
      onError: tellRider,
    });
  };
  return (
    <CarouselPage
      carouselList={INSTRUCTION_SLIDES}
      topRightButtonContent={null}
      onPressBottomButton={(index) => {
        // With six slides only index 5 begins the missions; on the others this handler does
        // nothing.
        if (index === INSTRUCTION_SLIDES.length - 1) begin();
      }}
      onPressSecondBottomButton={() => push(ScreenNames.DASHBOARD_SCREEN)}
    />
  );
}
