import 'leaflet/dist/leaflet.css';
import type * as Leaflet from 'leaflet';
import { createContext, useContext, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLatest } from '@/utils/useLatest';
import { resolveHost } from './hosts';
import type { MapArea, MapCamera, MapMarker, MapPinProps, MapProps, MapRest, MapStyleRule, Place } from './map.types';
import { type Opened, placeOf, pointOf, pressing, useAreas, useMarkers, useRiderDot } from './mapLayers.web';
import { loadMapLibrary } from './mapLibrary.web';
import { placeInside, ZOOM } from './mapView';

const MOVE_SECONDS = 0.25;

/** The local service draws its city. Without it the ground stays bare, and nobody asks for more. */
function showStreets({ L, map }: Opened) {
  // The library fills in the braces, which a resolved address would have lost.
  const streets = L.tileLayer(`${resolveHost('../pictures/map/')}{z}/{x}/{y}`, {
    maxZoom: ZOOM.nearest,
    // A pinch only stretches what is there.
    updateWhenZooming: false,
  });
  streets
    .once('tileerror', () => streets.remove())
    .once('tileload', () => streets.off('tileerror'))
    // Moved by a transform each tile would be a layer of its own, to be put together anew in every frame of a movement.
    .on('tileloadstart', ({ tile }) => {
      const { x, y } = L.DomUtil.getPosition(tile);
      Object.assign(tile.style, { transform: 'none', left: `${x}px`, top: `${y}px` });
      // While fingers stretch it, a level stays as it was drawn.
      for (const level of streets.getContainer()?.children ?? []) (level as HTMLElement).style.willChange = 'transform';
    })
    .addTo(map);
}

/** The streets come in colours of their own. Only the bare ground takes its one from here. */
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
    loadMapLibrary().then((L) => {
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
        fadeAnimation: false,
      });
      current.current = map;
      const opening = map;
      showStreets({ L, map });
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
