/*
 * Turns stations into the markers of a map, and marker keys back into stations. For each station
 * it is decided whether it is shown and which number it bears, then a look is taken from a store
 * shared by all maps. Objects are reused on purpose at each stage, look, marker and list, since
 * each stage tells by identity whether anything has changed. So looks, markers and stations must
 * be replaced and not altered in place.
 */
import type { ImageSourcePropType } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { MapZoomLevels } from '@/constants/map';
import type { MachineType } from '@/models/records/machine';
import { type Station, type Stations, stationFigures } from '@/models/station';
import type { MapMarker, MarkerLook } from '@/platform/map.types';
import { Colors } from '@/styles/colors';
import allStations from '@/styles/images/marker_all_80.png';
import vehiclePinAvailable from '@/styles/images/marker_all_EM_1_available.png';
import vehiclePinEmpty from '@/styles/images/marker_all_EM_1_empty.png';
import vehicleAvailable from '@/styles/images/marker_all_EM_available.png';
import vehicleEmpty from '@/styles/images/marker_all_EM_empty.png';
import scooterPinAvailable from '@/styles/images/marker_all_LM_1_available.png';
import scooterPinEmpty from '@/styles/images/marker_all_LM_1_empty.png';
import scooterAvailable from '@/styles/images/marker_all_LM_available.png';
import scooterEmpty from '@/styles/images/marker_all_LM_empty.png';
import parkingPinAvailable from '@/styles/images/marker_all_parking_1_available.png';
import parkingPinEmpty from '@/styles/images/marker_all_parking_1_empty.png';
import parkingAvailable from '@/styles/images/marker_all_parking_available.png';
import parkingEmpty from '@/styles/images/marker_all_parking_empty.png';
import { Typography } from '@/styles/typography';
import { getStationNumberLocations } from '@/utils/geo';

const { LEVEL_0, LEVEL_1, LEVEL_2, LEVEL_3, LEVEL_1_ZOOM, LEVEL_2_ZOOM, LEVEL_3_ZOOM } = MapZoomLevels;
export type ZoomLevel = typeof LEVEL_0 | typeof LEVEL_1 | typeof LEVEL_2 | typeof LEVEL_3;

/**
 * A zoom exactly on a threshold belongs to the level farther away: 15.01 is level 0, but 15 is
 * level 1.
 */
export function zoomLevelOf(zoom: number): ZoomLevel {
  if (zoom > LEVEL_1_ZOOM) return LEVEL_0;
  if (zoom > LEVEL_2_ZOOM) return LEVEL_1;
  return zoom > LEVEL_3_ZOOM ? LEVEL_2 : LEVEL_3;
}

type Pictures = {
  /** With the number on them. */
  empty: ImageSourcePropType;
  available: ImageSourcePropType;
  /**
   * The pictures for zero differ in width, and the number's field is worked out from it; a new
   * picture needs its own width here.
   */
  emptyWidth: number;
  /** Farther away, without it. */
  pinEmpty: ImageSourcePropType;
  pinAvailable: ImageSourcePropType;
};
const PICTURES: Record<MachineType, Pictures> = {
  SCOOTER: {
    empty: scooterEmpty,
    available: scooterAvailable,
    emptyWidth: 54,
    pinEmpty: scooterPinEmpty,
    pinAvailable: scooterPinAvailable,
  },
  VEHICLE: {
    empty: vehicleEmpty,
    available: vehicleAvailable,
    emptyWidth: 62,
    pinEmpty: vehiclePinEmpty,
    pinAvailable: vehiclePinAvailable,
  },
};
/** For riders who look for a place to return theirs. */
const PARKING = {
  empty: parkingEmpty,
  available: parkingAvailable,
  emptyWidth: 54,
  pinEmpty: parkingPinEmpty,
  pinAvailable: parkingPinAvailable,
};

