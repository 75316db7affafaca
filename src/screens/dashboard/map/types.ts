import type { MachineType } from '@/models/records/machine';
import type { EFenceType } from '@/models/specificEFence';
import type { ScooterStation, VehicleStation } from '@/models/station';

/** The map of members and guests. It reads stations, areas, e-fences and the rider's position itself. */
export type DashboardMapProps = {
  /** Off for guests. */
  showsStations?: boolean;
  /** It has no marker: its sheet is its sign. */
  selectedSearchStation?: ScooterStation | VehicleStation | null;
  /** Only stations for its type are shown then, with their free bays. */
  rentingMachine?: { type: MachineType } | null;
  onSelectStation?: (type: MachineType, id: number) => void;
  onClearSelectedStation?: () => void;
  /** After each press on the map, also with an empty list: what lies under the finger. */
  onSelectSpecificEFenceTypes?: (types: EFenceType[]) => void;
};
