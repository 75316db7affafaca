import { useEffect, useMemo, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import { useGeoLocation, useKnownPosition } from '@/hooks/queries/userQueryHooks';
import type { Coordinate } from '@/utils/geo';
import { nearestStationTo } from './machineRules';
import { ScanHeader } from './ScanHeader';
import { ScanScreen } from './ScanScreen';
import { SCAN_TO_RENT } from './scanUses';

/** The station that the rider stands at, by a fix taken when the scanner opens; by the one before where that fails. */
function useNearestStation() {
  const [position, setPosition] = useState<Coordinate | null>(null);
  const { isAwaited } = useKnownPosition();
  useEffect(() => {
    useGeoLocation
      .fetch()
      .catch(() => readEntry(useGeoLocation.key()))
      .then((fix) => setPosition(fix?.coords ?? null));
  }, []);

  // They change with every machine that moves; which one is the nearest doesn't.
  const areStationsKnown = useInitialStations.useSelection(() => true).data ?? false;
  const station = useMemo(() => {
    const { scooterStations = [], vehicleStations = [] } = (areStationsKnown && readEntry(STATIONS)) || {};
    return position && nearestStationTo(position, [...scooterStations, ...vehicleStations]);
  }, [position, areStationsKnown]);
  return { station, isLoading: isAwaited };
}

/** For riders who stand before a machine without having booked it. */
export function ScanQrCodeToRentDevice() {
  const { station, isLoading } = useNearestStation();
  return <ScanScreen use={SCAN_TO_RENT} isLoading={isLoading} header={station && <ScanHeader station={station} />} />;
}
