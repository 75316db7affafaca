/*
 * Describes the two towns as map data: their locations, the regions they cover, the e-fences, and
 * the stretches of road with a warning. Shapes and points are given as offsets in degrees from a
 * town's centre, so they move along when the centre does. `locationMetaAt` finds a location by its
 * id and returns its metadata as text, adding picture addresses for the world that asks.
 */
import type { EFenceProperties, EFenceRecord, EnterAction } from '@/models/records/eFence';
import type { LocationRecord, MapRegionRecord, RegionPolygon, WarningSectionRecord } from '@/models/records/station';
import { CENTRE, HOME, NORTH_LAKE } from '../city/stations';

export const LOCATION_KEY = HOME.key;
/** Its staff get no pass. */
export const STUDENTS_ONLY_SCHOOL = NORTH_LAKE.key;
/**
 * Ids follow the order of the array: HOME is 1 and NORTH_LAKE is 2. Swapping them would swap the
 * metadata too.
 */
export const locations: LocationRecord[] = [HOME, NORTH_LAKE].map(({ key }, index) => ({ id: index + 1, name: key }));

/** A rectangle, its middle given in degrees from the centre of a town. */
function rectangle(north: number, east: number, height: number, width: number, centre = CENTRE): RegionPolygon {
  // The latitude of the northern edge. For the first e-fence it is 0.004 + 0.001 = 0.005 above the
  // centre, and its western edge is 0.006 - 0.0015 = 0.0045 to the east. Corners run clockwise
  // from the north-west as latitude, longitude, and the first is not repeated.
  const top = centre.latitude + north + height / 2;
  const left = centre.longitude + east - width / 2;
  return [
    [top, left],
    [top, left + width],
    [top - height, left + width],
    [top - height, left],
  ];
}

/**
 * The text holds a list of polygons even when there is only one.
 */
const region = (name: string, ...polygons: RegionPolygon[]): MapRegionRecord => ({
  name,
  metaValue: JSON.stringify(polygons),
});

/**
 * The second region is in two pieces with a gap: one ends at the centre's longitude, the other
 * starts 0.004 degrees east of it.
 */
export const regions: MapRegionRecord[] = [
  region(LOCATION_KEY, rectangle(0, 0, 0.026, 0.038)),
  // This table writes the key its own way.
  region(
    'north_lake',
    rectangle(0, -0.009, 0.014, 0.018, NORTH_LAKE.centre),
    rectangle(0, 0.011, 0.01, 0.014, NORTH_LAKE.centre),
  ),
];

/**
 * Keyed by the name of the action; one that is missing here would leave its fence without a
 * colour.
 */
const COLORS: Record<string, string> = {
  slowdown: '#3BBD81',
  noThrottle: '#EF8041',
  disableCommands: '#A5131A',
  toNormalSpeed: '#007AFF',
};

function eFence(
  id: number,
  polygon: RegionPolygon,
  priority: number,
  action: EnterAction,
  isShown = true,
): EFenceRecord {
  // Unlike a region's polygons, these properties stay an object and are not turned into text.
  const properties: EFenceProperties = {
    polygon,
    color: COLORS[action.action],
    priority,
    isEFenceShowOnApp: isShown,
    enterActions: [action],
  };
  return { id, properties };
}

/**
 * Only the user's lock command is listed.
 */
const NO_LOCK: EnterAction = { action: 'disableCommands', commandsToDisable: { user: { lock: true } } };

/**
 * Fences 1 and 4 are the only ones that overlap, with equal priority. Number 6 has the highest
 * priority but is not shown in the app.
 */
export const eFences: EFenceRecord[] = [
  eFence(1, rectangle(0.004, 0.006, 0.002, 0.003), 3, { action: 'slowdown' }),
  eFence(2, rectangle(-0.004, -0.006, 0.002, 0.002), 1, { action: 'noThrottle' }),
  eFence(3, rectangle(-0.003, 0.007, 0.002, 0.003), 2, NO_LOCK),
  // Lies half on the first one, and does the same.
  eFence(4, rectangle(0.005, 0.0075, 0.002, 0.003), 3, { action: 'slowdown' }),
  eFence(5, rectangle(0.001, -0.004, 0.0015, 0.002), 4, { action: 'toNormalSpeed' }),
  eFence(6, rectangle(0.0015, 0.0015, 0.001, 0.001), 5, { action: 'slowdown' }, false),
];

/**
 * The pictures are left out because their address is known only when a world asks.
 */
const warningSections: Omit<WarningSectionRecord, 'imgSrc'>[] = [
  {
    name: '湖畔下坡',
    latitude: CENTRE.latitude + 0.003,
    longitude: CENTRE.longitude - 0.004,
    description: '坡度較陡，請提早減速。',
  },
  {
    name: '圖書館路口',
    latitude: CENTRE.latitude - 0.002,
    longitude: CENTRE.longitude + 0.005,
    description: '行人眾多，請減速慢行並禮讓行人。',
  },
  {
    name: '體育館彎道',
    latitude: CENTRE.latitude + 0.005,
    longitude: CENTRE.longitude + 0.008,
    description: '視線不佳，過彎前請先按煞車。',
  },
];

/** A location's metadata, by key. `address` is that of the world, which serves the pictures too. */
export function locationMetaAt(address: string, locationId: number): Record<string, string> {
  // Whoever registers there is asked nothing, and has no stretch of road to learn.
  if (locations.find(({ id }) => id === locationId)?.name === NORTH_LAKE.key) {
    return { warning_section: '[]', is_user_to_be_determined_area: '1' };
  }
  // The index becomes the view, so the third section asks for '/2'. Reordering the list changes
  // the pictures.
  const sections: WarningSectionRecord[] = warningSections.map((section, view) => ({
    ...section,
    imgSrc: `${address}pictures/street/${encodeURIComponent(section.name)}/${view}`,
  }));
  // An unknown id ends up here too and gets the same answer as HOME.
  return { warning_section: JSON.stringify(sections), is_user_to_be_determined_area: '0' };
}
