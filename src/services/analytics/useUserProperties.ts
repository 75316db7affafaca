import { useEffect } from 'react';
import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { readEntry } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { untilNobodyWaits } from '@/hooks/queries/appStart';
import { useGeoLocation, useRentalLogs, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { getPlansWithinContracts } from '@/models/plan/offeredPlans';
import { hasPositionPermission } from '@/platform/position';
import { getAuthorisation } from '@/platform/reminders';
import { getInstalledVersion } from '@/platform/storeVersion';
import { getRunningBundle } from '@/platform/updates';
import { useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';
import { initialAmplitudeTrackCustomEventService } from './analyticsServices';
import {
  contractProperties,
  couponProperties,
  missionProperties,
  passportProperties,
  positionProperties,
  rideProperties,
  surveyProperties,
  type UserProperties,
  type UserPropertyKey,
  type UserPropertyValue,
} from './userProperties';

/**
 * The body of a reply, or nothing. These reads go past the query cache: its failures open dialogs, and no rider waits
 * for this.
 */
const bodyOf = <Body>(request: Promise<{ data: Body }>) =>
  request.then(
    ({ data }) => data ?? undefined,
    () => undefined,
  );

const OF_THE_PHONE: (() => Promise<UserProperties>)[] = [
  async () => ({
    pushPermission: /authorised|provisional/.test(await getAuthorisation()) ? 'granted' : 'notGranted',
  }),
  async () => ({ storeVersion: getInstalledVersion() }),
  // The bundle that came with the app has no label.
  async () => ({ bundleVersion: (await getRunningBundle())?.label }),
];

const OF_THE_RIDER: (() => Promise<UserProperties>)[] = [
  async () => {
    const [contracts, plans, userContracts] = await Promise.all([
      bodyOf(nestApi.getContracts()),
      bodyOf(nestApi.getRidePlans()),
      bodyOf(accountApi.getUserContracts()),
    ]);
    return contractProperties(
      getPlansWithinContracts({ contracts: contracts ?? [], plans: plans ?? [] }),
      userContracts,
    );
  },
  async () =>
    couponProperties(
      ...(await Promise.all([bodyOf(accountApi.getUserCoupons()), bodyOf(nestApi.getAccountTransactionLogs())])),
    ),
  async () => missionProperties(await bodyOf(accountApi.getUserFlexibleMission())),
  async () => {
    const rows = await bodyOf(accountApi.getUserMeta());
    return surveyProperties(
      parseJsonText(rows?.find(({ metaKey }) => metaKey === USER_META_KEYS.CORE_INFO)?.metaValue, {}),
    );
  },
  async () => passportProperties([(await bodyOf(accountApi.getSelfApply())) ?? []].flat()[0]),
  async () => {
    // Nobody is asked for the position here: registration does that, and explains why.
    const [position, options] = await Promise.all([
      hasPositionPermission().then((isAllowed) => (isAllowed ? useGeoLocation.fetchQuietly() : undefined)),
      bodyOf(nestApi.getRavoOptions()),
    ]);
    const settings = options?.find(({ name }) => name === 'location_settings')?.value;
    return positionProperties(position?.coords, parseJsonText(settings, {}));
  },
  // By far the largest. Every screen tells of these rides, so they go into the cache.
  async () => {
    const rides = await useRentalLogs.fetchQuietly().catch(() => readEntry(useRentalLogs.key()));
    return rideProperties(useUserStore.getState().user.registrationDate, rides);
  },
];

/** Sends what each group finds, one after the other. Answers how to keep later findings to oneself. */
function identifyAll(groups: (() => Promise<UserProperties>)[], turn = async () => {}) {
  const service = initialAmplitudeTrackCustomEventService();
  let isOver = false;
  const identify = async () => {
    for (const group of groups) {
      await turn();
      if (isOver) return;
      const properties = await group().catch(() => {
        // A group that makes no sense is left out; the others don't depend on it.
        return {};
      });
      if (isOver) return;
      for (const [key, value] of Object.entries(properties) as [UserPropertyKey, UserPropertyValue | undefined][])
        if (value !== undefined) service.identify(key, value);
    }
  };
  void identify();
  return () => {
    isOver = true;
  };
}

/** Keeps what the business-event project knows of the rider. For the root, once. */
export function useUserProperties() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const riderId = useUserStore(({ user }) => (user.isLogin ? user.id : null));
  const { data: profile } = useUserProfile(accountId);

  useEffect(() => identifyAll(OF_THE_PHONE), []);

  useEffect(() => {
    if (!riderId) return;
    initialAmplitudeTrackCustomEventService().setAccount(riderId);
    // On a slow line they would hold up the map.
    return identifyAll(OF_THE_RIDER, untilNobodyWaits);
  }, [riderId]);

  const profileId = profile?.id;
  const createdAt = profile?.createdAt;
  useEffect(() => {
    if (!profileId || !createdAt) return;
    const service = initialAmplitudeTrackCustomEventService();
    service.setAccount(profileId);
    service.identify('createdAt', String(createdAt));
  }, [profileId, createdAt]);
}
