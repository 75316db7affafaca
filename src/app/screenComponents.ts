import type { ScreenLoaders } from '@/navigation/screenLoaders';
import { accountScreens } from '@/screens/account/screens';
import { checkoutScreens } from '@/screens/checkout/screens';
import { dashboardScreens } from '@/screens/dashboard/screens';
import { helpScreens } from '@/screens/help/screens';
import { historyScreens } from '@/screens/history/screens';
import { jobsScreens } from '@/screens/jobs/screens';
import { landingScreens } from '@/screens/landing/screens';
import { onboardingScreens } from '@/screens/onboarding/screens';
import { passportScreens } from '@/screens/passport/screens';
import { plansScreens } from '@/screens/plans/screens';
import { rentalScreens } from '@/screens/rental/screens';
import { rewardsScreens } from '@/screens/rewards/screens';

/** Every feature's screens. */
export const screenComponents: Required<ScreenLoaders> = {
  ...accountScreens,
  ...landingScreens,
  ...dashboardScreens,
  ...rentalScreens,
  ...checkoutScreens,
  ...plansScreens,
  ...historyScreens,
  ...rewardsScreens,
  ...passportScreens,
  ...onboardingScreens,
  ...helpScreens,
  ...jobsScreens,
};
