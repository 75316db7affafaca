import { jsonField } from './jsonField';
import { periodContains } from './period';
import type { MachineType } from './records/machine';
import type { OnOffAction, RentalLogFields } from './records/rentalLog';
import type { RideBill } from './records/rideBill';
import type { StationRecord } from './records/station';
import type { UserContract } from './userContract';

const billOf = jsonField<RideBill>(null);
const onOffActionsOf = jsonField<OnOffAction[]>([]);

export interface RentalLog extends RentalLogFields {}

/** One ride. Its fields bear the service's names, so that a log can be built again from a copy of itself. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class RentalLog {
  constructor(record: RentalLogFields) {
    this.accountId = record.accountId;
    this.bill = record.bill || null;
    this.cost = record.cost;
    this.costPerMinDurationsAndCosts = record.costPerMinDurationsAndCosts;
    this.createdAt = record.createdAt;
    this.discountNormalMinutes = record.discountNormalMinutes;
    this.discountStopMinutes = record.discountStopMinutes;
    this.endStationId = record.endStationId;
    this.engineLicenseNumber = record.engineLicenseNumber;
    this.error = record.error;
    this.extraFee = record.extraFee ?? 0;
    this.fillUpRavoCoin = record.fillUpRavoCoin;
    this.id = record.id;
    this.invoiceId = record.invoiceId;
    this.isPaid = record.isPaid;
    this.lastRentalEndedAt = record.lastRentalEndedAt;
    this.lastRentalStartedAt = record.lastRentalStartedAt;
    this.meter = record.meter;
    this.minPrice = record.minPrice;
    this.minPriceDiscount = record.minPriceDiscount;
    this.normalMinutes = record.normalMinutes;
    this.onOffActionsRecord = record.onOffActionsRecord;
    this.ridePlan = record.ridePlan;
    this.scootersInfoId = record.scootersInfoId;
    this.ModemID = record.ModemID;
    this.startStationId = record.startStationId;
    this.stopMinutes = record.stopMinutes;
    this.transactionLogId = record.transactionLogId;
    this.updatedAt = record.updatedAt;
    this.startStation = record.startStation;
    this.endStation = record.endStation;
    this.satisfaction = record.satisfaction ?? 0;
  }

  get isScooter() {
    return !!this.scootersInfoId;
  }

  get isVehicle() {
    return !!this.ModemID;
  }

  /** Scooter rides and e-motorbike rides are numbered apart: only type and id together name a ride. */
  get machineType(): MachineType {
    return this.isVehicle ? 'VEHICLE' : 'SCOOTER';
  }

  get modemId() {
    return this.ModemID;
  }

  get billObject(): RideBill | null {
    return billOf(this, this.bill);
  }

  get startStationName() {
    return this.startStation?.name ?? '';
  }

  get endStationName() {
    return this.endStation?.name ?? '';
  }

  get hasCost() {
    return (this.cost ?? 0) > 0;
  }

  /** The ride ran under a contract. */
  get isBetweenContract() {
    return !!this.billObject?.userContractId;
  }

  get isUsingMinutes() {
    return this.isBetweenContract && !!this.billObject?.remainingMinutesToBeAppliedToTotalTimeCeilMin;
  }

  /** Returned or not, nobody has paid for it yet. */
  get isUnCheckout() {
    return !this.billObject?.checkoutParams && !this.isPaid;
  }

  /** One that has been paid for has ended, whatever else its log says. */
  get isRunning() {
    return !this.lastRentalEndedAt && this.isUnCheckout;
  }

  get isCheckoutByLinePay() {
    return this.billObject?.payType === 'linePay';
  }

  get onAffActionsRecordTypes() {
    return { on: 'on', off: 'off' } as const;
  }

  /** The machine's switchings, oldest first. */
  get onOffActions(): OnOffAction[] {
    return onOffActionsOf(this, this.onOffActionsRecord);
  }

  /** In place: the caller then rebuilds the list of logs, which is what tells the screens. */
  addOnOffActionsRecord(type: OnOffAction['type']) {
    this.onOffActionsRecord = JSON.stringify([...this.onOffActions, { type, createdAt: new Date().toISOString() }]);
  }

  addOnActionsRecord() {
    this.addOnOffActionsRecord(this.onAffActionsRecordTypes.on);
  }

  addOffActionsRecord() {
    this.addOnOffActionsRecord(this.onAffActionsRecordTypes.off);
  }

  /** The ride ended in the contract's latest period. */
  isBetweenRunningUserContract(userContract: UserContract | null | undefined) {
    return periodContains(userContract?.getActivatedPeriod() ?? [], this.lastRentalEndedAt);
  }
}

export const RentalLogsFactory = {
  createRentalLogs: (records: RentalLogFields[] | null | undefined) =>
    (records ?? []).map((record) => new RentalLog(record)),
};

/** Finds stations by id; each list is walked at most once, however many rides ask. */
class StationFinder {
  private readonly known = new Map<number, StationRecord>();
  private walked = 0;

  constructor(private readonly stations: StationRecord[]) {}

  find(id: number | null | undefined): StationRecord | undefined {
    if (id == null) return undefined;
    while (!this.known.has(id) && this.walked < this.stations.length) {
      const station = this.stations[this.walked++] as StationRecord;
      if (!this.known.has(station.id)) this.known.set(station.id, station);
    }
    return this.known.get(id);
  }
}

type StationLists = { scooterRentalStations?: StationRecord[] | null; vehicleRentalStations?: StationRecord[] | null };

/** The stations of both kinds of machine: their ids overlap. */
export class RentalStations {
  readonly scooterRentalStations: StationRecord[];
  readonly vehicleRentalStations: StationRecord[];
  private readonly scooterStations: StationFinder;
  private readonly vehicleStations: StationFinder;

  constructor({ scooterRentalStations, vehicleRentalStations }: StationLists = {}) {
    this.scooterRentalStations = scooterRentalStations ?? [];
    this.vehicleRentalStations = vehicleRentalStations ?? [];
    this.scooterStations = new StationFinder(this.scooterRentalStations);
    this.vehicleStations = new StationFinder(this.vehicleRentalStations);
  }

  findScooterRentalStation(id: number | null | undefined) {
    return this.scooterStations.find(id);
  }

  findVehicleRentalStation(id: number | null | undefined) {
    return this.vehicleStations.find(id);
  }
}
