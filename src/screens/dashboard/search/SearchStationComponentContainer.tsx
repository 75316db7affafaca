import { useEffect, useRef, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { MachineType } from '@/models/records/machine';
import { useLatest } from '@/utils/useLatest';
import { SearchStationComponent } from './SearchStationComponent';
import { type SearchResult, searchStations } from './stationSearch';

/** The rider is still typing. */
const SEARCH_AFTER_MS = 500;

type Props = {
  onShowMenu: () => void;
  onSelectStation: (type: MachineType, stationId: number) => void;
  /** Follows each change of the keyword; the first call, with an empty one, comes at once. */
  onSearchStation: (keyword: string) => void;
};

/** Finds stations by name among those that are loaded. Place it in a `MapTopLayer`. */
export function SearchStationComponentContainer({ onShowMenu, onSelectStation, onSearchStation }: Props) {
  const [keyword, setKeyword] = useState('');
  const [result, setResult] = useState<SearchResult>({ stations: [], isSuggestion: false });
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const report = useLatest(onSearchStation);
  useEffect(() => report.current(keyword), [keyword]);
  useEffect(() => () => clearTimeout(timer.current), []);

  const change = (next: string) => {
    setKeyword(next);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      const rider = readEntry(useGeoLocation.key())?.coords ?? null;
      setResult(searchStations(next, readEntry(useInitialStations.key()) ?? {}, rider));
    }, SEARCH_AFTER_MS);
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
