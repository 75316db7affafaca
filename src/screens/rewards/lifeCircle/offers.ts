import {
  useRavoLifeCircleAdvertisements,
  useUserAwardRavoLifeCircleAdvertisementCouponLogs,
} from '@/hooks/queries/userQueryHooks';
import {
  RavoLifeCircleAdvertisement,
  UserAwardRavoLifeCircleAdvertisementCouponLogs,
} from '@/models/lifeCircleAdvertisement';
import { useNearestLocationKey } from '@/screens/onboarding/useNearestLocationKey';

/** The offers that run now where the rider is; undefined while none could be read. */
export function useNearestLocationRavoLifeCircleAdvertisements() {
  const { data: records, isLoading, isFetching, refetch } = useRavoLifeCircleAdvertisements();
  const { locationKey, isLoading: isLocating } = useNearestLocationKey();
  const data = records
    ?.map((record) => new RavoLifeCircleAdvertisement(record))
    .filter((offer) => offer.isAvailable && offer.locationIncludes(locationKey));
  return { data, isLoading: isLoading || isLocating, isFetching: isFetching || isLocating, refetch };
}

/** One of them, and whether the rider has used it up. */
export function useOffer(id: unknown) {
  const offers = useNearestLocationRavoLifeCircleAdvertisements();
  const used = useUserAwardRavoLifeCircleAdvertisementCouponLogs();
  const offer = offers.data?.find((candidate) => candidate.id === id);
  const isUsed =
    offer !== undefined &&
    new UserAwardRavoLifeCircleAdvertisementCouponLogs(used.data).isAwardedAdvertisementCoupon(offer.id);
  return {
    offer,
    isUsed,
    isLoading: offers.isLoading || used.isLoading,
    isCheckingUse: used.isFetching,
    hasFailed: !offers.data,
    reload: offers.refetch,
  };
}
