import 'leaflet/dist/leaflet.css';
import type * as Leaflet from 'leaflet';
import { createContext, useContext, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLatest } from '@/utils/useLatest';
import type { MapArea, MapCamera, MapMarker, MapPinProps, MapProps, MapRest, MapStyleRule, Place } from './map.types';
import {
  type Library,
  type Opened,
  placeOf,
  pointOf,
  pressing,
  useAreas,
  useMarkers,
  useRiderDot,
} from './mapLayers.web';
import { placeInside, ZOOM } from './mapView';

const MOVE_SECONDS = 0.25;
const RETRY_MS = 3000;

let library: Promise<Library> | null = null;

/** The only place that loads it, so that it comes once, and only to riders who see a map. */
function loadLibrary(): Promise<Library> {
  library ??= import('leaflet').catch(async () => {
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    library = null;
    return loadLibrary();
  });
  return library;
}

/** There are no tiles to style, only the ground. */
const groundOf = (style: MapStyleRule[] = []) =>
  style
    .filter(
      ({ featureType = 'landscape', elementType }) => featureType === 'landscape' && elementType === 'geometry.fill',
    )
    .flatMap(({ stylers }) => stylers.flatMap(({ color }) => color ?? []))
    .at(-1) ?? '#E8EAED';

function regionOf(map: Leaflet.Map): MapRest['region'] {
  const bounds = map.getBounds();
  return {
    ...placeOf(bounds.getCenter()),
    latitudeDelta: bounds.getNorth() - bounds.getSouth(),
    longitudeDelta: bounds.getEast() - bounds.getWest(),
  };
}

const NO_MARKERS: MapMarker[] = [];
const NO_AREAS: MapArea[] = [];

const OpenedMap = createContext<Opened | null>(null);

export function MapView({
  start,
  style,
  bounds,
  showsRider = false,
  areas = NO_AREAS,
  markers = NO_MARKERS,
  onMarkerPress,
  onPress,
  onDragStart,
  onRest,
  children,
  ref,
}: MapProps) {
  const host = useRef<HTMLDivElement>(null);
  const [first] = useState(start);
  const [opened, setOpened] = useState<Opened | null>(null);
  const [region, setRegion] = useState<MapRest['region'] | null>(null);
  const waiting = useRef<MapCamera | null>(null);

  const current = useRef<Leaflet.Map | null>(null);
  const moveTo = ({ center, zoom }: MapCamera) => {
    const map = current.current;
    if (map) map.setView(pointOf(center), zoom ?? map.getZoom(), { animate: true, duration: MOVE_SECONDS });
    else waiting.current = { ...waiting.current, center, ...(zoom !== undefined && { zoom }) };
  };
  useImperativeHandle(ref, () => ({ moveTo }));

  const rest = (map: Leaflet.Map) => {
    const inside = placeInside(placeOf(map.getCenter()), bounds);
    if (inside) {
      moveTo({ center: inside });
      return;
    }
    const reached = regionOf(map);
    setRegion(reached);
    onRest?.({ region: reached, zoom: map.getZoom() });
  };
  const handlers = useLatest({ onPress, onDragStart, rest, moveTo });

  useEffect(() => {
    let map: Leaflet.Map | null = null;
    let isGone = false;
    let timer: ReturnType<typeof setTimeout>;
    // A screen that slides in has no size at first, and the library measures only when the window changes.
    const sizes = new ResizeObserver(() => map?.invalidateSize());
    loadLibrary().then((L) => {
      if (isGone || !host.current) return;
      map = L.map(host.current, {
        center: pointOf(first.center),
        zoom: first.zoom,
        minZoom: ZOOM.farthest,
        maxZoom: ZOOM.nearest,
        // Between the steps too, as on phones.
        zoomSnap: 0,
        zoomControl: false,
        attributionControl: false,
      });
      current.current = map;
      const opening = map;
      map.on('click', ({ latlng }) => handlers.current.onPress?.(placeOf(latlng)));
      map.on('dragstart', () => handlers.current.onDragStart?.());
      // A movement that another one cuts short ends too, but the map doesn't rest.
      map.on('movestart', () => clearTimeout(timer));
      map.on('moveend', () => {
        clearTimeout(timer);
        timer = setTimeout(() => handlers.current.rest(opening));
      });
      sizes.observe(host.current);
      setOpened({ L, map });
      handlers.current.rest(map);
      if (waiting.current) handlers.current.moveTo(waiting.current);
    });
    return () => {
      isGone = true;
      clearTimeout(timer);
      sizes.disconnect();
      current.current = null;
      map?.remove();
    };
  }, [first]);

  useAreas(opened, areas);
  useMarkers(opened, region, markers, onMarkerPress);
  useRiderDot(opened, showsRider);

  return (
    <div
      ref={host}
      data-testid="map"
      style={{ position: 'absolute', inset: 0, zIndex: 0, background: groundOf(style), font: 'inherit' }}
    >
      <OpenedMap value={opened}>{opened && children}</OpenedMap>
    </div>
  );
}

export function MapPin({ place, glideMs = 0, onPress, children }: MapPinProps) {
  const opened = useContext(OpenedMap);
  const [element] = useState(() => document.createElement('div'));
  const [first] = useState(place);
  const [layer, setLayer] = useState<Leaflet.Marker | null>(null);
  const pressed = useLatest(onPress);
  const isButton = !!onPress;

  useEffect(() => {
    if (!opened) return;
    const { L, map } = opened;
    Object.assign(element.style, { position: 'absolute', transform: 'translate(-50%, -100%)' });
    const pin = L.marker(pointOf(first), {
      icon: L.divIcon({ className: '', html: element, iconSize: [0, 0] }),
      interactive: isButton,
      keyboard: isButton,
    })
      .on(pressing(() => pressed.current?.()))
      .addTo(map);
    setLayer(pin);
    return () => {
      pin.remove();
    };
  }, [opened, element, first, isButton]);

  useEffect(() => {
    if (!layer) return;
    const from = placeOf(layer.getLatLng());
    const began = performance.now();
    let frame = 0;
    const step = () => {
      const share = glideMs ? Math.min((performance.now() - began) / glideMs, 1) : 1;
      const along = (key: keyof Place) => from[key] + (place[key] - from[key]) * share;
      layer.setLatLng([along('latitude'), along('longitude')]);
      if (share < 1) frame = requestAnimationFrame(step);
    };
    step();
    return () => cancelAnimationFrame(frame);
  }, [layer, place, glideMs]);

  return createPortal(children, element);
}
