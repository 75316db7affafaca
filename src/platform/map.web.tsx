import 'leaflet/dist/leaflet.css';
import { Asset } from 'expo-asset';
import type * as Leaflet from 'leaflet';
import { createContext, useContext, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { TextStyle } from 'react-native';
import type {
  MapArea,
  MapCamera,
  MapMarker,
  MapPinProps,
  MapProps,
  MapRest,
  MapStyleRule,
  MarkerLook,
  Place,
} from './map.types';
import { markersNear, placeInside, ZOOM } from './mapView';

const MOVE_SECONDS = 0.25;
const RETRY_MS = 3000;

type Library = typeof Leaflet;
type Opened = { L: Library; map: Leaflet.Map };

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

const pointOf = ({ latitude, longitude }: Place): [number, number] => [latitude, longitude];
const placeOf = ({ lat, lng }: Leaflet.LatLng): Place => ({ latitude: lat, longitude: lng });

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

const UNITLESS = ['fontWeight', 'opacity', 'zIndex'];
const cssOf = (style: TextStyle = {}) =>
  Object.fromEntries(
    Object.entries(style).map(([name, value]) => [
      name,
      typeof value === 'number' && !UNITLESS.includes(name) ? `${value}px` : value,
    ]),
  );

const icons = new WeakMap<MarkerLook, Leaflet.DivIcon>();

function iconOf(L: Library, look: MarkerLook) {
  const known = icons.get(look);
  if (known) return known;
  const { picture, width, height, text, textStyle } = look;
  const image = document.createElement('img');
  image.src = typeof picture === 'number' ? Asset.fromModule(picture).uri : String((picture as { uri?: string }).uri);
  image.alt = '';
  Object.assign(image.style, { width: '100%', height: '100%', display: 'block' });
  const label = document.createElement('span');
  label.textContent = text ?? '';
  Object.assign(label.style, { position: 'absolute', whiteSpace: 'nowrap' }, cssOf(textStyle));
  const icon = L.divIcon({
    className: '',
    html: image.outerHTML + (text === undefined ? '' : label.outerHTML),
    iconSize: [width, height],
    iconAnchor: [width / 2, height],
  });
  icons.set(look, icon);
  return icon;
}

/**
 * Nearer markers lie over farther ones. The library works that out from their places on the screen, for all of them
 * and in each frame of a pinch; their latitude says the same, once.
 */
function settle(marker: Leaflet.Marker) {
  const order = Math.round((90 - marker.getLatLng().lat) * 1e5);
  return Object.assign(marker, {
    _updateZIndex: () => {
      const element = marker.getElement();
      if (element && !element.style.zIndex) element.style.zIndex = String(order);
    },
  });
}

/** A marker is a button, by finger and by key. */
const pressing = (press: () => void): Leaflet.LeafletEventHandlerFnMap => ({
  click: press,
  keypress: ({ originalEvent }) => {
    if (originalEvent.key === 'Enter' || originalEvent.key === ' ') press();
  },
});

const NO_MARKERS: MapMarker[] = [];

/** The elements on the map follow the list; whatever is the same object in it is left alone. */
function useMarkers(
  opened: Opened | null,
  region: MapRest['region'] | null,
  markers: MapMarker[],
  onPress: MapProps['onMarkerPress'],
) {
  const pressed = useRef(onPress);
  pressed.current = onPress;
  const [drawn] = useState(() => new Map<string, { marker: MapMarker; layer: Leaflet.Marker }>());

  useEffect(() => {
    if (!opened || !region) return;
    const { L, map } = opened;
    const near = new Map(markersNear(markers, region).map((marker) => [marker.key, marker]));
    for (const [key, { layer }] of drawn) {
      if (near.has(key)) continue;
      layer.remove();
      drawn.delete(key);
    }
    for (const [key, marker] of near) {
      const before = drawn.get(key);
      if (before?.marker === marker) continue;
      const layer =
        before?.layer ??
        settle(L.marker(pointOf(marker.place), { icon: iconOf(L, marker.look), autoPanOnFocus: false }))
          .on(pressing(() => pressed.current?.(key)))
          .addTo(map);
      if (before && before.marker.place !== marker.place) layer.setLatLng(pointOf(marker.place));
      if (before && before.marker.look !== marker.look) layer.setIcon(iconOf(L, marker.look));
      const element = layer.getElement();
      element?.setAttribute('aria-label', marker.label);
      element?.setAttribute('data-testid', key);
      drawn.set(key, { marker, layer });
    }
  }, [opened, region, markers, drawn]);
}

const NO_AREAS: MapArea[] = [];

function useAreas(opened: Opened | null, areas: MapArea[]) {
  useEffect(() => {
    if (!opened) return;
    const { L, map } = opened;
    const layers = areas.map(({ corners, holes = [], fill, line, lineWidth }) =>
      L.polygon(
        [corners, ...holes].map((ring) => ring.map(pointOf)),
        {
          fillColor: fill,
          fillOpacity: 1,
          color: line,
          weight: lineWidth,
          interactive: false,
        },
      ).addTo(map),
    );
    return () => {
      for (const layer of layers) layer.remove();
    };
  }, [opened, areas]);
}

const DOT = `<div style="width:16px;height:16px;margin:-11px;border:3px solid #fff;border-radius:50%;
  background:#4285F4;box-shadow:0 1px 4px #0006"></div>`;

/** As on phones, where the system draws it: only for those who have allowed it, and without asking. */
function useRiderDot(opened: Opened | null, isShown: boolean) {
  useEffect(() => {
    if (!opened || !isShown) return;
    const { L, map } = opened;
    const dot = L.marker([0, 0], {
      icon: L.divIcon({ className: '', html: DOT, iconSize: [0, 0] }),
      interactive: false,
      keyboard: false,
      zIndexOffset: -1e6,
    });
    let watch: number | null = null;
    let permission: PermissionStatus | null = null;
    const follow = () => {
      if (watch !== null || permission?.state !== 'granted') return;
      watch = navigator.geolocation.watchPosition(
        ({ coords }) => dot.setLatLng([coords.latitude, coords.longitude]).addTo(map),
        () => {
          // Without a fix the dot stays where it was last seen.
        },
      );
    };
    let isGone = false;
    navigator.permissions.query({ name: 'geolocation' }).then((status) => {
      if (isGone) return;
      permission = status;
      permission.addEventListener('change', follow);
      follow();
    });
    return () => {
      isGone = true;
      permission?.removeEventListener('change', follow);
      if (watch !== null) navigator.geolocation.clearWatch(watch);
      dot.remove();
    };
  }, [opened, isShown]);
}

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
  const handlers = useRef({ onPress, onDragStart, rest, moveTo });
  handlers.current = { onPress, onDragStart, rest, moveTo };

  useEffect(() => {
    let map: Leaflet.Map | null = null;
    let isGone = false;
    let timer: ReturnType<typeof setTimeout>;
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
      setOpened({ L, map });
      handlers.current.rest(map);
      if (waiting.current) handlers.current.moveTo(waiting.current);
    });
    return () => {
      isGone = true;
      clearTimeout(timer);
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
  const pressed = useRef(onPress);
  pressed.current = onPress;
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
