import type { Machine } from '@/models/machine';

/** By what requests name a machine. */
export const machineIdsOf = (machine: Machine) =>
  machine.type === 'SCOOTER'
    ? { type: machine.type, imei: machine.imei }
    : { type: machine.type, modemID: machine.ModemID ?? undefined };
