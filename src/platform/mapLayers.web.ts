/*
 * Draws the markers, the areas and the rider's dot on an opened Leaflet map, and turns places into
 * the library's points and back. Each hook does nothing until the map is there and takes its
 * layers off again when its inputs change or the view goes, except that markers are kept and
 * compared. A marker list is first cut down to the region, then matched by key and object identity
 * with what is drawn, so only differences touch the page. Icons are shared through a cache that
 * outlives the map.
 */
import { Asset } from 'expo-asset';
import type * as Leaflet from 'leaflet';
import { useEffect, useState } from 'react';
import type { TextStyle } from 'react-native';
import { useLatest } from '@/utils/useLatest';
import type { MapArea, MapMarker, MapProps, MapRest, MarkerLook, Place } from './map.types';
import { markersNear } from './mapView';

/** What lies on the browser's map. */

export type Library = typeof Leaflet;
export type Opened = { L: Library; map: Leaflet.Map };

export const pointOf = ({ latitude, longitude }: Place): [number, number] => [latitude, longitude];
export const placeOf = ({ lat, lng }: Leaflet.LatLng): Place => ({ latitude: lat, longitude: lng });

/**
 * In React Native a bare number is a length, in CSS it needs a unit: fontSize 12 becomes "12px".
 * For these names the number itself is the value, so opacity 0.5 stays 0.5.
 */
const UNITLESS = ['fontWeight', 'opacity', 'zIndex'];
const cssOf = (style: TextStyle = {}) =>
  Object.fromEntries(
    Object.entries(style).map(([name, value]) => [
      name,
      typeof value === 'number' && !UNITLESS.includes(name) ? `${value}px` : value,
    ]),
  );

/**
 * Keyed by the look object itself: an equal copy gets an icon of its own, and a look altered in
 * place would keep its old one. An entry goes when nobody holds its look any more.
 */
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
  // The markup is handed over as text, because one element could stand in only one marker, while
  // from text the library builds each marker its own. The anchor is the point that lies on the
  // place: 40 wide and 50 high gives [20, 50], the middle of the lower edge.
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
  // Farther south is higher: latitude 25 gives 6500000, and 24.9999 gives 6500010 and lies over
  // it. From pole to pole the order runs from 0 to 18000000, never below zero.
  const order = Math.round((90 - marker.getLatLng().lat) * 1e5);
  return Object.assign(marker, {
    // Takes the place of the library's own method, so it must be set before the marker is added.
    // The element exists only from then on. Once it has its order, further calls change nothing.
    _updateZIndex: () => {
      const element = marker.getElement();
      if (element && !element.style.zIndex) element.style.zIndex = String(order);
    },
  });
}

/** A marker is a button, by finger and by key. */
export const pressing = (press: () => void): Leaflet.LeafletEventHandlerFnMap => ({
  click: press,
  keypress: ({ originalEvent }) => {
    if (originalEvent.key === 'Enter' || originalEvent.key === ' ') press();
  },
});

/** The elements on the map follow the list; whatever is the same object in it is left alone. */
export function useMarkers(
  opened: Opened | null,
  region: MapRest['region'] | null,
  markers: MapMarker[],
  onPress: MapProps['onMarkerPress'],
) {
  const pressed = useLatest(onPress);
  // What is on the map now, by key, with the marker object it was drawn from, to compare the next
  // list with.
  const [drawn] = useState(() => new Map<string, { marker: MapMarker; layer: Leaflet.Marker }>());
  // They go with their map.
  useEffect(() => (opened ? () => drawn.clear() : undefined), [opened, drawn]);

  useEffect(() => {
    if (!opened || !region) return;
    const { L, map } = opened;
    // Of two markers with the same key the later one wins.
    const near = new Map(markersNear(markers, region).map((marker) => [marker.key, marker]));
    for (const [key, { layer }] of drawn) {
      if (near.has(key)) continue;
      layer.remove();
      drawn.delete(key);
    }
    for (const [key, marker] of near) {
      const before = drawn.get(key);
      if (before?.marker === marker) continue;
      // The press handler is bound once, with the key alone, and looks up the newest `onPress`
      // when it runs. Focus by keyboard must not move the map, hence no panning.
      const layer =
        before?.layer ??
        settle(L.marker(pointOf(marker.place), { icon: iconOf(L, marker.look), autoPanOnFocus: false }))
          .on(pressing(() => pressed.current?.(key)))
          .addTo(map);
      // A new layer already has its place and look, so these two steps are only for one that was
      // there before.
      if (before && before.marker.place !== marker.place) layer.setLatLng(pointOf(marker.place));
      if (before && before.marker.look !== marker.look) layer.setIcon(iconOf(L, marker.look));
      const element = layer.getElement();
      element?.setAttribute('aria-label', marker.label);
      element?.setAttribute('data-testid', key);
      drawn.set(key, { marker, layer });
    }
  }, [opened, region, markers, drawn]);
}

export function useAreas(opened: Opened | null, areas: MapArea[]) {
  useEffect(() => {
    if (!opened) return;
    const { L, map } = opened;
    // The first ring is the outline and the others are cut out of it. Clicks pass through to the
    // map, which reports them as its own.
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

/**
 * 16 and two borders of 3 make 22, so a margin of -11 puts the middle on the place.
 */
const DOT = `<div style="width:16px;height:16px;margin:-11px;border:3px solid #fff;border-radius:50%;
  background:#4285F4;box-shadow:0 1px 4px #0006"></div>`;

/** As on phones, where the system draws it: only for those who have allowed it, and without asking. */
export function useRiderDot(opened: Opened | null, isShown: boolean) {
  useEffect(() => {
    if (!opened || !isShown) return;
    const { L, map } = opened;
    // The place [0, 0] is never seen: the dot joins the map only with its first fix. The offset
    // keeps it below the markers, whose order starts at 0.
    const dot = L.marker([0, 0], {
      icon: L.divIcon({ className: '', html: DOT, iconSize: [0, 0] }),
      interactive: false,
      keyboard: false,
      zIndexOffset: -1e6,
    });
    let watch: number | null = null;
    let permission: PermissionStatus | null = null;
    // Runs at the start and at each change of the permission. It begins one watch at most, and
    // only once permission is granted, so the browser has no question to put.
    const follow = () => {
      if (watch !== null || permission?.state !== 'granted') return;
      watch = navigator.geolocation.watchPosition(
        ({ coords }) => dot.setLatLng([coords.latitude, coords.longitude]).addTo(map),
        () => {
          // Without a fix the dot stays where it was last seen.
        },
      );
    };
    // The answer may come after the clean-up, which could then no longer take the listener off.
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
