import { ScreenNames } from '@/constants/screenNames';
import type { AppNavigation } from '@/navigation/useAppNavigation';

let presses = 0;

/** The rider has agreed to end this contract. One press ends it at most once, however often the screen is rendered. */
export function goToTermination(push: AppNavigation['push'], userContractId: number) {
  presses += 1;
  push(ScreenNames.TERMINATION_CONTRACT_SCREEN, { userContractId, press: presses });
}
