import { MachineConstants } from '@/constants/machines';
import type { Machine } from '@/models/machine';
import { storage } from '@/platform/storage';

const NEW_MODEL = MachineConstants.SCOOTER_WGT;
/** Of the phone, not of an account. */
const RECORD_KEY = `rent_${NEW_MODEL}`;

async function isRecorded() {
  try {
    const { recorded } = JSON.parse((await storage.getItem(RECORD_KEY)) ?? '{}') as { recorded?: boolean };
    return recorded === true;
  } catch {
    // What can't be read may say so: the rider is not held up a second time.
    return true;
  }
}

/** The machine is of the new model, and nobody has been taught it on this phone. */
export async function isInstructionDue({ id, type, VehicleModel }: Pick<Machine, 'id' | 'type' | 'VehicleModel'>) {
  return Boolean(id) && type === MachineConstants.SCOOTER && VehicleModel === NEW_MODEL && !(await isRecorded());
}

export async function recordInstruction() {
  try {
    await storage.setItem(RECORD_KEY, JSON.stringify({ recorded: true }));
  } catch (error) {
    // The next rider of the model is taught again.
    console.warn(error);
  }
}
