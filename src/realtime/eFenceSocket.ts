/*
 * Keeps the area log of the ridden scooter current from two sources, a request to the service and
 * the frames of a socket. The hook tells the store which scooter is followed, and the load takes
 * the id from there. Loads run with every opening, every return to the foreground and every change
 * of scooter. Frames write through the store's own setter, which lets a load still under way
 * notice that it was overtaken.
 */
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

/** Loads the ridden scooter's log, unless the socket tells something newer meanwhile. Answers whether it is there. */
export async function handleSetEFenceStatusLogs() {
  const { scooterId, version } = useEFenceStatusStore.getState();
  // Without a scooter there is nothing to load. This counts as success, or the repeater would go
  // on asking.
  if (scooterId === null) return true;
  try {
    const record = await getScooterEFenceStatusLogs(scooterId);
    // If a frame came during the request, `version` differs and the frame's log stays; the load
    // still counts as done.
    if (useEFenceStatusStore.getState().version === version) {
      useEFenceStatusStore.setState({ eFenceStatusLogs: eFenceStatusLogsOf(record) });
    }
    return true;
  } catch {
    return false;
  }
}

/** Follows the areas that the ridden scooter enters and leaves. E-motorbikes have none. */
export const useEFenceSocket = defineSocket(() => {
  const { data: machine } = useRentingMachine();
  const scooterId = machine?.type === MachineConstants.SCOOTER ? machine.id : null;
  // React runs effects in the order they are declared, so this one comes before the reload that
  // `reloadsWith` sets off in `defineSocket`, and that load finds the new id in the store.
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
