import { nestApi } from '@/api/nestApi';
import { overtakeLoads, readEntry, writeEntry } from '@/api/queryClient';
import type { MachineType } from '@/models/records/machine';
import type { RentalLogFields } from '@/models/records/rentalLog';
import { storage } from '@/platform/storage';
import { holdSession } from '@/stores/heldSession';
import { transformRentalLogsInUserInstance, useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';
import { defineQuery } from './defineQuery';
import { isScooterRentalLog, LAST_RENTAL_LOG, RENTAL_LOGS, ridesWithStations } from './rideStations';
import { rowsOf } from './rowsOf';

export const useRentalLogs = defineQuery({
  key: RENTAL_LOGS,
  read: () => ridesWithStations(nestApi.getAccountRentalLogs()),
  when: (enabled?: unknown) => enabled,
  patch: transformRentalLogsInUserInstance,
});

/** Scooter rides and e-motorbike rides are numbered apart. */
const rideKey = (log: RentalLogFields) => `${isScooterRentalLog(log) ? 'scooter' : 'vehicle'} ${log.id}`;

/**
 * The newest ride joins the history, which the rider's rides are copied from. While that isn't there, the rider has this
 * ride alone, and the history stays empty: one ride may not pass for all.
 */
function joinHistory(newest: RentalLogFields[]) {
  const history = readEntry(RENTAL_LOGS);
  if (!history) {
    transformRentalLogsInUserInstance(newest);
    return;
  }
  const renewed = new Set(newest.map(rideKey));
  writeEntry(RENTAL_LOGS, [...newest, ...history.filter((log) => !renewed.has(rideKey(log)))]);
}

export const useLastRentalLog = defineQuery({
  key: LAST_RENTAL_LOG,
  read: () => ridesWithStations(nestApi.getAccountLastRentalLogs()),
  when: (enabled?: unknown) => enabled,
  // The map asks until there is an answer.
  isQuiet: true,
  patch: joinHistory,
});

/** For writes: changes the rides that the phone knows, and has the history loaded if it isn't there yet. */
export function changeRides(change: (rides: RentalLogFields[]) => RentalLogFields[]) {
  overtakeLoads(LAST_RENTAL_LOG);
  const last = readEntry(LAST_RENTAL_LOG);
  if (last && !readEntry(RENTAL_LOGS)) writeEntry(LAST_RENTAL_LOG, change(last));
  useRentalLogs.change(change);
}

export const useLastScooterRentalLog = useLastRentalLog.selecting((logs) => logs.filter(isScooterRentalLog), {
  absent: [],
});

/** Account ids → false, for riders who are known to have ridden before. */
const KNOWN_RIDERS = 'FIRST_TIME_RIDING_RECORD';

async function isFirstRide() {
  const { isSameRider } = holdSession();
  const { user, isFirstTimeRiding } = useUserStore.getState();
  const { accountId } = user.auth;
  if (!accountId) return false;
  if (isFirstTimeRiding !== null) return isFirstTimeRiding;

  const decide = (answer: boolean) => {
    if (isSameRider()) useUserStore.setState({ isFirstTimeRiding: answer });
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
  isQuiet: true,
});

export const useRentalPhoto = defineQuery({
  key: (type: MachineType | null | undefined, rentalId: number) => ['rental', 'photo', type ?? null, rentalId],
  read: async (type, rentalId) => (type ? ((await nestApi.getRentalPhoto(type, rentalId)).data.link ?? null) : null),
});
