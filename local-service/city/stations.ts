import type { StationRecord } from '@/models/records/station';
import type { Random } from '../random';

/** Where the app's map starts. */
export const CENTRE = { latitude: 24.786910883028696, longitude: 120.99727397867707 };

const PLACES = [
  '圖書館',
  '體育館',
  '學生宿舍',
  '活動中心',
  '行政大樓',
  '工程館',
  '管理學院',
  '藝文中心',
  '湖畔步道',
  '公園北口',
  '公園南口',
  '火車站前',
  '市場口',
  '醫院大門',
  '科技大樓',
];
const SIDES = ['', '東側', '西側', '二'];
const LEAST_COLUMNS = 10;
/** Between stations, and between streets. */
export const STEP = 0.0032;

type Area = { key: string; centre: { latitude: number; longitude: number }; prefix: string };

/** Where the riders are. */
export const HOME: Area = { key: 'hsinchu', centre: CENTRE, prefix: '' };
/** A second town, 50 km away: its scooters stay there, and the map shows one town's scooter stations at a time. */
export const NORTH_LAKE: Area = {
  key: 'north-lake',
  centre: { latitude: CENTRE.latitude + 0.3, longitude: CENTRE.longitude + 0.37 },
  prefix: '北湖',
};

type StationsOfWorld = { count: number; ofNorthLake: number };
const SHARES = { scooters: 0.8, ofNorthLake: 0.15 };

/** Stations on a loose grid round the middle of their town. */
function place(area: Area, count: number, random: Random, nameOf: (index: number) => string): StationRecord[] {
  const columns = Math.max(LEAST_COLUMNS, Math.ceil(Math.sqrt(count)));
  const rows = Math.ceil(count / columns);
  return Array.from({ length: count }, (_, index) => ({
    id: index + 1,
    name: area.prefix + nameOf(index),
    latitude: area.centre.latitude + (Math.floor(index / columns) - (rows - 1) / 2 + (random() - 0.5) * 0.6) * STEP,
    longitude: area.centre.longitude + ((index % columns) - (columns - 1) / 2 + (random() - 0.5) * 0.6) * STEP,
    totalParkingSpace: 8 + Math.floor(random() * 12),
    stationNumber: `${area.key}_${String(index + 1).padStart(3, '0')}`,
    coverResource: null,
    coverResourceTwo: null,
    coverResourceThree: null,
  }));
}

const placeName = (index: number) => {
  const round = Math.floor(index / PLACES.length);
  return `${PLACES[index % PLACES.length]}${SIDES[round] ?? round + 1}`;
};

/** Both kinds count their ids from 1, as the real service does. */
function ofBothTowns({ count, ofNorthLake }: StationsOfWorld, random: Random, nameOf: (index: number) => string) {
  const home = place(HOME, count, random, nameOf);
  const away = place(NORTH_LAKE, ofNorthLake, random, nameOf);
  return [...home, ...away.map((station) => ({ ...station, id: station.id + count }))];
}

export const STATION_COUNT = 75;

/** The two kinds of stations; the second town comes on top of the count. */
export function buildStations(count: number, random: Random) {
  const scooters = Math.round(count * SHARES.scooters);
  const town = (all: number) => ({ count: all, ofNorthLake: Math.ceil(all * SHARES.ofNorthLake) });
  const stations = {
    scooters: ofBothTowns(town(scooters), random, placeName),
    vehicles: ofBothTowns(town(count - scooters), random, (index) => `${placeName(index)}機車站`),
  };
  startAtScooters(stations);
  return stations;
}

export const isOf = ({ key }: Area, { stationNumber }: StationRecord) => !!stationNumber?.startsWith(`${key}_`);

/** The stations among which a machine of that station moves. */
export const stationsOfTown = (stations: StationRecord[], station: StationRecord | undefined) =>
  stations.filter((other) => isOf(NORTH_LAKE, other) === (!!station && isOf(NORTH_LAKE, station)));

type Point = { latitude: number; longitude: number };

export function metresBetween(from: Point, to: Point) {
  const north = (to.latitude - from.latitude) * 111_320;
  const east = (to.longitude - from.longitude) * 111_320 * Math.cos((from.latitude * Math.PI) / 180);
  return Math.hypot(north, east);
}

export function nearestStation(stations: StationRecord[], point: Point): StationRecord {
  const [first, ...others] = stations;
  if (!first) throw new Error('A city without stations.');
  return others.reduce((best, next) => (metresBetween(next, point) < metresBetween(best, point) ? next : best), first);
}

/** Riders begin in the middle of the town, and only scooter stations have rates: one of them has to be the nearest. */
function startAtScooters({ scooters, vehicles }: Record<'scooters' | 'vehicles', StationRecord[]>) {
  if (!scooters.length || !vehicles.length) return;
  const [scooter, vehicle] = [nearestStation(scooters, CENTRE), nearestStation(vehicles, CENTRE)];
  if (metresBetween(scooter, CENTRE) < metresBetween(vehicle, CENTRE)) return;
  const { latitude, longitude } = scooter;
  Object.assign(scooter, { latitude: vehicle.latitude, longitude: vehicle.longitude });
  Object.assign(vehicle, { latitude, longitude });
}
