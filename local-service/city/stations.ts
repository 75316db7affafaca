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
const COLUMNS = 10;
const STEP = 0.0032;

/** Stations on a loose grid round the centre. Both kinds count their ids from 1, as the real service does. */
function place(count: number, random: Random, nameOf: (index: number) => string): StationRecord[] {
  const rows = Math.ceil(count / COLUMNS);
  return Array.from({ length: count }, (_, index) => ({
    id: index + 1,
    name: nameOf(index),
    latitude: CENTRE.latitude + (Math.floor(index / COLUMNS) - (rows - 1) / 2 + (random() - 0.5) * 0.6) * STEP,
    longitude: CENTRE.longitude + ((index % COLUMNS) - (COLUMNS - 1) / 2 + (random() - 0.5) * 0.6) * STEP,
    totalParkingSpace: 8 + Math.floor(random() * 12),
    stationNumber: `HC_${String(index + 1).padStart(3, '0')}`,
    coverResource: null,
    coverResourceTwo: null,
    coverResourceThree: null,
  }));
}

export const scooterStations = (random: Random) =>
  place(60, random, (index) => `${PLACES[index % PLACES.length]}${SIDES[Math.floor(index / PLACES.length)]}`);

export const vehicleStations = (random: Random) => place(15, random, (index) => `${PLACES[index]}機車站`);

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
