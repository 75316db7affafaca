/*
 * Describes the requests for scooters: lists and statuses, renting, returning, bills and checkout.
 * The two bill requests share one translation of the query, so the same end time and coupon reach
 * both in the same form.
 */
import type {
  MachineCommand,
  RentReply,
  RentRequest,
  ReturnReply,
  ReturnRequest,
  ScooterRecord,
  ScooterStatusRecord,
} from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import type { StationRidePlanReply } from '@/models/records/plan';
import type { BillQuery, EstimatedBillReply, RideBill } from '@/models/records/rideBill';
import type { StationRecord } from '@/models/records/station';
import { DateClass } from '@/utils/date';
import { asGiven, at, get, post } from './endpoint';

/**
 * A missing end time and a null coupon both become undefined, which the HTTP library leaves out of
 * the address. The end time goes out in milliseconds. The coupon is tested for null only, so an id
 * of 0 would still be sent.
 */
const estimateParams = ({ rentalEndedAt, userCouponId }: BillQuery = {}) => ({
  lastRentalEndedAtForCalculationMillis: rentalEndedAt ? new DateClass(rentalEndedAt).unixMs : undefined,
  userCouponId: userCouponId ?? undefined,
});

export const scooterApi = {
  getActiveScooterStationInfo: get<StationRecord[]>('/scooter-rental-stations/active-stations'),
  getAllScootersInfos: get<ScooterRecord[]>('/scooters-infos'),
  getAllScooterStatuses: get<ScooterStatusRecord[]>('/scooter-statuses'),
  updateScooterStatus: post<unknown, [MachineCommand]>('/scooter-statuses/update-status', asGiven),
  rentScooter: post<RentReply, [RentRequest]>('/scooters-infos/new-rent', asGiven),
  returnScooter: post<ReturnReply, [ReturnRequest]>('/scooters-infos/return', asGiven),
  getScooterBill: get<RideBill, [BillQuery]>('/scooters-infos/bill', {
    // The bill also takes the rider's position, which the estimate does not send. Without a
    // location both coordinates are undefined and drop out, but the query itself must be given.
    params: (query) => ({
      latitude: query.location?.latitude,
      longitude: query.location?.longitude,
      ...estimateParams(query),
    }),
  }),
  getScooterEstimateBill: get<EstimatedBillReply, [BillQuery]>('/scooters-infos/estimate-bill', {
    params: estimateParams,
  }),
  checkoutScooter: post<CheckoutReply, [CheckoutRequest]>('/scooters-infos/checkout-with-creditcard', asGiven),
  checkoutScooterByLinePay: post<CheckoutReply, [CheckoutRequest]>('/scooters-infos/checkout-with-line-pay', asGiven),
  getScooterStationRidePlan: get<StationRidePlanReply, [stationId: number]>(
    (stationId) => at`/scooters-infos/get-possible-ride-plan/${stationId}`,
  ),
};
