import { useCallback, useEffect, useRef, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { MachineType } from '@/models/records/machine';
import type { Stations } from '@/models/station';
import { useLatest } from '@/utils/useLatest';
import { SearchStationComponent } from './SearchStationComponent';
import { NOTHING, searchStations } from './stationSearch';

/** The rider is still typing. */
const SEARCH_AFTER_MS = 500;

const NO_STATIONS = {};

type Props = {
  /** Nobody loads stations for them: none matches. */
  isForVisitors?: boolean;
  onShowMenu: () => void;
  onSelectStation: (type: MachineType, stationId: number) => void;
  /** Follows each change of the keyword; the first call, with an empty one, comes at once. */
  onSearchStation: (keyword: string) => void;
};

/** Finds stations by name among those that are loaded. Place it in a `MapTopLayer`. */
export function SearchStationComponentContainer({
  isForVisitors = false,
  onShowMenu,
  onSelectStation,
  onSearchStation,
}: Props) {
  const [keyword, setKeyword] = useState('');
  const [searched, setSearched] = useState('');
  // Renewed with the stations. Until they have been read nobody knows whether any match.
  const search = useCallback(
    (stations: Stations) => searchStations(searched, stations, readEntry(useGeoLocation.key())?.coords ?? null),
    [searched],
  );
  const { data: found = NOTHING } = useInitialStations.useSelection(search);
  const result = isForVisitors ? searchStations(searched, NO_STATIONS, null) : found;
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const report = useLatest(onSearchStation);
  useEffect(() => report.current(keyword), [keyword]);
  useEffect(() => () => clearTimeout(timer.current), []);

  const change = (next: string) => {
    setKeyword(next);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setSearched(next), SEARCH_AFTER_MS);
  };
  const clear = () => setKeyword('');

  return (
    <SearchStationComponent
      searchKeyword={keyword}
      filterAllStations={result.stations}
      isSuggestion={result.isSuggestion}
      onMenuOpen={onShowMenu}
      onStationKeywordChange={change}
      onClearSearchKeyword={clear}
      onSelectedSearchStation={({ type, station }) => {
        clear();
        onSelectStation(type, station.id);
      }}
    />
  );
}
