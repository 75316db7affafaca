import { nestApi } from '@/api/nestApi';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { storage } from '@/platform/storage';
import {
  getSessionNumber,
  transformRentalLogsInUserInstance,
  transformUserInstance,
  useUserStore,
} from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';
import { defineQuery } from './defineQuery';
import { isScooterRentalLog, LAST_RENTAL_LOG, RENTAL_LOGS, ridesWithStations } from './rideStations';
import { rowsOf } from './rowsOf';

export const useRentalLogs = defineQuery({
  key: RENTAL_LOGS,
  read: () => ridesWithStations(nestApi.getAccountRentalLogs()),
  when: (enabled?: unknown) => enabled,
  patchWhenShown: transformRentalLogsInUserInstance,
});

/** Scooter rides and e-motorbike rides are numbered apart. */
const rideKey = (log: RentalLogFields) => `${isScooterRentalLog(log) ? 'scooter' : 'vehicle'} ${log.id}`;

/** Unpaid rides are told from the whole history, so the newest ride joins it. */
function joinHistory(newest: RentalLogFields[]) {
  const renewed = new Set(newest.map(rideKey));
  const others = useUserStore.getState().user.rentalLogs.filter((log) => !renewed.has(rideKey(log)));
  transformUserInstance('rentalLogs')([...newest, ...others]);
}

export const useLastRentalLog = defineQuery({
  key: LAST_RENTAL_LOG,
  read: () => ridesWithStations(nestApi.getAccountLastRentalLogs()),
  when: (enabled?: unknown) => enabled,
  patchWhenShown: joinHistory,
});

export const useLastScooterRentalLog = useLastRentalLog.selecting((logs) => logs.filter(isScooterRentalLog), {
  absent: [],
});

/** Account ids → false, for riders who are known to have ridden before. */
const KNOWN_RIDERS = 'FIRST_TIME_RIDING_RECORD';

async function isFirstRide() {
  const session = getSessionNumber();
  const { user, isFirstTimeRiding } = useUserStore.getState();
  const { accountId } = user.auth;
  if (!accountId) return false;
  if (isFirstTimeRiding !== null) return isFirstTimeRiding;

  const decide = (answer: boolean) => {
    if (session === getSessionNumber()) useUserStore.setState({ isFirstTimeRiding: answer });
    return answer;
  };
  const knownRiders = parseJsonText<Record<string, boolean>>(await storage.getItem(KNOWN_RIDERS), {});
  if (knownRiders[accountId] === false) return decide(false);
  const rides = await rowsOf(nestApi.getAccountRentalLogs());
  // The first ride is still to come: asked again after the rent, this must be able to answer true.
  if (rides.length === 0) return false;
  if (rides.length === 1) return decide(true);
  await storage.setItem(KNOWN_RIDERS, JSON.stringify({ ...knownRiders, [accountId]: false }));
  return decide(false);
}

export const useIsUserFirstTimeRiding = defineQuery({
  key: ['is', 'user', 'first', 'time', 'riding'],
  read: isFirstRide,
});
