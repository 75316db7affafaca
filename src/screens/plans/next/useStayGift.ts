/*
 * Combines four queries into the gift a leaving rider may be offered, or else a way to try again.
 * Loading goes before failure: the retry appears only once none of the three required queries is
 * awaited and at least one is still unknown.
 */
import { isAwaited } from '@/hooks/queries/locations';
import { useContractAutoRenewCancelConfig, useRavoOptions } from '@/hooks/queries/queryHooks';
import { useCoupons, useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { stayGiftOf } from '@/models/plan/stayGift';

/** Undefined until it is known: before that every rider seems to have had the gift. */
export function useStayGift() {
  const options = useRavoOptions();
  // Neither awaited nor counted as missing: stayGiftOf gets whatever data the config holds at that
  // moment.
  const { data: config } = useContractAutoRenewCancelConfig();
  const coupons = useCoupons();
  const userCoupons = useUserCoupons();
  const isLoading = isAwaited(options) || isAwaited(coupons) || isAwaited(userCoupons);
  const missing = [options, coupons, userCoupons].filter(({ isKnown }) => !isKnown);
  const isFailed = !isLoading && missing.length > 0;
  const retry = () => {
    // Queries that are already known are left alone.
    for (const { refetch } of missing) void refetch();
  };
  return {
    gift: isLoading || isFailed ? undefined : stayGiftOf(config, coupons.data, userCoupons.data),
    onRetry: isFailed ? retry : undefined,
  };
}
