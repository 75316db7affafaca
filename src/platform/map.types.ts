import type { ReactNode, Ref } from 'react';
import type { ImageSourcePropType, TextStyle } from 'react-native';

export type Place = { latitude: number; longitude: number };
export type MapRest = { region: Place & { latitudeDelta: number; longitudeDelta: number }; zoom: number };

/** A rule of Google's styling format. */
export type MapStyleRule = {
  featureType?: string;
  elementType?: string;
  stylers: { color?: string; visibility?: string; weight?: number }[];
};

/** One object for all markers that look alike: each platform draws it once. */
export type MarkerLook = {
  picture: ImageSourcePropType;
  width: number;
  height: number;
  text?: string;
  textStyle?: TextStyle;
};

/** One of many. Unchanged ones stay the same objects, and so does their list. */
export type MapMarker = {
  /** The test id too. */
  key: string;
  /** Under the middle of its lower edge. */
  place: Place;
  look: MarkerLook;
  /** For screen readers. */
  label: string;
};

export type MapArea = {
  key: string;
  corners: Place[];
  holes?: Place[][];
  fill: string;
  line: string;
  lineWidth: number;
};

/** Without a zoom the map keeps its own. */
export type MapCamera = { center: Place; zoom?: number };
export type MapHandle = { moveTo: (camera: MapCamera) => void };

/** Fills its parent. Zoom 8 to 21. */
export type MapProps = {
  start: { center: Place; zoom: number };
  /** Google's own without it. */
  style?: MapStyleRule[];
  bounds?: { northEast: Place; southWest: Place };
  showsRider?: boolean;
  /** In drawing order, below all markers. */
  areas?: MapArea[];
  markers?: MapMarker[];
  /** Never reaches `onPress`. */
  onMarkerPress?: (key: string) => void;
  onPress?: (place: Place) => void;
  /** The rider's finger begins to move the map. */
  onDragStart?: () => void;
  /** Once when the map is ready, without a movement, then each time it has come to rest. */
  onRest?: (rest: MapRest) => void;
  /** `MapPin`s. */
  children?: ReactNode;
  /** Asked before the map is ready, it moves then. */
  ref?: Ref<MapHandle>;
};

/** One of few, drawn from any view. */
export type MapPinProps = {
  place: Place;
  /** How long a change of place takes. */
  glideMs?: number;
  /** Phones show a picture of the children, taken anew when this text changes. */
  look: string;
  onPress?: () => void;
  children: ReactNode;
};
