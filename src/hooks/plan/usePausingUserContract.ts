import { useUserStore } from '@/stores/userStore';
import { useUserResumeContractMeta } from '../queries/userMeta';

/** The pause that the rider has asked for: which contract goes on afterwards, from when, with which coupon. */
export function usePausingUserContract() {
  const { data: pausingUserContract, refetch } = useUserResumeContractMeta(useUserStore(({ user }) => user.id));
  return { isPausingUserContract: !!pausingUserContract.contractId, pausingUserContract, refetch };
}
