import { useEffect } from 'react';
import { nestApi } from '@/api/nestApi';
import { MachineConstants } from '@/constants/machines';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import type { EFenceStatusRecord } from '@/models/records/eFence';
import type { EFenceStatusChange } from '@/models/records/socket';
import { eFenceStatusLogsOf, useEFenceStatusStore } from '@/stores/eFenceStatusStore';
import { parseJsonText } from '@/utils/jsonText';
import { defineSocket } from './defineSocket';

const NOTHING_YET: EFenceStatusRecord = { multiFeatureEfenceRecord: [], efence: { outside: null, return: null } };
const STATUS_KEY = 'efence_status';

export async function getScooterEFenceStatusLogs(scooterId: number): Promise<EFenceStatusRecord> {
  const { data } = await nestApi.getScooterEFenceStatusLogsMeta(scooterId);
  return parseJsonText(data?.[0]?.metaValue, NOTHING_YET);
}

let lastBegun = 0;
let lastTaken = 0;
/** Of the log that the last failed load should have replaced. */
let missedVersion = 0;

/**
 * Loads the ridden scooter's log, unless the socket or a later load has told something newer meanwhile. Answers whether
 * it is up to date.
 */
export async function handleSetEFenceStatusLogs(isRepeated = false) {
  const { scooterId, version } = useEFenceStatusStore.getState();
  if (scooterId === null || (isRepeated && version !== missedVersion)) return true;
  const load = ++lastBegun;
  const isOvertaken = () => useEFenceStatusStore.getState().version !== version || load < lastTaken;
  try {
    const record = await getScooterEFenceStatusLogs(scooterId);
    if (isOvertaken()) return true;
    lastTaken = load;
    useEFenceStatusStore.setState({ eFenceStatusLogs: eFenceStatusLogsOf(record) });
    return true;
  } catch {
    missedVersion = version;
    return isOvertaken();
  }
}

/** Follows the areas that the ridden scooter enters and leaves. E-motorbikes have none. */
export const useEFenceSocket = defineSocket(() => {
  const { data: machine } = useRentingMachine();
  const scooterId = machine?.type === MachineConstants.SCOOTER ? machine.id : null;
  useEffect(() => useEFenceStatusStore.getState().followScooter(scooterId), [scooterId]);

  return {
    channels: scooterId === null ? [] : [`scooter-efence-status__${scooterId}`],
    messages: (change: EFenceStatusChange) => {
      if (scooterId === null || change.scooterId !== scooterId || change.metaKey !== STATUS_KEY) return;
      const record = parseJsonText<EFenceStatusRecord | null>(change.metaValue, null);
      if (record) useEFenceStatusStore.getState().setEFenceStatusLogs(record);
    },
    reload: handleSetEFenceStatusLogs,
    reloadsWith: scooterId,
  };
});