const AVAILABLE_WIDTH = 74;
const NUMBERED_HEIGHT = 50;
const PIN = { width: 46, height: 52 };
/** Where the white disc ends, and how far before the picture's edge the field beside it. */
const DISC_END = 35;
const FIELD_MARGIN = 2;
const FIELD_MIDDLE = 22;

const { fontSize, lineHeight } = Typography.caption1;
/**
 * The number is centred in the field to the right of the disc. A width of 74 leaves 74 - 2 - 35 =
 * 37 for it, the 54 of an empty scooter station leaves 17.
 */
const numberStyle = (width: number, color: string): MarkerLook['textStyle'] => ({
  fontFamily: 'NotoSansTC-Bold',
  fontWeight: '700',
  fontSize,
  lineHeight,
  color,
  textAlign: 'center',
  left: DISC_END,
  width: width - FIELD_MARGIN - DISC_END,
  top: FIELD_MIDDLE - lineHeight / 2,
});

function buildLook(type: MachineType, isRenting: boolean, zoomLevel: ZoomLevel, number: number): MarkerLook {
  // While the rider is renting, the parking pictures replace all those of the type, the width
  // included: for an e-motorbike station `emptyWidth` goes from 62 to 54. Otherwise `false` is
  // spread, which adds nothing.
  const pictures = { ...PICTURES[type], ...(isRenting && PARKING) };
  // At the farthest level neither type nor number matters, one picture serves all.
  if (zoomLevel === LEVEL_3) return { picture: allStations, ...PIN };
  if (zoomLevel !== LEVEL_0) return { picture: number > 0 ? pictures.pinAvailable : pictures.pinEmpty, ...PIN };
  const [picture, width, color] =
    number > 0
      ? [pictures.available, AVAILABLE_WIDTH, Colors.TEXT_PRIMARY]
      : [pictures.empty, pictures.emptyWidth, Colors.TEXT_WHITE];
  return { picture, width, height: NUMBERED_HEIGHT, text: String(number), textStyle: numberStyle(width, color) };
}

/**
 * Lives as long as the module and is shared by all maps, so a look must not be changed once it is
 * in here.
 */
const looks = new Map<string, MarkerLook>();

/** The same object for all that look alike. */
function lookOf(type: MachineType, isRenting: boolean, zoomLevel: ZoomLevel, number: number) {
  // Away from the nearest level only zero or not zero can be seen, so 3 and 7 both become 1 and
  // share a look. A station that goes from 7 machines to 6 then keeps its picture object.
  const shown = zoomLevel === LEVEL_0 ? number : Math.min(number, 1);
  // For example `SCOOTER,false,0,3`: whatever `buildLook` depends on has to be part of this name,
  // or stations would get each other's looks.
  const name = [type, isRenting, zoomLevel, shown].join();
  const look = looks.get(name) ?? buildLook(type, isRenting, zoomLevel, shown);
  looks.set(name, look);
  return look;
}

export type MarkerView = {
  zoomLevel: ZoomLevel;
  /** The type of the machine that the rider rides. */
  rentingType: MachineType | null;
  /** Whose scooter stations are shown; null: everybody's. */
  locationKey: string | null;
  /** The station whose sheet is open. */
  selected: { type: MachineType; id: number } | null;
};

const KEYS: Record<MachineType, string> = { SCOOTER: 'scooterStation_', VEHICLE: 'vehicleStation_' };
/**
 * Neither prefix may begin with the other, because `stationOfMarker` tells the types apart by
 * them.
 */
const prefixOf = (type: MachineType) => BUTTON_ID.MAIN.SELECT(KEYS[type]);

/** The two kinds are numbered apart. */
export const markerKeyOf = ({ type, id }: Pick<Station, 'type' | 'id'>) => `${prefixOf(type)}${id}`;

export function stationOfMarker(key: string): Pick<Station, 'type' | 'id'> {
  // Undoes `markerKeyOf`: `main_selectScooterStation_2` gives type SCOOTER and id 2. A key without
  // the scooter prefix is taken for a vehicle station's, so pass in none but keys made there.
  const type = key.startsWith(prefixOf('SCOOTER')) ? 'SCOOTER' : 'VEHICLE';
  return { type, id: Number(key.slice(prefixOf(type).length)) };
}

