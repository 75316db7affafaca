/**
 * Plain records of stations, named places and map areas. A station has up to three pictures, and
 * each may be absent, null or without a link. Points of a polygon put latitude first, the reverse
 * of GeoJSON, so swapping them moves the area.
 */
export type ResourceRecord = { link?: string | null };

export type StationRecord = {
  id: number;
  name: string;
  latitude: number;
  longitude: number;
  totalParkingSpace?: number;
  /** Area code, "_", number. */
  stationNumber?: string;
  coverResource?: ResourceRecord | null;
  coverResourceTwo?: ResourceRecord | null;
  coverResourceThree?: ResourceRecord | null;
};

export type LocationRecord = { id: number; name: string };
export type LocationMetaRecord = { metaKey?: string; metaValue: string };

/** `metaValue` is the JSON text of `RegionPolygon[]`. */
export type MapRegionRecord = { name: string; metaValue: string };
export type RegionPolygon = [latitude: number, longitude: number][];

export type WarningSectionRecord = {
  name: string;
  latitude: number;
  longitude: number;
  imgSrc: string;
  description: string;
};
