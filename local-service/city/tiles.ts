import type { StationRecord } from '@/models/records/station';
import { seededRandom } from '../random';
import type { World } from '../world';
import { CENTRE, STEP } from './stations';

/**
 * The ground of the browser's map: a net of streets without an end, worked out where somebody looks. Its crossings are
 * counted from the middle of the riders' town. Each lies on a station, or wherever its own number puts it.
 */

type Point = { latitude: number; longitude: number };
type Pixel = [x: number, y: number];

const SIZE = 256;
const COLORS = {
  land: '#F7F9ED',
  edge: '#E1E6D6',
  street: '#FFFFFF',
  park: '#DDF0DF',
  water: '#C5DFE6',
  name: '#7C8A84',
};
/** As parts of a block, which is 350 m long. */
const WIDTHS = { lane: 0.03, street: 0.055, avenue: 0.08 };
const AVENUE_EVERY = 4;
/** In pixels. Streets never lie closer: from afar only some of them are drawn. */
const LEAST_BLOCK = 24;
/** Streets so far apart have names, and lanes between them. */
const DETAILED_BLOCK = 70;

const NAMES = ['大學', '松林', '晨光', '書院', '小河', '風城', '石橋', '青草'];
const nameOf = (index: number) => NAMES.at(index % NAMES.length);
const PARKS_AMONG_BLOCKS = 0.1;
/** North of the town's middle. */
const LAKE_ROW = 1;

const keyOf = (row: number, column: number) => `${row},${column}`;
/** The town's middle is the middle of a block. */
const rowOf = ({ latitude }: Point) => (latitude - CENTRE.latitude) / STEP + 0.5;
const columnOf = ({ longitude }: Point) => (longitude - CENTRE.longitude) / STEP + 0.5;

/** Of stations that share a crossing, the first one lies on it and the others on lanes. */
function layStreets(stations: StationRecord[]) {
  const onCrossings = new Map<string, Point>();
  const onLanes = new Map<string, Point[]>();
  for (const station of stations) {
    const [row, column] = [rowOf(station), columnOf(station)];
    const crossing = keyOf(Math.round(row), Math.round(column));
    const block = keyOf(Math.floor(row), Math.floor(column));
    if (onCrossings.has(crossing)) onLanes.set(block, [...(onLanes.get(block) ?? []), station]);
    else onCrossings.set(crossing, station);
  }
  const crossing = (row: number, column: number): Point => {
    const random = seededRandom(keyOf(row, column));
    const shifted = (index: number) => (index - 0.5 + (random() - 0.5) * 0.5) * STEP;
    return (
      onCrossings.get(keyOf(row, column)) ?? {
        latitude: CENTRE.latitude + shifted(row),
        longitude: CENTRE.longitude + shifted(column),
      }
    );
  };
  /** It fills two blocks with no street between them, and no station. */
  let lake = 1;
  while ([lake, lake + 1].some((column) => onLanes.has(keyOf(LAKE_ROW, column)))) lake += 1;
  return { crossing, onLanes, lake };
}

const nets = new WeakMap<World, ReturnType<typeof layStreets>>();
function netOf(world: World) {
  const net = nets.get(world) ?? layStreets([...world.scooterStations, ...world.vehicleStations]);
  nets.set(world, net);
  return net;
}

/** Between places and the pixels of a tile, as all web maps count them. */
function projection(zoom: number, x: number, y: number) {
  const all = SIZE * 2 ** zoom;
  return {
    pixelOf: ({ latitude, longitude }: Point): Pixel => [
      (longitude / 360 + 0.5) * all - x * SIZE,
      (0.5 - Math.asinh(Math.tan((latitude * Math.PI) / 180)) / (2 * Math.PI)) * all - y * SIZE,
    ],
    placeAt: (right: number, down: number): Point => ({
      longitude: ((right + x * SIZE) / all - 0.5) * 360,
      latitude: (Math.atan(Math.sinh((0.5 - (down + y * SIZE) / all) * 2 * Math.PI)) * 180) / Math.PI,
    }),
    block: (STEP * all) / 360,
  };
}

