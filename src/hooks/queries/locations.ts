import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { type EntryKey, writeEntry } from '@/api/queryClient';
import { LOCATION_META_KEYS } from '@/constants/app';
import { jsonField } from '@/models/jsonField';
import type { EFenceRecord } from '@/models/records/eFence';
import type { LocationMetaRecord, RegionPolygon, WarningSectionRecord } from '@/models/records/station';
import { transformUserInstance } from '@/stores/userStore';
import { getUserGeoLocation, isPositionMissing } from '@/utils/location';
import { defineQuery, type ReadState } from './defineQuery';
import { rowsOf } from './rowsOf';

type Fix = Awaited<ReturnType<typeof getUserGeoLocation>>;
const POSITION: EntryKey<Fix> = ['user', 'location'];

export const useGeoLocation = defineQuery({
  key: POSITION,
  read: () => getUserGeoLocation((fix) => writeEntry(POSITION, fix)),
  load: 'onRefetch',
  // A missing permission stays missing, and a fix that didn't come has already taken its 15 seconds.
  retry: () => false,
  patch: transformUserInstance('location'),
});

/** For pages that take no fix and can do without one. They wait for the first answer only, and never a second time. */
export function useKnownPosition() {
  const { data, isFetching, isFetched } = useGeoLocation();
  return { position: data, isAwaited: isFetching && !isFetched && !isPositionMissing() };
}

export const useScooterMeta = defineQuery({
  key: ['scooter', 'meta'],
  read: () => rowsOf(nestApi.getScooterMeta()),
});

export const useLocationMetaByNameAndMetaKey = defineQuery({
  key: (name?: string | null, metaKey?: string) => ['locationMeta', name ?? null, metaKey ?? ''],
  isQuiet: true,
  read: async (name?, metaKey = ''): Promise<LocationMetaRecord[]> => {
    if (!name) return [];
    const locations = await rowsOf(nestApi.getLocationByCustomQuery({ where: { name } }));
    const location = locations.find((candidate) => candidate.name === name);
    if (!location) return [];
    return rowsOf(nestApi.getLocationMetaByIdAndKey({ locationId: location.id, metaKey }));
  },
  when: (name, metaKey) => name && metaKey,
  placeholder: [],
});

/** Of an entry whose placeholder passes for an answer: whether the true one is still on its way. */
export const isAwaited = ({
  isKnown,
  isFetched,
  isFetching,
}: Pick<ReadState<object>, 'isKnown' | 'isFetched' | 'isFetching'>) => !isKnown && (isFetching || !isFetched);

function useLocationMeta(name: string | null | undefined, metaKey: string) {
  const read = useLocationMetaByNameAndMetaKey(name, metaKey);
  // Without a name there is nothing to wait for.
  const isLoading = Boolean(name) && isAwaited(read);
  return { row: read.data[0], isLoading, isError: read.isError, refetch: read.refetch };
}

export function useIsUserToBeDeterminedArea(name?: string | null) {
  const { row, isLoading } = useLocationMeta(name, LOCATION_META_KEYS.IS_USER_TO_BE_DETERMINED_AREA);
  return { isLoading, isUserToBeDeterminedArea: Boolean(Number(row?.metaValue)) };
}

const NO_SECTIONS: WarningSectionRecord[] = [];
const warningSectionsOf = jsonField(NO_SECTIONS);

export function useWarningSection(name?: string | null) {
  const { row, ...read } = useLocationMeta(name, LOCATION_META_KEYS.WARNING_SECTION);
  return { ...read, data: row ? warningSectionsOf(row, row.metaValue) : NO_SECTIONS };
}

export const useLocationSpecificEFences = defineQuery({
  key: ['locationSpecificEFences'],
  isQuiet: true,
  // Copied, because that fails for half an answer: better here than on the map.
  read: async () => [...(await rowsOf(nestApi.getLocationSpecificEFences()))],
  // No-parking rules must not vanish from the map with one failed reload.
  fallback: [] as EFenceRecord[],
});

/** The service writes a point as a pair, maps want it named. */
export class MapEFenceParser {
  constructor(readonly rawData: RegionPolygon[] = []) {}

  convertToObject() {
    return this.rawData.map((polygon) => polygon.map(([latitude, longitude]) => ({ latitude, longitude })));
  }
}

type MapRegions = Record<string, ReturnType<MapEFenceParser['convertToObject']>>;

const polygonsOf = jsonField<RegionPolygon[]>([]);

export const useMapRegions = defineQuery({
  key: ['mapRegions'],
  isQuiet: true,
  read: async (): Promise<MapRegions> => {
    const rows = await rowsOf(accountApi.getEFenceDisplayRanges());
    return Object.fromEntries(
      rows.map((row) => [row.name, new MapEFenceParser(polygonsOf(row, row.metaValue)).convertToObject()]),
    );
  },
  placeholder: {},
});
