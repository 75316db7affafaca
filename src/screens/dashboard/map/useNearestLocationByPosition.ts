/*
 * Gives a component one callback that turns a point into the closest configured location, or into
 * a null key when none qualifies.
 */
import { useCallback } from 'react';
import { useLocationSettings } from '@/hooks/queries/queryHooks';
import type { LocationSetting } from '@/models/records/option';
import { getNearestLocation } from '@/utils/geo';

type NearestLocation = (LocationSetting & { key: string }) | { key: null };

/** Looks for the operator's location nearest to a point; a radius in kilometres leaves out those farther away. */
export function useNearestLocationByPosition() {
  const { data: settings } = useLocationSettings();
  const getNearestLocationByPosition = useCallback(
    (latitude: number, longitude: number, effectiveRadius?: number): NearestLocation => {
      // The given radius overwrites the one in each copy, so leaving it out sets `effectiveRadius`
      // to undefined instead of keeping a configured value. The settings themselves stay as they
      // are.
      const locations = Object.fromEntries(
        Object.entries(settings).map(([key, setting]) => [key, { ...setting, effectiveRadius }]),
      );
      const { locationKey: key } = getNearestLocation({ latitude, longitude }, locations, { inEffectiveRadius: true });
      const setting = key === null ? undefined : settings[key];
      return key !== null && setting ? { ...setting, key } : { key: null };
    },
    [settings],
  );
  return { getNearestLocationByPosition };
}
