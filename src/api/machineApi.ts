/*
 * Gives screens one set of operations for both machine types, picked by type from a record at the
 * end. Callers may hand over the identifiers of either type; each side takes out those it uses and
 * passes the call on to the account, scooter or vehicle requests. Lookups and station lists send
 * no request: they read the machines store at the moment of the call.
 */
import { MachineConstants } from '@/constants/machines';
import type { Machine, Scooter, Vehicle } from '@/models/machine';
import type { MachineType, RentReply, RentRequest, ReturnReply, ReturnRequest } from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest } from '@/models/records/payment';
import type { StationRidePlanReply } from '@/models/records/plan';
import type { ReservationRecord, ReservationRequest } from '@/models/records/reservation';
import type { BillQuery, EstimatedBillReply, RideBill } from '@/models/records/rideBill';
import type { StationRecord } from '@/models/records/station';
import { useMachinesStore } from '@/stores/machinesStore';
import { accountApi } from './accountApi';
import { nestApi } from './nestApi';
import { scooterApi } from './scooterApi';

type Reply<Body> = Promise<{ data: Body }>;
type Fleet = { scooters?: Scooter[]; vehicles?: Vehicle[] };
/**
 * Matching any one of the identifiers is enough, and the first such machine in list order wins, so
 * a key should not mix identifiers of two machines.
 */
type MachineKey = { id?: number | null; imei?: string | null; engineLicenseNumber?: string | null };
/**
 * Scooters are addressed by imei, vehicles by modemID. Both are optional here, so the compiler
 * does not notice when the one that is needed is left out.
 */
type Command = { commandType: string; accountId: number; imei?: string; modemID?: string };

/** What can be done with a machine of either type. Identifiers that a type does not use are ignored. */
export type MachineOperations = {
  bookMachine(request: ReservationRequest): Reply<ReservationRecord>;
  getMachine(key: MachineKey, machines?: Fleet): Machine | undefined;
  getBill(query: BillQuery): Reply<RideBill>;
  getEstimateBill(query: BillQuery): Reply<EstimatedBillReply>;
  rentMachine(request: RentRequest): Reply<RentReply>;
  returnMachine(request: ReturnRequest): Reply<ReturnReply>;
  checkout(payment: CheckoutRequest): Reply<CheckoutReply>;
  /** Undefined: machines of this type can't be paid that way. */
  checkoutByLinePay(payment: CheckoutRequest): Promise<{ data: CheckoutReply } | undefined>;
  fireCommandToMachine(command: Command): Reply<unknown>;
  getStationRidePlan(stationId: number): Reply<StationRidePlanReply>;
  scoreRentalLog(rating: { rentalLogId: number; rate: number }): Reply<unknown>;
  getStationWithMachineInstance(station: StationRecord): StationRecord & { type: MachineType };
};

/** The machines read this text as it is, blanks included. */
const parametersOf = (accountId: number) => `{ "uid": ${accountId} }`;

/**
 * Without the null check, a key that lacks an imei would match the first machine that lacks one
 * too. Only null and undefined are ruled out: an id of 0 still matches 0.
 */
const isSame = <T>(wished: T | null | undefined, value: T) => wished != null && wished === value;

const scooter: MachineOperations = {
  bookMachine: accountApi.reservationScootersInfo,
  // The default is evaluated on each call, so it sees the store's current list. An empty list that
  // is passed in counts as given and finds nothing.
  getMachine: ({ id, imei }, { scooters = useMachinesStore.getState().scooters } = {}) =>
    scooters.find((machine) => isSame(id, machine.id) || isSame(imei, machine.imei)),
  getBill: scooterApi.getScooterBill,
  getEstimateBill: scooterApi.getScooterEstimateBill,
  rentMachine: ({ engineLicenseNumber, imei, reservationId }) =>
    scooterApi.rentScooter({ engineLicenseNumber, imei, reservationId }),
  returnMachine: ({ imei }) => scooterApi.returnScooter({ imei }),
  checkout: scooterApi.checkoutScooter,
  checkoutByLinePay: scooterApi.checkoutScooterByLinePay,
  // For account 7 the parameters are the text { "uid": 7 }, a string inside the request and not a
  // nested record.
  fireCommandToMachine: ({ commandType, imei, accountId }) =>
    scooterApi.updateScooterStatus({ commandType, imei, parameters: parametersOf(accountId) }),
  getStationRidePlan: scooterApi.getScooterStationRidePlan,
  scoreRentalLog: accountApi.scoreScooterRentalLog,
  getStationWithMachineInstance: (station) => ({
    ...station,
    type: MachineConstants.SCOOTER,
    scooterInfos: useMachinesStore.getState().scooters.filter((machine) => machine.isOnServiceInStation(station.id)),
  }),
};

const vehicle: MachineOperations = {
  bookMachine: accountApi.reservationVehiclesInfo,
  getMachine: ({ id, engineLicenseNumber }, { vehicles = useMachinesStore.getState().vehicles } = {}) =>
    vehicles.find((machine) => isSame(id, machine.id) || isSame(engineLicenseNumber, machine.EngineLicenseNumber)),
  // The request takes no arguments, so the end time, coupon and location of the query stay behind.
  // The estimate below asks for the same bill.
  getBill: () => nestApi.getVehicleBill(),
  getEstimateBill: () => nestApi.getVehicleBill(),
  rentMachine: ({ engineLicenseNumber, modemID, reservationId }) =>
    nestApi.rentVehicle({ engineLicenseNumber, modemID, reservationId }),
  returnMachine: ({ modemID }) => nestApi.returnVehicle({ modemID }),
  checkout: nestApi.checkoutVehicle,
  // Sends nothing. Callers have to check for undefined before they read data.
  checkoutByLinePay: async () => undefined,
  fireCommandToMachine: ({ commandType, modemID, accountId }) =>
    nestApi.updateVehicleStatus({ commandType, modemID, parameters: parametersOf(accountId) }),
  getStationRidePlan: async () => ({ data: {} as StationRidePlanReply }),
  scoreRentalLog: accountApi.scoreVehicleRentalLog,
  getStationWithMachineInstance: (station) => ({
    ...station,
    type: MachineConstants.VEHICLE,
    vehicleInfos: useMachinesStore.getState().vehicles.filter((machine) => machine.isOnServiceInStation(station.id)),
  }),
};

/**
 * The record type demands an entry for each machine type: a new one does not compile until it has
 * its operations.
 */
export const machineApi: Record<MachineType, MachineOperations> = { SCOOTER: scooter, VEHICLE: vehicle };
