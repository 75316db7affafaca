import type { EFenceProperties, EFenceRecord, EnterAction } from '@/models/records/eFence';
import type { LocationRecord, MapRegionRecord, RegionPolygon, WarningSectionRecord } from '@/models/records/station';
import { CENTRE } from '../city/stations';

export const LOCATION_KEY = 'hsinchu';
export const locations: LocationRecord[] = [{ id: 1, name: LOCATION_KEY }];

/** A rectangle, its middle given in degrees from the city's centre. */
function rectangle(north: number, east: number, height: number, width: number): RegionPolygon {
  const top = CENTRE.latitude + north + height / 2;
  const left = CENTRE.longitude + east - width / 2;
  return [
    [top, left],
    [top, left + width],
    [top - height, left + width],
    [top - height, left],
  ];
}

export const regions: MapRegionRecord[] = [
  { name: LOCATION_KEY, metaValue: JSON.stringify([rectangle(0, 0, 0.026, 0.038)] satisfies RegionPolygon[]) },
];

function eFence(
  id: number,
  polygon: RegionPolygon,
  color: string,
  priority: number,
  action: EnterAction,
): EFenceRecord {
  const properties: EFenceProperties = { polygon, color, priority, isEFenceShowOnApp: true, enterActions: [action] };
  return { id, properties };
}

export const eFences: EFenceRecord[] = [
  eFence(1, rectangle(0.004, 0.006, 0.002, 0.003), '#DEF4EA', 3, { action: 'slowdown' }),
  eFence(2, rectangle(-0.004, -0.006, 0.002, 0.002), '#FFEFD2', 1, { action: 'noThrottle' }),
  eFence(3, rectangle(-0.003, 0.007, 0.002, 0.003), '#FDF4F4', 2, {
    action: 'disableCommands',
    commandsToDisable: { user: { lock: true } },
  }),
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
