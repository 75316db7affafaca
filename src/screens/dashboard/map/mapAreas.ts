import type { EFenceRecord } from '@/models/records/eFence';
import { type EFenceType, SpecificEFenceSpecification } from '@/models/specificEFence';
import type { MapArea, Place } from '@/platform/map.types';
import { Colors } from '@/styles/colors';
import { isInArea, regionsOf } from '@/utils/geo';

/** Taiwan and the sea around it. */
const EVERYWHERE: Place[] = [
  { latitude: 27, longitude: 125 },
  { latitude: 20, longitude: 125 },
  { latitude: 20, longitude: 115 },
  { latitude: 27, longitude: 115 },
];

/** Grey lies over all that is out of service: the regions of the location in sight are cut out, or all of them. */
export function serviceMask(regions: Record<string, Place[][]>, locationKey: string | null): MapArea {
  return {
    key: 'serviceMask',
    corners: EVERYWHERE,
    holes: locationKey ? regionsOf(regions, locationKey) : Object.values(regions).flat(),
    fill: '#E5E5E599',
    line: '#585959',
    lineWidth: 2,
  };
}

export type ShownEFence = Pick<EFenceRecord, 'enterActions'> & { area: MapArea };

/** One that is written wrongly is nowhere. */
function cornerOf(corner: unknown): Place {
  const [latitude, longitude] = Array.isArray(corner) ? corner : [];
  return { latitude, longitude };
}

/** The areas with rules of their own that riders are to see. */
export function shownEFences(records: EFenceRecord[]): ShownEFence[] {
  return records.flatMap((record) => {
    const { id, polygon, color, isEFenceShowOnApp, enterActions } = { ...record, ...record?.properties };
    const corners = (Array.isArray(polygon) ? polygon : []).map(cornerOf);
    // Phones crash on an area without a place.
    const hasPlace = corners.length > 2 && corners.every((corner) => Object.values(corner).every(Number.isFinite));
    if (!isEFenceShowOnApp || !hasPlace) return [];
    const line = color ?? Colors.DARK_GREY;
    const area = { key: `eFence_${id}`, corners, fill: `${line}30`, line, lineWidth: 2 };
    return [{ enterActions, area }];
  });
}

/** What the areas under the rider's finger do to a machine. */
export const eFenceTypesAt = (place: Place, eFences: ShownEFence[]): EFenceType[] =>
  SpecificEFenceSpecification.getEFenceTypesByEFences(eFences.filter(({ area }) => isInArea(place, area.corners)));
