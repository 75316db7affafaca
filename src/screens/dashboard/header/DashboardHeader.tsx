/*
 * Chooses the header of the map: a reduced one while a machine is booked or rented, otherwise the
 * one with search and news, followed by the entry to the jobs.
 */
import type { ComponentProps } from 'react';
import type { Machine } from '@/models/machine';
import { JobEntryPoint } from '../../jobs/JobEntryPoint';
import { HandlingVehicleDashboardHeader } from './HandlingVehicleDashboardHeader';
import { IdleDashboardHeader } from './IdleDashboardHeader';

type Props = ComponentProps<typeof IdleDashboardHeader> & {
  bookingMachine?: Machine | null;
  rentingMachine?: Machine | null;
};

export function DashboardHeader({ bookingMachine = null, rentingMachine = null, onShowMenu, ...idle }: Props) {
  // One of the two machines is enough. The idle props are dropped here; only the menu handler is
  // passed on.
  if (bookingMachine || rentingMachine) return <HandlingVehicleDashboardHeader onShowMenu={onShowMenu} />;
  return (
    <>
      <IdleDashboardHeader {...idle} onShowMenu={onShowMenu} />
      <JobEntryPoint />
    </>
  );
}
