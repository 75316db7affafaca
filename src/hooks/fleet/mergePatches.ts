import type { Machine } from '@/models/machine';

/** A machine's id (number), or its unit's own number (text). */
export type MachineKey = number | string;
export type Patch<M> = { key?: MachineKey; keys?: MachineKey[]; transformData: Partial<M> | Record<string, unknown> };

/** What differs between the two fleets. */
export type MachineKind<M extends Machine> = {
  textKey: keyof M;
  /** The machine's member that names its station. */
  station: keyof M;
  /** The station's member that lists its machines. */
  machines: string;
  build: (fields: Partial<M>) => M;
};

/**
 * Where each machine stands in its list. Patches keep the order, so a patched list takes over the index of the one
 * before it and no batch has to walk the fleet, unless a machine has got another number.
 */
const indexes = new WeakMap<readonly Machine[], Map<MachineKey, number>>();

function indexOf<M extends Machine>({ textKey }: MachineKind<M>, machines: M[]) {
  let index = indexes.get(machines);
  if (!index) {
    index = new Map();
    for (const [position, machine] of machines.entries()) {
      if (machine.id !== null) index.set(machine.id, position);
      index.set(machine[textKey] as MachineKey, position);
    }
    indexes.set(machines, index);
  }
  return index;
}

const changes = (machine: object, fields: object) =>
  Object.entries(fields).some(([field, value]) => (machine as Record<string, unknown>)[field] !== value);

/**
 * The fleet after a batch of patches, later ones winning field by field. Machines that no patch changes stay the same
 * objects; `changed` tells each that does not, before and after.
 */
export function mergePatches<M extends Machine>(kind: MachineKind<M>, machines: M[], patches: Patch<M>[]) {
  const index = indexOf(kind, machines);
  // A short number that came as text is an id all the same.
  const find = (key: MachineKey) => index.get(key) ?? (typeof key === 'string' ? index.get(Number(key)) : undefined);

  const merged = new Map<number, object>();
  for (const { key, keys, transformData } of patches) {
    for (const one of keys?.length ? keys : key === undefined ? [] : [key]) {
      const position = find(one);
      if (position !== undefined) merged.set(position, { ...merged.get(position), ...transformData });
    }
  }

  const changed = new Map<M, M>();
  let isIndexKept = true;
  const next = [...machines];
  for (const [position, fields] of merged) {
    const before = machines[position] as M;
    if (!changes(before, fields)) continue;
    const after = kind.build({ ...before, ...fields });
    next[position] = after;
    changed.set(before, after);
    isIndexKept &&= before.id === after.id && before[kind.textKey] === after[kind.textKey];
  }
  if (changed.size === 0) return { machines, changed };
  if (isIndexKept) indexes.set(next, index);
  return { machines: next, changed };
}

/** Gives the stations that a change touches their machines anew, in the fleet's order; all others stay the same. */
export function regroup<M extends Machine, Station extends { id: number }>(
  kind: MachineKind<M>,
  stations: Station[],
  machines: M[],
  changed: Map<M, M>,
): Station[] {
  const arriving = new Map<unknown, M[]>();
  const touched = new Set<unknown>();
  for (const [before, after] of changed) {
    if (before.isOnService) touched.add(before[kind.station]);
    if (!after.isOnService) continue;
    const station = after[kind.station];
    touched.add(station);
    arriving.set(station, [...(arriving.get(station) ?? []), after]);
  }
  if (touched.size === 0) return stations;

  const index = indexOf(kind, machines);
  const position = (machine: M) => index.get(machine[kind.textKey] as MachineKey) ?? 0;
  return stations.map((station) => {
    if (!touched.has(station.id)) return station;
    const known = ((station as Record<string, unknown>)[kind.machines] ?? []) as M[];
    const staying = known.filter((machine) => !changed.has(machine));
    const group = [...staying, ...(arriving.get(station.id) ?? [])].sort((a, b) => position(a) - position(b));
    return { ...station, [kind.machines]: group };
  });
}
