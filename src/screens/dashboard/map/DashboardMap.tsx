/*
 * Draws the dashboard's map and turns its events into the callbacks of the props. When the map
 * comes to rest, `useSettled` waits for half a second of stillness, then the zoom level and the
 * middle are stored; from the middle follows the location, which picks the markers and the holes
 * in the grey mask. Two parties move the camera through `moveTo`: the rider's fixes and the
 * selected station. They are kept apart by the `isFollowing` flag, which `lookElsewhere` puts out
 * and a new request to relocate sets again.
 */
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useTrackedPress } from '@/components/useTrackedPress';
import { INITIAL_COORDINATE } from '@/constants/app';
import { MapBoundaries, MapZoomLevels } from '@/constants/map';
import { useInitialStations, useLocationSpecificEFences } from '@/hooks/queries/queryHooks';
import { useGeoLocation, useMapRegions } from '@/hooks/queries/userQueryHooks';
import { onRelocate, placeOfFix } from '@/hooks/useRelocate';
import type { Stations } from '@/models/station';
import { MapView } from '@/platform/map';
import type { MapHandle, MapRest, Place } from '@/platform/map.types';
import { useLatest } from '@/utils/useLatest';
import { eFenceTypesAt, serviceMask, shownEFences } from './mapAreas';
import { MAP_STYLE } from './mapStyle';
import {
  type MarkerView,
  markerKeyOf,
  stationMarkers,
  stationOfMarker,
  type ZoomLevel,
  zoomLevelOf,
} from './stationMarkers';
import type { DashboardMapProps } from './types';
import { useNearestLocationByPosition } from './useNearestLocationByPosition';

const { LEVEL_0, LEVEL_INITIAL_ZOOM } = MapZoomLevels;
const SETTLED_AFTER_MS = 500;
/**
 * One shared list, so that the `markers` prop stays the same object from render to render while
 * there is nothing to show.
 */
const NO_MARKERS: never[] = [];

/**
 * The edges count as in sight: with a `latitudeDelta` of 0.01, a station 0.005 degrees from the
 * middle is still seen.
 */
const isInSight = ({ latitude, longitude }: Place, { region }: MapRest) =>
  Math.abs(latitude - region.latitude) <= region.latitudeDelta / 2 &&
  Math.abs(longitude - region.longitude) <= region.longitudeDelta / 2;

/** Calls with the latest movement once the map has been still for a moment. */
function useSettled(settle: (rest: MapRest, selectedKey: string | null) => void, selectedKey: string | null) {
  const latest = useLatest({ settle, selectedKey });
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return useCallback((rest: MapRest) => {
    // The selection is noted when the movement arrives, while `settle` is looked up when the timer
    // fires. Comparing the two selections shows whether the station was chosen in between.
    const { selectedKey: selectedThen } = latest.current;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => latest.current.settle(rest, selectedThen), SETTLED_AFTER_MS);
  }, []);
}

/**
 * Keeps the camera on the rider, at each new fix and whenever asked, until he chooses something else to look at: a fix can
 * come long after the question.
 */
function useRiderInSight(moveTo: MapHandle['moveTo']) {
  // A ref, since a change must not render anything and has to be seen at once by answers already
  // on their way. It starts as true, so the first fix moves the map without being asked for.
  const isFollowing = useRef(true);
  const { data: fix, refetch } = useGeoLocation();
  // Keeps the fix known at the first render. The map starts there, so the effect below does not
  // move to it again.
  const [firstFix] = useState(fix);
  const show = useLatest((rider: Place) => {
    if (isFollowing.current) moveTo({ center: rider, zoom: LEVEL_INITIAL_ZOOM });
  });
  useEffect(() => {
    refetch();
  }, [refetch]);
  useEffect(() => {
    const rider = placeOfFix(fix);
    // Fixes are compared as objects, not by place: a new fix from the same spot also brings the
    // map back.
    if (rider && fix !== firstFix) show.current(rider);
  }, [fix, firstFix]);
  useEffect(() => {
    const begin = () => {
      isFollowing.current = true;
    };
    // What `onRelocate` returns serves as the effect's cleanup. `begin` has to come before `show`,
    // or an earlier drag would still hold the answer back.
    return onRelocate({ begin, show: (rider) => show.current(rider) });
  }, []);
  const lookElsewhere = useCallback(() => {
    isFollowing.current = false;
  }, []);
  return { start: placeOfFix(firstFix) ?? INITIAL_COORDINATE, lookElsewhere };
}

