import { type Station, type Stations, stationFigures } from '@/models/station';
import { type Coordinate, computeDistance } from '@/utils/geo';

export type FoundStation = {
  type: Station['type'];
  title: string;
  img: string | null;
  parkingSpace: number;
  availableAmount: number;
  /** Metres from the rider; null while nobody knows where he or the station is. */
  distance: number | null;
  station: Station;
};

export type SearchResult = {
  stations: FoundStation[];
  /** No name contains the keyword: these are all there are. */
  isSuggestion: boolean;
};

/** Always this one: the map's changes ask again many times a minute, and only another answer redraws the field. */
export const NOTHING: SearchResult = { stations: [], isSuggestion: false };

function metresBetween({ latitude, longitude }: Partial<Coordinate>, rider: Coordinate | null) {
  if (!rider || latitude == null || longitude == null) return null;
  const metres = computeDistance(latitude, longitude, rider.latitude, rider.longitude) * 1000;
  return Number.isNaN(metres) ? null : metres;
}

const foundStationOf = (station: Station, rider: Coordinate | null): FoundStation => ({
  type: station.type,
  title: station.name,
  img: station.coverResource?.link || null,
  parkingSpace: station.totalParkingSpace ?? 0,
  availableAmount: stationFigures(station).machines,
  distance: metresBetween(station, rider),
  station,
});

/** The stations whose name contains the keyword, the nearest first; all of them when none does. */
export function searchStations(
  keyword: string,
  { vehicleStations = [], scooterStations = [] }: Partial<Stations>,
  rider: Coordinate | null,
): SearchResult {
  if (!keyword) return NOTHING;
  const all: Station[] = [...vehicleStations, ...scooterStations];
  const matching = all.filter(({ name }) => (name ?? '').includes(keyword));
  const isSuggestion = matching.length === 0;
  const stations = (isSuggestion ? all : matching).map((station) => foundStationOf(station, rider));
  const far = ({ distance }: FoundStation) => distance ?? Number.MAX_VALUE;
  return { stations: stations.sort((one, other) => far(one) - far(other)), isSuggestion };
}

export const distanceLabel = (metres: number) =>
  metres >= 1000 ? `${(metres / 1000).toFixed(1)} 公里` : `${Math.round(metres)}公尺`;

const LONGEST_KEYWORD = 20;

export function noMatchNotice(keyword: string) {
  const shown = keyword.length < LONGEST_KEYWORD ? keyword : `${keyword.slice(0, LONGEST_KEYWORD)}...`;
  return `嗷嗚，沒有符合「${shown}」的站點，可以參考下列您附近的其他站點：`;
}
