import { useLocationSettings } from '@/hooks/queries/queryHooks';
import {
  useRavoLifeCircleAdvertisements,
  useUserAwardRavoLifeCircleAdvertisementCouponLogs,
} from '@/hooks/queries/userQueryHooks';
import { useNearestLocationKey } from '@/hooks/useNearestLocationKey';
import {
  RavoLifeCircleAdvertisement,
  UserAwardRavoLifeCircleAdvertisementCouponLogs,
} from '@/models/lifeCircleAdvertisement';

/** The offers that run now where the rider is; undefined while none could be read. */
export function useNearestLocationRavoLifeCircleAdvertisements() {
  const { data: records, isLoading, isFetching, refetch } = useRavoLifeCircleAdvertisements();
  const { locationKey, isLoading: isLocating } = useNearestLocationKey();
  const { refetch: reloadLocations } = useLocationSettings();
  // The rider is somewhere, but the locations were not read: the offers of his own are missing.
  const isIncomplete = locationKey === null;
  const data = records
    ?.map((record) => new RavoLifeCircleAdvertisement(record))
    .filter((offer) => offer.isAvailable && offer.locationIncludes(locationKey));
  const reload = () => {
    if (isIncomplete) void reloadLocations();
    void refetch();
  };
  return { data, isIncomplete, isLoading: isLoading || isLocating, isFetching: isFetching || isLocating, reload };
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
    hasFailed: !offers.data || offers.isIncomplete,
    reload: offers.reload,
  };
}