export const DashboardMap = memo(function DashboardMap({
  showsStations = true,
  selectedSearchStation: selected = null,
  rentingMachine = null,
  onSelectStation,
  onClearSelectedStation,
  onSelectSpecificEFenceTypes,
}: DashboardMapProps) {
  const map = useRef<MapHandle>(null);
  // Does nothing while the map is not mounted, and stays the same function, so the effects that
  // depend on it do not run again.
  const moveTo = useCallback<MapHandle['moveTo']>((camera) => map.current?.moveTo(camera), []);
  const { start: center, lookElsewhere } = useRiderInSight(moveTo);

  const [zoomLevel, setZoomLevel] = useState<ZoomLevel>(LEVEL_0);
  const [middle, setMiddle] = useState<Place | null>(null);
  const { getNearestLocationByPosition } = useNearestLocationByPosition();
  // Null until the map has settled for the first time; until then all stations are shown and all
  // regions are cut out of the mask.
  const locationKey = middle && getNearestLocationByPosition(middle.latitude, middle.longitude).key;

  const selectedKey = selected && markerKeyOf(selected);
  const rest = useSettled((settled, selectedThen) => {
    setZoomLevel(zoomLevelOf(settled.zoom));
    setMiddle(settled.region);
    // A movement from before the selection says nothing about the station, to which the map is only on its way.
    if (selected && selectedKey === selectedThen && !isInSight(selected, settled)) onClearSelectedStation?.();
  }, selectedKey);

  // Read through a ref, so that the effect runs for a new key alone. New machine data for the same
  // station, or a change of zoom, must not pull the camera back.
  const station = useLatest({ selected, zoomLevel });
  useEffect(() => {
    const { selected: shown, zoomLevel: level } = station.current;
    if (!selectedKey || !shown) return;
    // Comes before the check of the place: choosing a station ends the following even if the map
    // cannot go there.
    lookElsewhere();
    const { latitude, longitude } = shown;
    // The search finds stations without a place too, and phones crash on these.
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    // At the nearest level no zoom is passed along, so the camera is given just a new middle.
    moveTo({ center: { latitude, longitude }, ...(level !== LEVEL_0 && { zoom: LEVEL_INITIAL_ZOOM }) });
  }, [selectedKey, moveTo, lookElsewhere]);

  // `stationMarkers` is run once, as the initialiser, and what it returns is kept: each mounted
  // map has its own memory of markers.
  const [markersOf] = useState(stationMarkers);
  const rentingType = rentingMachine?.type ?? null;
  // Taken apart into type and id so that `view` stays the same object when the station is merely
  // renewed. `stationMarkers` compares views by identity and would otherwise go through all its
  // markers again.
  const { type: selectedType, id: selectedId } = selected ?? {};
  const view = useMemo<MarkerView>(() => {
    const shown = selectedType && selectedId !== undefined ? { type: selectedType, id: selectedId } : null;
    return { zoomLevel, rentingType, locationKey, selected: shown };
  }, [zoomLevel, rentingType, locationKey, selectedType, selectedId]);
  const select = useCallback((stations: Stations) => markersOf(stations, view), [markersOf, view]);
  const { data: markers = NO_MARKERS } = useInitialStations.useSelection(select);

  const { data: regions } = useMapRegions();
  const { data: eFenceRecords } = useLocationSpecificEFences();
  const eFences = useMemo(() => shownEFences(eFenceRecords), [eFenceRecords]);
  const mask = useMemo(() => serviceMask(regions, locationKey), [regions, locationKey]);
  const areas = useMemo(() => [mask, ...eFences.map(({ area }) => area)], [mask, eFences]);

  const { press } = useTrackedPress();
  const pressMarker = (key: string) => {
    const { type, id } = stationOfMarker(key);
    press(key, () => onSelectStation?.(type, id));
  };

  const pressMap = (place: Place) => {
    lookElsewhere();
    // A place with a missing or zero coordinate is not looked up among the e-fences, but the
    // selection is still given up.
    if (place.latitude && place.longitude) onSelectSpecificEFenceTypes?.(eFenceTypesAt(place, eFences));
    onClearSelectedStation?.();
  };

  return (
    <MapView
      ref={map}
      start={{ center, zoom: LEVEL_INITIAL_ZOOM }}
      style={MAP_STYLE}
      bounds={MapBoundaries}
      showsRider
      areas={areas}
      markers={showsStations ? markers : NO_MARKERS}
      onMarkerPress={pressMarker}
      onPress={pressMap}
      onDragStart={lookElsewhere}
      onRest={rest}
    />
  );
});