function isOfLocation({ stationNumber }: Station, locationKey: string | null) {
  // Without a location in sight, or with a station number that is not text, the station is shown
  // rather than hidden.
  if (!locationKey || typeof stationNumber !== 'string') return true;
  // One code in common is enough: the key `north-lake` is split into `north` and `lake`, and a
  // station of either belongs to it.
  const codes = locationKey.split('-');
  return getStationNumberLocations(stationNumber).some((code) => codes.includes(code));
}

function isShown(station: Station, { locationKey, rentingType, selected }: MarkerView) {
  const { type, id, latitude, longitude } = station;
  if (rentingType && rentingType !== type) return false;
  // Type and id are both compared, since a scooter station and a vehicle station can have the same
  // id.
  if (selected?.type === type && selected.id === id) return false;
  // Phones crash on a marker without a place.
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return false;
  // The location narrows down scooter stations alone; vehicle stations are shown wherever the map
  // is.
  return type === 'VEHICLE' || isOfLocation(station, locationKey);
}

function buildMarker(station: Station, { rentingType, zoomLevel }: MarkerView, before: MapMarker | undefined) {
  const { machines, bays } = stationFigures(station);
  // A rider with a machine needs a place to leave it, so the number changes its meaning from
  // machines to free bays, and the label below changes with it.
  const number = rentingType ? bays : machines;
  const { type, name, latitude, longitude } = station;
  const look = lookOf(type, !!rentingType, zoomLevel, number);
  const label = `${name}，${rentingType ? `${number} 個空位` : `${number} 輛車`}`;
  const isSamePlace = before?.place.latitude === latitude && before.place.longitude === longitude;
  // Comparing looks with `===` works because `lookOf` hands out the same object for the same
  // appearance.
  if (before && isSamePlace && before.look === look && before.label === label) return before;
  return {
    key: before?.key ?? markerKeyOf(station),
    place: before && isSamePlace ? before.place : { latitude, longitude },
    look,
    label,
  };
}

/**
 * Works out the markers of one map. Machines change many times a second, and few of these changes alter a number:
 * markers that stay as they are stay the same objects, and so does their list.
 */
export function stationMarkers() {
  type Known = { station: Station; view: MarkerView; isShown: boolean; marker: MapMarker };
  // One map for each type, as ids are unique only within a type.
  const known: Record<MachineType, Map<number, Known>> = { SCOOTER: new Map(), VEHICLE: new Map() };
  let latest: MapMarker[] = [];

  const see = (station: Station, view: MarkerView) => {
    const before = known[station.type].get(station.id);
    // The quick way out for stations that have not been renewed. Both comparisons are by identity,
    // so a caller that builds a new `view` each time loses this shortcut.
    if (before?.station === station && before.view === view) return before;
    // The marker is built for hidden stations too. One that disappears and comes back unchanged,
    // such as a station that was selected for a while, thus gets its old marker object again.
    const now = { station, view, isShown: isShown(station, view), marker: buildMarker(station, view, before?.marker) };
    known[station.type].set(station.id, now);
    return now;
  };

  return ({ scooterStations = [], vehicleStations = [] }: Partial<Stations>, view: MarkerView): MapMarker[] => {
    const next: MapMarker[] = [];
    // Scooter stations come first and each list keeps its order, which the comparison by index
    // below relies on.
    for (const stations of [scooterStations, vehicleStations]) {
      for (const station of stations) {
        const seen = see(station, view);
        if (seen.isShown) next.push(seen.marker);
      }
    }
    // The length is compared as well, because `every` would also be true for a list that has
    // merely lost its last markers. A change of order counts as a change.
    const isSame = next.length === latest.length && next.every((marker, index) => marker === latest[index]);
    if (!isSame) latest = next;
    return latest;
  };
}
