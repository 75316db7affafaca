import { dialogSamples } from '@/components/dialogs/gallery';
import { pageSamples } from '@/components/gallery/pages';
import type { Sample } from '@/components/gallery/sample';
import { kitSamples } from '@/components/gallery/samples';
import { machineSamples } from '@/components/machine/gallery';
import { accountSamples } from '@/screens/account/gallery';
import { checkoutSamples } from '@/screens/checkout/gallery';
import { dashboardSamples } from '@/screens/dashboard/gallery';
import { helpSamples } from '@/screens/help/gallery';
import { historySamples } from '@/screens/history/gallery';
import { jobsSamples } from '@/screens/jobs/gallery';
import { onboardingSamples } from '@/screens/onboarding/gallery';
import { passportSamples } from '@/screens/passport/gallery';
import { plansSamples } from '@/screens/plans/gallery';
import { rentalSamples } from '@/screens/rental/gallery';
import { rewardsSamples } from '@/screens/rewards/gallery';

/** Every component in every state that riders meet, for `npm run look`. */
export const gallerySamples: Sample[] = [
  ...kitSamples,
  ...pageSamples,
  ...machineSamples,
  ...dialogSamples,
  ...accountSamples,
  ...dashboardSamples,
  ...rentalSamples,
  ...checkoutSamples,
  ...plansSamples,
  ...historySamples,
  ...rewardsSamples,
  ...passportSamples,
  ...onboardingSamples,
  ...helpSamples,
  ...jobsSamples,
];