const middle = (...pixels: Pixel[]): Pixel => [
  pixels.reduce((sum, [x]) => sum + x, 0) / pixels.length,
  pixels.reduce((sum, [, y]) => sum + y, 0) / pixels.length,
];
const path = (...pixels: Pixel[]) => `M${pixels.map((pixel) => pixel.map((value) => value.toFixed(1))).join('L')}`;
/** Every so many, from before the first to behind the last. */
const range = (first: number, last: number, step: number) =>
  Array.from(
    { length: Math.ceil((last - first) / step) + 4 },
    (_, index) => (Math.floor(first / step) + index - 1) * step,
  );

/** One square of the map, as SVG. */
export function tile(world: World, zoom: number, x: number, y: number) {
  const net = netOf(world);
  const { pixelOf, placeAt, block } = projection(zoom, x, y);
  const [southWest, northEast] = [placeAt(0, SIZE), placeAt(SIZE, 0)];
  const step = 2 ** Math.max(0, Math.ceil(Math.log2(LEAST_BLOCK / block)));
  const isDetailed = block >= DETAILED_BLOCK;
  const rows = range(rowOf(southWest), rowOf(northEast), step);
  const columns = range(columnOf(southWest), columnOf(northEast), step);
  const crossing = (row: number, column: number) => pixelOf(net.crossing(row, column));

  const ways = { lane: '', street: '', avenue: '' };
  const kindOf = (index: number) => (index % AVENUE_EVERY ? 'street' : 'avenue');
  for (const row of rows) ways[kindOf(row)] += path(...columns.map((column) => crossing(row, column)));
  for (const column of columns) ways[kindOf(column)] += path(...rows.map((row) => crossing(row, column)));

  const grounds: string[] = [];
  const names: string[] = [];
  const write = (name: string, [left, top]: Pixel, angle = 0) => {
    if (isDetailed) names.push(`<text transform="translate(${left} ${top}) rotate(${angle})" y="4">${name}</text>`);
  };
  /** With round corners, and clear of the streets around it. */
  const fill = (color: string, name: string, corners: Pixel[]) => {
    const heart = middle(...corners);
    const inner = corners.map((corner) => middle(corner, corner, corner, heart));
    grounds.push(`<path d="${path(...inner)}Z" fill="${color}" stroke="${color}" stroke-width="${block * 0.2}"/>`);
    write(name, heart);
  };
  const drawBlock = (row: number, column: number) => {
    const [a, b, c, d] = [
      crossing(row, column),
      crossing(row, column + 1),
      crossing(row + 1, column + 1),
      crossing(row + 1, column),
    ] as const;
    if ((row + column) % 3 === 0) {
      write(`${nameOf(row)}路`, middle(a, b), (Math.atan2(b[1] - a[1], b[0] - a[0]) * 180) / Math.PI);
    }
    if (row === LAKE_ROW && column === net.lake) {
      fill(COLORS.water, '青湖', [a, b, crossing(row, column + 2), crossing(row + 1, column + 2), c, d]);
      return;
    }
    if (row === LAKE_ROW && column === net.lake + 1) return;
    const stations = net.onLanes.get(keyOf(row, column));
    if (!stations && seededRandom(`park ${keyOf(row, column)}`)() < PARKS_AMONG_BLOCKS) {
      fill(COLORS.park, `${nameOf(row * 3 + column)}公園`, [a, b, c, d]);
      return;
    }
    if (!isDetailed) return;
    for (const heart of stations?.map(pixelOf) ?? [middle(a, b, c, d)]) {
      ways.lane += path(middle(a, b), heart, middle(c, d)) + path(middle(b, c), heart, middle(d, a));
    }
  };
  if (step === 1) for (const row of rows) for (const column of columns) drawBlock(row, column);

  const strokes = (color: string, extra: number) =>
    (['lane', 'street', 'avenue'] as const).map(
      (way) =>
        `<path d="${ways[way]}" stroke="${color}" stroke-width="${Math.max(1.5, block * WIDTHS[way]) + extra}"/>`,
    );
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" stroke-linejoin="round">
    <rect width="${SIZE}" height="${SIZE}" fill="${COLORS.land}"/><g fill="none">${[...strokes(COLORS.edge, 1.5), ...strokes(COLORS.street, 0)].join('')}</g>${grounds.join('')}
    <g font-family="sans-serif" font-size="11" fill="${COLORS.name}" text-anchor="middle">${names.join('')}</g></svg>`;
}
