import { act } from '@testing-library/react-native';
import { type ReactNode, useEffect, useImperativeHandle } from 'react';
import { Text, TouchableOpacity, View } from 'react-native';
import type { MapCamera, MapPinProps, MapProps, MapRest, Place } from '@/platform/map.types';

/**
 * In place of the map: `jest.mock('@/platform/map', () => require('@/testing/mapStandIn'))`. Its markers are buttons
 * with their labels, found by their keys too; `testMap` tells of the rest, and moves it.
 */
let props: MapProps | null = null;

/** What the service answers about areas when there are none. */
export const NO_AREAS = {
  'GET ravo-options': [],
  'GET location-meta/cache/efence-display-ranges': [],
  'GET location-meta/multi-feature-efences': [],
};

export const testMap = {
  /** Where the app has led the camera, oldest first. */
  moves: [] as MapCamera[],
  /** What is rendered below the markers. */
  areas: () => props?.areas ?? [],
  markers: () => props?.markers ?? [],
  press: (place: Place) => act(() => props?.onPress?.(place)),
  drag: () => act(() => props?.onDragStart?.()),
  /** The map has come to rest there. */
  rest: ({ latitude, longitude, zoom = 16, span = 0.01 }: Place & { zoom?: number; span?: number }) => {
    const region: MapRest['region'] = { latitude, longitude, latitudeDelta: span, longitudeDelta: span };
    return act(() => props?.onRest?.({ region, zoom }));
  },
};

export function MapView(given: MapProps) {
  props = given;
  useImperativeHandle(given.ref, () => ({ moveTo: (camera) => void testMap.moves.push(camera) }));
  useEffect(() => {
    testMap.moves = [];
    return () => {
      props = null;
    };
  }, []);
  return (
    <View testID="map">
      {given.markers?.map(({ key, label, look }) => (
        <TouchableOpacity
          key={key}
          testID={key}
          accessibilityRole="button"
          accessibilityLabel={label}
          onPress={() => given.onMarkerPress?.(key)}
        >
          <Text>{look.text}</Text>
        </TouchableOpacity>
      ))}
      {given.children}
    </View>
  );
}

export function MapPin({ onPress, children }: MapPinProps): ReactNode {
  return onPress ? <TouchableOpacity onPress={onPress}>{children}</TouchableOpacity> : <View>{children}</View>;
}
