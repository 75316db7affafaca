import { useCallback, useEffect, useMemo, useState } from 'react';
import { cancelEntries } from '@/api/queryClient';
import { INITIAL_COORDINATE } from '@/constants/app';
import { useJobs } from '@/hooks/queries/jobs';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { AccountPassportApply } from '@/models/accountPassportApply';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { isPositionMissing } from '@/utils/location';
import { useLatest } from '@/utils/useLatest';
import { BEFORE_SEARCH, createJobSearch } from './jobSearch';

/** Where the rider is, and where the map and the search start: there, or in the middle of the town. */
function useUserPosition() {
  const { data: fix, refetch } = useGeoLocation();
  const [isLocated, setIsLocated] = useState(false);
  useEffect(() => {
    const begin = () => setIsLocated(true);
    refetch().then(begin);
    // Whoever has waited in vain before soon begins in the middle of the town.
    if (isPositionMissing()) setTimeout(begin, 5000);
  }, [refetch]);

  const { latitude: userLatitude, longitude: userLongitude } = fix?.coords ?? {};
  const userPosition = useMemo(
    () => ({
      userLatitude,
      userLongitude,
      latitude: userLatitude || INITIAL_COORDINATE.latitude,
      longitude: userLongitude || INITIAL_COORDINATE.longitude,
    }),
    [userLatitude, userLongitude],
  );
  return { userPosition, isLocated };
}

/**
 * The offers around the rider for the filter of the moment. `isReady`: whatever the filter needs is known, above all
 * the rider's school.
 */
export function useJobsFetchStore(isReady: boolean, passport: AccountPassportApply) {
  const { userPosition, isLocated } = useUserPosition();
  const place = useLatest(userPosition);
  const [state, setState] = useState(BEFORE_SEARCH);
  const [search] = useState(() => {
    let centre = place.current;
    return createJobSearch({
      fetchPage: async (page, isRepeated) => {
        // All pages of a search are about one place, though the rider's may become known meanwhile.
        if (page === 1) centre = place.current;
        const request = { lat: centre.latitude, lon: centre.longitude, page };
        // A load that runs under this number is for an earlier search.
        await cancelEntries(useJobs.key(request));
        return isRepeated ? useJobs.fetchQuietly(request) : useJobs.fetch(request);
      },
      onChange: setState,
    });
  });

  const { isValidAccountPassport: isStudent, school, department } = passport;
  // Before the search begins, which may be in the same render.
  useEffect(() => {
    if (isStudent) useJobFilterStore.getState().setJobFilterSchoolInfo(school, department);
  }, [isStudent, school, department]);

  const canSearch = isReady && isLocated;
  useEffect(() => {
    if (!canSearch) return;
    search.start();
    return search.stop;
  }, [canSearch, search]);

  const refetchJobs = useCallback(() => {
    // Until then the first search is still to come.
    if (canSearch) search.start();
  }, [canSearch, search]);

  return { ...state, userPosition, isLocated, refetchJobs, loadFetchedJobs: search.reveal };
}
