import { usePlanContracts } from '@/hooks/queries/queryHooks';
import { useEffectContract, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { bindCardOutcome, contractOutcome, redirectionOutcome } from './outcomes';
import { useLanding } from './useLanding';

/** "redirection": any screen that links may open. */
export const RedirectionScreen = () => useLanding(async (_, { param }) => redirectionOutcome(param));

/** "contracts": a ride plan. */
export const ContractRedirectScreen = () =>
  useLanding(async (accountId, { param }) => {
    const [plans] = await Promise.all([
      usePlanContracts.fetch(),
      useUserProfile.fetch(accountId),
      useEffectContract.fetch(accountId),
    ]);
    return contractOutcome(param, plans ?? []);
  });

/** "bind_card_result": back from the card issuer's verification. */
export const BindCardResultRedirectionScreen = () =>
  useLanding(async (accountId, params) => bindCardOutcome(await useUserProfile.fetch(accountId), params));
