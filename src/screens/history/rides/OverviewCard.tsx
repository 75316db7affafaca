/*
 * Renders a ride as a history row whose picture, title, time and amount follow from the ride, its
 * bill and whether the caller counts it as paid. Payment is decided outside, but a running ride
 * looks paid whatever the caller says. Props that belong to the row alone pass through to
 * HistoryRow.
 */
import { BUTTON_ID } from '@/components/buttonId';
import { deviceTypeMap } from '@/constants/machines';
import { ScreenNames } from '@/constants/screenNames';
import { computeRentalDurationMinutes } from '@/models/checkout/rideFields';
import type { RentalLog } from '@/models/rentalLog';
import adminReturnScooter from '@/styles/images/RentalLogs/admin_return_scooter.png';
import adminReturnVehicle from '@/styles/images/RentalLogs/admin_return_vehicle.png';
import paidScooter from '@/styles/images/RentalLogs/scooter.png';
import unpaidScooter from '@/styles/images/RentalLogs/unpaid_scooter.png';
import unpaidVehicle from '@/styles/images/RentalLogs/unpaid_vehicle.png';
import paidVehicle from '@/styles/images/RentalLogs/vehicle.png';
import { HistoryRow, type HistoryRowProps } from '../records/HistoryRow';
import { recordTime } from '../recordTime';
import { estimateOfRide } from './estimateOfRide';

/**
 * Keyed by look, then by machine type: a new type needs a picture under each look.
 */
const PICTURES = {
  paid: { SCOOTER: paidScooter, VEHICLE: paidVehicle },
  unpaid: { SCOOTER: unpaidScooter, VEHICLE: unpaidVehicle },
  adminReturn: { SCOOTER: adminReturnScooter, VEHICLE: adminReturnVehicle },
};

/** What a machine's name tells that is not known otherwise: old rides outlive their machines. */
export const vehicleModelOf = ({ billObject, isScooter }: RentalLog) =>
  billObject?.deviceType ?? (isScooter ? 'SCOOTER' : 'IE125');

type Props = HistoryRowProps & {
  rentalLog: RentalLog;
  vehicleModel?: string;
  isPaid?: boolean;
  onPress?: () => void;
};

/** A ride in one row. */
export function OverviewCard({ rentalLog, vehicleModel = '', isPaid = true, onPress = () => {}, ...row }: Props) {
  const { id, billObject: bill, cost, lastRentalStartedAt, machineType, isRunning } = rentalLog;
  // Before its end nobody can pay a ride.
  const isDue = !isPaid && !isRunning;
  // A return by customer service shows only while the ride is due. Once paid, it looks like any
  // other paid ride.
  const look = !isDue ? 'paid' : bill?.isAdminReturn ? 'adminReturn' : 'unpaid';
  const billedKind = bill?.userRidePlanId ? '方案騎乘' : '一般騎乘';
  const kind = look === 'adminReturn' ? '客服還車' : billedKind;
  const { totalCeilMinutes } = computeRentalDurationMinutes(bill);

  // A model that deviceTypeMap lacks falls back to the ride's machine type, so a picture is still
  // found. With a bill the amount is estimated, so 100 with 30 coins gives 70; without one it is
  // the ride's own cost.
  return (
    <HistoryRow
      {...row}
      id={`${BUTTON_ID.MAIN.GO_TO(ScreenNames.RENTAL_LOG_DETAILS_SCREEN)}_${id}`}
      picture={PICTURES[look][deviceTypeMap[vehicleModel] ?? machineType]}
      title={`${kind} / ${totalCeilMinutes} 分鐘`}
      time={recordTime(lastRentalStartedAt) + (isDue ? ' - 未完成結帳' : '')}
      amount={bill ? estimateOfRide(bill).getEstimateBillCost(bill) : cost}
      isPaid={!isDue}
      onPress={onPress}
    />
  );
}
