import { useRef } from 'react';
import { useUserBookingMachine } from '@/hooks/queries/booking';
import { stationIdOf } from './machineRules';
import { ScanHeader, type ScanStation } from './ScanHeader';
import { ScanScreen } from './ScanScreen';
import { PICK_UP } from './scanUses';

/** For riders who have booked a machine and stand before it. */
export function ScanQrCode() {
  const machine = useUserBookingMachine().data;
  const stationId = machine && stationIdOf(machine);
  // Once rented, the machine is no longer booked, and the rates would vanish for the last moment.
  const station = useRef<ScanStation | null>(null);
  if (machine && stationId) station.current = { type: machine.type, id: stationId };

  return <ScanScreen use={PICK_UP} header={station.current && <ScanHeader station={station.current} />} />;
}
