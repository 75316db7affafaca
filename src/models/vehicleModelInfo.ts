/*
 * Maps a machine's model to its picture and, for kick-scooters, a display name. Three of the
 * scooter constants share one entry, so a change to `firstScooter` shows for all of them.
 */
import { MachineConstants } from '@/constants/machines';
import scooter103pg from '@/styles/images/scooter_103pg_image.png';
import scooterC5 from '@/styles/images/scooter_c5_image.png';
import scooterWgt from '@/styles/images/scooter_wgt_image.png';
import em25 from '@/styles/images/vehicle_list_icon_EM25.png';
import em100 from '@/styles/images/vehicle_list_icon_EM100.png';
import ie125 from '@/styles/images/vehicle_list_icon_IE125.png';

/** Only kick-scooter models have a name. */
export type VehicleModelInfo = { readonly image: number | null; readonly modelName?: string };

const firstScooter: VehicleModelInfo = { image: scooter103pg, modelName: '1.0' };

const MODELS: Record<string, VehicleModelInfo> = {
  [MachineConstants.SCOOTER]: firstScooter,
  [MachineConstants.SCOOTER_VEHICLE_MODEL]: firstScooter,
  [MachineConstants.SCOOTER_103PG]: firstScooter,
  [MachineConstants.SCOOTER_C5]: { image: scooterC5, modelName: '2.0' },
  [MachineConstants.SCOOTER_WGT]: { image: scooterWgt, modelName: '3.0' },
  [MachineConstants.EM100]: { image: em100 },
  [MachineConstants.EM25]: { image: em25 },
  [MachineConstants.IE125]: { image: ie125 },
};

/**
 * A missing or unknown model gets an object with a null image and no name, so callers can read
 * `image` without checking the result first, but must handle null there.
 */
export const getVehicleInfo = (model?: string | null): VehicleModelInfo => MODELS[model ?? ''] ?? { image: null };
