import type { MachineChange } from '@/models/records/socket';
import type { World } from '../world';
import { type Machine, wholeRow } from './machines';

const CHANNELS = { SCOOTER: 'data-changed__scootersInfo', VEHICLE: 'data-changed__vehiclesInfo' } as const;

/** Changes a machine and tells every app that follows it: only the fields that differ, all as text. */
export function changeMachine(world: World, machine: Machine, patch: Partial<Machine>) {
  const before = new Map<string, unknown>(Object.entries(wholeRow(machine)));
  Object.assign(machine, patch);
  const changed = Object.entries(wholeRow(machine)).filter(([field, value]) => before.get(field) !== value);
  if (!changed.length) return;
  const data = Object.fromEntries(changed.map(([field, value]) => [field, String(value)]));
  world.sockets.publish(CHANNELS[machine.type], { key: `machine-${machine.id}`, data } satisfies MachineChange);
}
