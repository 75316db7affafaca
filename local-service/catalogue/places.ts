import type { EFenceProperties, EFenceRecord, EnterAction } from '@/models/records/eFence';
import type { LocationRecord, MapRegionRecord, RegionPolygon, WarningSectionRecord } from '@/models/records/station';
import { CENTRE, HOME, NORTH_LAKE } from '../city/stations';

export const LOCATION_KEY = HOME.key;
export const locations: LocationRecord[] = [HOME, NORTH_LAKE].map(({ key }, index) => ({ id: index + 1, name: key }));

/** A rectangle, its middle given in degrees from the centre of a town. */
function rectangle(north: number, east: number, height: number, width: number, centre = CENTRE): RegionPolygon {
  const top = centre.latitude + north + height / 2;
  const left = centre.longitude + east - width / 2;
  return [
    [top, left],
    [top, left + width],
    [top - height, left + width],
    [top - height, left],
  ];
}

const region = (name: string, ...polygons: RegionPolygon[]): MapRegionRecord => ({
  name,
  metaValue: JSON.stringify(polygons),
});

export const regions: MapRegionRecord[] = [
  region(LOCATION_KEY, rectangle(0, 0, 0.026, 0.038)),
  // This table writes the key its own way.
  region(
    'north_lake',
    rectangle(0, -0.009, 0.014, 0.018, NORTH_LAKE.centre),
    rectangle(0, 0.011, 0.01, 0.014, NORTH_LAKE.centre),
  ),
];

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
  const properties: EFenceProperties = {
    polygon,
    color: COLORS[action.action],
    priority,
    isEFenceShowOnApp: isShown,
    enterActions: [action],
  };
  return { id, properties };
}

const NO_LOCK: EnterAction = { action: 'disableCommands', commandsToDisable: { user: { lock: true } } };

export const eFences: EFenceRecord[] = [
  eFence(1, rectangle(0.004, 0.006, 0.002, 0.003), 3, { action: 'slowdown' }),
  eFence(2, rectangle(-0.004, -0.006, 0.002, 0.002), 1, { action: 'noThrottle' }),
  eFence(3, rectangle(-0.003, 0.007, 0.002, 0.003), 2, NO_LOCK),
  // Lies half on the first one, and does the same.
  eFence(4, rectangle(0.005, 0.0075, 0.002, 0.003), 3, { action: 'slowdown' }),
  eFence(5, rectangle(0.001, -0.004, 0.0015, 0.002), 4, { action: 'toNormalSpeed' }),
  eFence(6, rectangle(0.0015, 0.0015, 0.001, 0.001), 5, { action: 'slowdown' }, false),
];

const warningSections: WarningSectionRecord[] = [
  {
    name: '湖畔下坡',
    latitude: CENTRE.latitude + 0.003,
    longitude: CENTRE.longitude - 0.004,
    imgSrc: '',
    description: '坡度較陡，請提早減速。',
  },
];

/** Rows of a location's metadata, by key. */
export const locationMeta: Record<string, string> = {
  warning_section: JSON.stringify(warningSections),
  is_user_to_be_determined_area: '0',
};
