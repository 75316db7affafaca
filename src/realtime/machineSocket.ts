import { readEntry } from '@/api/queryClient';
import { vehicleMessageTransform } from '@/hooks/fleet/machinePatches';
import { scooterMessageTransformQueue } from '@/hooks/fleet/scooterPatchQueue';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import type { MachineChange } from '@/models/records/socket';
import { useMachinesStore } from '@/stores/machinesStore';
import { defineSocket } from './defineSocket';
import { Repeater } from './repeater';

/** Numbers that are names: leading zeros count, and some are too long to be numbers. */
const TEXT_FIELDS = new Set(['imei', 'IMEI', 'ModemID', 'iccid', 'CCID', 'mobileNumber', 'EngineLicenseNumber']);

function readValue(text: string | null): unknown {
  if (text === null || text === 'null') return null;
  if (typeof text !== 'string') return text;
  const number = Number(text);
  if (!Number.isNaN(number)) return number;
  const word = text.toLowerCase();
  return word === 'true' ? true : word === 'false' ? false : text;
}

/** The service sends every changed field as text. */
export function transformStringToData(record: Record<string, string | null>): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(record).map(([field, text]) => [
      field,
      TEXT_FIELDS.has(field) && text !== 'null' ? text : readValue(text),
    ]),
  );
}

const LONGEST_ID = 5;

function patchOf({ key, data }: MachineChange) {
  const identifier = key.split('-')[1] ?? '';
  return {
    key: identifier.length > LONGEST_ID ? identifier : Number(identifier),
    transformData: transformStringToData(data),
  };
}

/** Once the map has machines and stations, nobody waits for what is still missing, such as their batteries. */
const isMapKnown = () =>
  useMachinesStore.getState().isAlreadyTakenMachines && readEntry(useInitialStations.key()) !== undefined;
const fleet = new Repeater(refetchMachinesAndStations, () => (isMapKnown() ? 30_000 : undefined));

let beganAt = 0;

/** Has the whole fleet loaded for everybody, and asks on for what is missing. */
export function loadFleet() {
  beganAt = Date.now();
  fleet.start();
}

/** At a start, and when the rider comes back, it is loaded just before the socket opens. */
const JUST_NOW_MS = 5000;

/** Follows the live state of every machine. */
export const useMachineSocket = defineSocket(() => ({
  channels: ['data-changed__scootersInfo', 'data-changed__vehiclesInfo'],
  messages: {
    'data-changed__scootersInfo': (change: MachineChange) => scooterMessageTransformQueue.push(patchOf(change)),
    'data-changed__vehiclesInfo': (change: MachineChange) => vehicleMessageTransform(patchOf(change)),
  },
  reload: async () => {
    if (Date.now() - beganAt > JUST_NOW_MS) loadFleet();
    return true;
  },
}));
