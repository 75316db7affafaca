import { memo, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Image, Platform, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import GoogleMap, { Marker, type MapMarker as NativeMarker, Polygon, PROVIDER_GOOGLE } from 'react-native-maps';
import { useLatest } from '@/utils/useLatest';
import { onAppActive } from './appState';
import type { MapArea, MapCamera, MapMarker, MapPinProps, MapProps, MapRest, Place } from './map.types';
import { markersNear, placeInside, regionAt, ZOOM } from './mapView';
import { hasPositionPermission } from './position';

const MOVE_MS = 300;
/** Between a picture's loading and its being drawn. */
const DRAWN_AFTER_MS = 100;

type PressedKey = { current: MapProps['onMarkerPress'] };

/** A picture alone: the system keeps it once for all markers that show it. */
const PictureMarker = memo(({ marker, onPress }: { marker: MapMarker; onPress: PressedKey }) => (
  <Marker
    identifier={marker.key}
    testID={marker.key}
    accessibilityLabel={marker.label}
    coordinate={marker.place}
    // Each system scales only one of them to the screen's density.
    {...(Platform.OS === 'ios' ? { icon: marker.look.picture as number } : { image: marker.look.picture as number })}
    stopPropagation
    onPress={() => onPress.current?.(marker.key)}
  />
));

/** A picture with a text on it: a view, of which the system takes a picture. */
const TextMarker = memo(({ marker, onPress }: { marker: MapMarker; onPress: PressedKey }) => {
  const { picture, width, height, text, textStyle } = marker.look;
  // Mounted without tracking, an iPhone would never stop it.
  const [isTracked, setIsTracked] = useState(true);
  const [isLoaded, setIsLoaded] = useState(false);
  useEffect(() => {
    if (!isLoaded) return;
    const timer = setTimeout(() => setIsTracked(false), DRAWN_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isLoaded]);
  return (
    <Marker
      identifier={marker.key}
      testID={marker.key}
      accessibilityLabel={marker.label}
      coordinate={marker.place}
      tracksViewChanges={isTracked}
      stopPropagation
      onPress={() => onPress.current?.(marker.key)}
    >
      <View style={{ width, height }} collapsable={false}>
        {/* A picture that fades in would be kept half seen. */}
        <Image source={picture} style={{ width, height }} fadeDuration={0} onLoadEnd={() => setIsLoaded(true)} />
        <Text style={[styles.text, textStyle]} allowFontScaling={false} numberOfLines={1}>
          {text}
        </Text>
      </View>
    </Marker>
  );
});

let lastId = 0;
const ids = new WeakMap<object, number>();

/** A name for each object: some markers and polygons take a changed look or ring only when they are made anew. */
function idOf(object: object) {
  const id = ids.get(object) ?? ++lastId;
  ids.set(object, id);
  return id;
}

// The polygon keeps its former holes when it is given none at all.
const NO_HOLES: Place[][] = [];

const Area = memo(({ area: { corners, holes = NO_HOLES, fill, line, lineWidth } }: { area: MapArea }) => (
  <Polygon coordinates={corners} holes={holes} fillColor={fill} strokeColor={line} strokeWidth={lineWidth} />
));

/** The system's own dot, shown only to apps that may know the position: asked again whenever that can have changed. */
function useRiderDot(isWanted: boolean) {
  const [isAllowed, setIsAllowed] = useState(false);
  const [ask] = useState(() => () => {
    hasPositionPermission().then(setIsAllowed, () => setIsAllowed(false));
  });
  useEffect(() => {
    if (!isWanted) return;
    ask();
    return onAppActive(ask);
  }, [isWanted, ask]);
  return { isShown: isWanted && isAllowed, ask };
}

const NO_AREAS: MapArea[] = [];
const NO_MARKERS: MapMarker[] = [];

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
  const map = useRef<GoogleMap>(null);
  const window = useWindowDimensions();
  const [first] = useState(start);
  const [region, setRegion] = useState<MapRest['region'] | null>(null);
  const isReady = useRef(false);
  const waiting = useRef<MapCamera | null>(null);
  const rests = useRef(0);
  const rider = useRiderDot(showsRider);

  const pressed = useLatest(onMarkerPress);

  const moveTo = (camera: MapCamera) => {
    // Whoever moves to the rider has just been allowed to know where that is.
    rider.ask();
    if (isReady.current) map.current?.animateCamera(camera, { duration: MOVE_MS });
    else waiting.current = { ...waiting.current, ...camera };
  };
  useImperativeHandle(ref, () => ({ moveTo }));

  const rest = (reached: MapRest) => {
    setRegion(reached.region);
    onRest?.(reached);
  };

  const begin = () => {
    isReady.current = true;
    rest({ region: regionAt(first.center, first.zoom, window), zoom: first.zoom });
    if (waiting.current) moveTo(waiting.current);
  };

  const comeToRest = async (reached: MapRest['region']) => {
    if (!isReady.current) return;
    rests.current += 1;
    const turn = rests.current;
    // It fails only when the map has gone meanwhile.
    const camera = await map.current?.getCamera().catch(() => null);
    if (!camera || turn !== rests.current) return;
    // The systems' own limits are out of reach for now, so the map is led back.
    const inside = placeInside(camera.center, bounds);
    if (inside) moveTo({ center: inside });
    else rest({ region: reached, zoom: camera.zoom ?? first.zoom });
  };

  return (
    <GoogleMap
      ref={map}
      style={StyleSheet.absoluteFill}
      provider={PROVIDER_GOOGLE}
      customMapStyle={style}
      userInterfaceStyle="light"
      initialCamera={{ ...first, pitch: 0, heading: 0, altitude: 0 }}
      minZoomLevel={ZOOM.farthest}
      maxZoomLevel={ZOOM.nearest}
      showsUserLocation={rider.isShown}
      showsMyLocationButton={false}
      toolbarEnabled={false}
      moveOnMarkerPress={false}
      onMapReady={begin}
      onPress={({ nativeEvent }) => onPress?.(nativeEvent.coordinate)}
      onRegionChangeStart={(_, { isGesture }) => {
        if (isGesture) onDragStart?.();
      }}
      onRegionChangeComplete={comeToRest}
    >
      {areas.map((area) => (
        <Area key={`${area.key} ${idOf(area.corners)}`} area={area} />
      ))}
      {(region ? markersNear(markers, region) : NO_MARKERS).map((marker) => {
        const Drawn = marker.look.text === undefined ? PictureMarker : TextMarker;
        return <Drawn key={`${marker.key} ${idOf(marker.look)}`} marker={marker} onPress={pressed} />;
      })}
      {children}
    </GoogleMap>
  );
}

export function MapPin({ place, glideMs = 0, look, onPress, children }: MapPinProps) {
  const marker = useRef<NativeMarker>(null);
  const [first] = useState(place);
  const shown = useRef(place);
  // An iPhone's Google map knows no such order: there the pin is at its new place at once.
  const isGliding = glideMs > 0 && Platform.OS === 'android';
  useEffect(() => {
    if (!isGliding || shown.current === place) return;
    shown.current = place;
    marker.current?.animateMarkerToCoordinate(place, glideMs);
  }, [place, glideMs, isGliding]);

  const [drawnLook, setDrawnLook] = useState<string | null>(null);
  useEffect(() => {
    const timer = setTimeout(() => setDrawnLook(look), 5 * DRAWN_AFTER_MS);
    return () => clearTimeout(timer);
  }, [look]);

  return (
    <Marker
      ref={marker}
      // A pin that glides is moved by the system alone.
      coordinate={isGliding ? first : place}
      tracksViewChanges={drawnLook !== look}
      stopPropagation
      onPress={onPress && (() => onPress())}
    >
      {children}
    </Marker>
  );
}

const styles = StyleSheet.create({
  text: { position: 'absolute', includeFontPadding: false },
});
