import { useEffect } from 'react';
import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { USER_META_KEYS } from '@/constants/app';
import { deviceCheckEnd } from '@/hooks/queries/deviceCheck';
import { useGeoLocation, useRentalLogs, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { getPlansWithinContracts } from '@/models/plan/offeredPlans';
import { hasPositionPermission } from '@/platform/position';
import { getAuthorisation } from '@/platform/reminders';
import { getInstalledVersion } from '@/platform/storeVersion';
import { getRunningBundle } from '@/platform/updates';
import { useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';
import { useLatest } from '@/utils/useLatest';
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
];

/** Sends what each group finds, as soon as it does. Answers how to keep late findings to oneself. */
function identifyAll(groups: (() => Promise<UserProperties>)[]) {
  const service = initialAmplitudeTrackCustomEventService();
  let isOver = false;
  for (const group of groups) {
    deviceCheckEnd()
      .then(() => (isOver ? {} : group()))
      .then(
        (properties) => {
          if (isOver) return;
          for (const [key, value] of Object.entries(properties) as [UserPropertyKey, UserPropertyValue | undefined][])
            if (value !== undefined) service.identify(key, value);
        },
        () => {
          // A group that makes no sense is left out; the others don't depend on it.
        },
      );
  }
  return () => {
    isOver = true;
  };
}

/** Keeps what the business-event project knows of the rider. For the root, once. */
export function useUserProperties() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const riderId = useUserStore(({ user }) => (user.isLogin ? user.id : null));
  // Readers at the root: whoever loads these three again, the store's rider learns of it on every screen.
  const { data: profile } = useUserProfile(accountId);
  const { refetch: loadRides } = useRentalLogs(riderId);
  const { refetch: takePosition } = useGeoLocation();

  const ownReads = useLatest<(() => Promise<UserProperties>)[]>([
    async () => {
      const { data: rides } = await loadRides();
      return rideProperties(useUserStore.getState().user.registrationDate, rides);
    },
    async () => {
      // Nobody is asked for the position here: registration does that, and explains why.
      const [position, options] = await Promise.all([
        hasPositionPermission().then((isAllowed) => (isAllowed ? takePosition() : undefined)),
        bodyOf(nestApi.getRavoOptions()),
      ]);
      const settings = options?.find(({ name }) => name === 'location_settings')?.value;
      return positionProperties(position?.data?.coords, parseJsonText(settings, {}));
    },
  ]);

  useEffect(() => identifyAll(OF_THE_PHONE), []);

  useEffect(() => {
    if (!riderId) return;
    initialAmplitudeTrackCustomEventService().setAccount(riderId);
    return identifyAll([...OF_THE_RIDER, ...ownReads.current]);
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
