/*
 * Measures how long a batch of patches takes to reach a fleet and its stations, through
 * mergePatches and regroup on one side and by rebuilding everything on the other. Both ways take a
 * city and a batch and return the next city, so `time` can feed each result into the following
 * round. They start from the same city and get equal batches, because `batch` depends on the round
 * number alone.
 */
import '../lib/withoutPhone';
import { type MachineKind, mergePatches, type Patch, regroup } from '@/hooks/fleet/mergePatches';
import { Scooter } from '@/models/machine';

const FLEET = 10_000;
const STATIONS = 1000;
const PATCHES = 1000;
const ROUNDS = 20;

const kind: MachineKind<Scooter> = {
  textKey: 'imei',
  station: 'scooterRentalStationId',
  machines: 'scootersInfo',
  build: (fields) => new Scooter(fields),
};

const fleet = Array.from(
  { length: FLEET },
  (_, id) =>
    new Scooter({ id, imei: `imei-${id}`, isActive: true, accountId: null, scooterRentalStationId: id % STATIONS }),
);
const stations = Array.from({ length: STATIONS }, (_, id) => ({
  id,
  scootersInfo: fleet.filter((scooter) => scooter.isOnServiceInStation(id)),
}));
/**
 * Steps of 7 keep the keys of one batch distinct: the highest, 999 * 7 + 19 = 7012, stays below
 * FLEET, so nothing wraps around. The next round moves every key up by one.
 */
const batch = (round: number): Patch<Scooter>[] =>
  Array.from({ length: PATCHES }, (_, count) => ({
    key: (count * 7 + round) % FLEET,
    transformData: { power: (count + round) % 100, speed: round },
  }));

type City = { machines: Scooter[]; stations: { id: number; scootersInfo: Scooter[] }[] };

function ours({ machines, stations }: City, patches: Patch<Scooter>[]): City {
  const merged = mergePatches(kind, machines, patches);
  return { machines: merged.machines, stations: regroup(kind, stations, merged.machines, merged.changed) };
}

/** Every scooter and every station built anew for each batch. */
function naive({ machines, stations }: City, patches: Patch<Scooter>[]): City {
  const changes = new Map<unknown, object>();
  // Patches with the same key add up, later fields over earlier ones.
  for (const { key, transformData } of patches) changes.set(key, { ...changes.get(key), ...transformData });
  const next = machines.map((scooter) => new Scooter({ ...scooter, ...changes.get(scooter.id) }));
  const groups = new Map<unknown, Scooter[]>();
  for (const scooter of next) {
    if (scooter.isOnService) {
      const { scooterRentalStationId: id } = scooter;
      groups.set(id, [...(groups.get(id) ?? []), scooter]);
    }
  }
  // A station that no scooter in service belongs to gets an empty list, not its former one.
  return {
    machines: next,
    stations: stations.map((station) => ({ ...station, scootersInfo: groups.get(station.id) ?? [] })),
  };
}

function time(apply: typeof ours) {
  let map: City = { machines: fleet, stations };
  // Three rounds go untimed, so the engine has already run the code when the clock starts.
  for (let round = 0; round < 3; round++) map = apply(map, batch(round));
  const from = performance.now();
  for (let round = 0; round < ROUNDS; round++) map = apply(map, batch(round));
  return (performance.now() - from) / ROUNDS;
}

export const run = () => [
  { what: `${PATCHES} patches in a fleet of ${FLEET} with ${STATIONS} stations`, ours: time(ours), naive: time(naive) },
];
