/*
 * Checks how area records become a log, how that log empties, and how lapsed reservations are
 * freed. The reservation tests share one watch and call its sweep by hand, so no timer runs.
 */
import { Scooter } from '@/models/machine';
import type { EFenceStatusRecord } from '@/models/records/eFence';
import { eFenceStatusLogsOf, useEFenceStatusStore } from './eFenceStatusStore';
import { useMachinesStore } from './machinesStore';
import { RestoringScooterReservationStatus } from './reservationRestoringStore';

test('the areas of a ride as a list, oldest first', () => {
  // The empty object adds no entry, and 12 and 13 share the time 300, so they end up in one entry.
  const record: Partial<EFenceStatusRecord> = {
    multiFeatureEfenceRecord: [{ 12: 300, 13: 300 }, {}, { 9: 100 }],
    efence: { outside: 200 },
  };
  expect(eFenceStatusLogsOf(record)).toEqual([
    { types: ['9'], ts: 100 },
    { types: ['outside'], ts: 200 },
    { types: ['12', '13'], ts: 300 },
  ]);
});

test('a rider who came back into the area is inside, and a new ride begins with an empty log', () => {
  const { followScooter, setEFenceStatusLogs } = useEFenceStatusStore.getState();
  const logs = () => useEFenceStatusStore.getState().eFenceStatusLogs.length;
  followScooter(1);
  setEFenceStatusLogs({ efence: { outside: 200 } });
  expect(logs()).toBe(1);
  setEFenceStatusLogs({ efence: { outside: null } });
  expect(logs()).toBe(0);
  // Fills the log again, so that the next scooter has something to clear.
  setEFenceStatusLogs({ efence: { outside: 200 } });
  followScooter(2);
  expect(logs()).toBe(0);
});

describe('reservations that run out', () => {
  const freed: (string | number)[][] = [];
  const watch = new RestoringScooterReservationStatus((keys) => freed.push(keys));
  const now = Date.now();

  beforeEach(() => {
    // Emptied in place, because the watch's callback holds on to this same array.
    freed.length = 0;
    watch.scooterReservedList = [];
    useMachinesStore.setState({ scooters: [new Scooter({ id: 1, imei: 'imei-1' })] });
  });

  test('are freed together, once', () => {
    watch.addScooterReserved({ key: 1, expired: now - 1 });
    // No listed scooter has this imei, so the key stands for itself.
    watch.addScooterReserved({ key: 'imei-2', expired: now - 1 });
    watch.restoreScooterReservationStatus();
    // The first sweep took both entries off the list; this one finds nothing over and returns
    // before it calls back.
    watch.restoreScooterReservationStatus();
    expect(freed).toEqual([[1, 'imei-2']]);
  });

  test('leave alone a scooter that is held again, under whichever name', () => {
    watch.addScooterReserved({ key: 1, expired: now - 1 });
    // Id 1 resolves to imei-1 through the machines store, so this running entry also holds the
    // lapsed one.
    watch.addScooterReserved({ key: 'imei-1', expired: now + 60_000 });
    watch.restoreScooterReservationStatus();
    expect(freed).toEqual([]);
    // Given the imei, it must drop the entry listed by id too.
    watch.restoreSpecificScooterReservationStatus('imei-1');
    expect(watch.scooterReservedList).toEqual([]);
  });
});
