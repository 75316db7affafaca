/*
 * Builds immutable machine objects, scooters and e-motorbikes, from records of the service, and
 * tells whether one can be rented, in general or at a given station. Each constructor copies the
 * known fields from its record, or from the defaults when called without one, and drops the rest.
 * Both classes offer `type`, `power`, `isOnService` and `isOnServiceInStation`, so callers can
 * treat them alike although their records name things differently. A new field has to be added to
 * the defaults and to the constructor's copy list.
 */
import { MachineConstants } from '@/constants/machines';
import type { ScooterFields, VehicleFields } from './records/machine';

/**
 * Used whole, and only when the constructor gets no record; it doesn't fill gaps in a given one.
 * `new Scooter()` has `lowSpeedLimit` 15, while `new Scooter({ id: 5 })` has it undefined. With
 * `isActive` false, a scooter built from nothing is not on service.
 */
const scooterDefaults: ScooterFields = {
  id: null,
  imei: '',
  msgType: null,
  latitude: null,
  longitude: null,
  power: null,
  lockStatus: null,
  gsm: null,
  chargeStatus: false,
  errorMsg: '',
  warningStatus: null,
  faultStatus: null,
  speed: null,
  speedMode: null,
  power1: null,
  power2: null,
  headLight: null,
  tailLightTwinking: null,
  acceleratorResponse: null,
  inchSpeed: null,
  cruiseSpeed: null,
  buttonChangeMode: 1,
  buttonSwitchHeadlightMode: null,
  lowSpeedLimit: 15,
  mediumSpeedLimit: 15,
  highSpeedLimit: 15,
  startType: 1,
  powerStatus: null,
  batteryLockStatus: 1,
  rfidTime: null,
  timeStamp: null,
  gpsNumber: null,
  hdop: null,
  utcDate: null,
  utcTime: null,
  nOrS: null,
  eOrW: null,
  iotAccelerometerSensitivity: null,
  uploadInRide: null,
  uploadInRideInterval: null,
  heartInterval: null,
  rfidId: null,
  EngineLicenseNumber: null,
  VehicleModel: null,
  iccid: null,
  bleMAC: null,
  bleKey: null,
  iotVersion: null,
  iotBuildTime: null,
  scooterVersion: null,
  mobileNumber: null,
  accountId: null,
  lastRentalStartedAt: null,
  lastPowerOffAt: null,
  totalMeter: null,
  lastRideMeter: null,
  isActive: false,
  scooterRentalStationId: null,
  scooterRentalLogId: null,
  isReserved: false,
};

/**
 * Works like `scooterDefaults`, with two differences to keep in mind: `isActive` is true here, so
 * an e-motorbike built from nothing is on service, and `id` starts at 0 instead of null.
 */
const vehicleDefaults: VehicleFields = {
  Altitude: 0,
  BCM_PowerDistributionStatus: 0,
  BMS_Batt_SOC: 0,
  BMS_Charging_Status: 0,
  BatteryPower: 0,
  CCID: '',
  CSQ: 0,
  Direction: 0,
  EngineLicenseNumber: null,
  EngineRPM: null,
  FuelLevelInput: null,
  GPSTime: null,
  HDOP: 0,
  IMEI: null,
  IOInput: 0,
  IOOutput: 0,
  LastChargeTime: null,
  Latitude: 0,
  Longitude: 0,
  MCU_MOTOR_RPM: 0,
  MTR_ODO_Data: 0,
  MainPower: 0,
  MessageID: null,
  MobileNumber: null,
  ModemID: null,
  MsgType: null,
  OBDOdometer: null,
  OBD_Speed: 0,
  Odometer: 0,
  RTCTime: null,
  Satellites: 0,
  SendingTime: null,
  Speed: 0,
  TranscationID: null,
  VehicleModel: null,
  VehicleSpeed: null,
  VehicleStatus: 0,
  accountId: null,
  createdAt: null,
  id: 0,
  isActive: true,
  lastPowerOffAt: null,
  lastRentalStartedAt: null,
  rentalId: null,
  rentalStationId: null,
  updatedAt: null,
};

/*
 * The fields are copied one by one: thousands of machines are built at once, and a loop over field names takes half as
 * long again on phones, in browsers many times as long.
 */

export interface Scooter extends ScooterFields {}

/** A kick-scooter. Never edited: a change is a new one built from a copy of the old. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class Scooter {
  /**
   * Set by the class and never read from the record. A copy made by spreading another machine
   * brings that machine's `type` along, and it is ignored.
   */
  readonly type = MachineConstants.SCOOTER;

  /**
   * The default applies to undefined only; null would throw at the first field read. Since the
   * merged interface already declares the fields, the compiler doesn't report one that is left out
   * of the list below: it would just be undefined on each instance and get lost in each copy.
   */
  constructor(record: Partial<ScooterFields> = scooterDefaults) {
    // A record may lack any of them; the field is then missing here too.
    const fields = record as ScooterFields;
    this.id = fields.id;
    this.imei = fields.imei;
    this.msgType = fields.msgType;
    this.latitude = fields.latitude;
    this.longitude = fields.longitude;
    this.power = fields.power;
    this.lockStatus = fields.lockStatus;
    this.gsm = fields.gsm;
    this.chargeStatus = fields.chargeStatus;
    this.errorMsg = fields.errorMsg;
    this.warningStatus = fields.warningStatus;
    this.faultStatus = fields.faultStatus;
    this.speed = fields.speed;
    this.speedMode = fields.speedMode;
    this.power1 = fields.power1;
    this.power2 = fields.power2;
    this.headLight = fields.headLight;
    this.tailLightTwinking = fields.tailLightTwinking;
    this.acceleratorResponse = fields.acceleratorResponse;
    this.inchSpeed = fields.inchSpeed;
    this.cruiseSpeed = fields.cruiseSpeed;
    this.buttonChangeMode = fields.buttonChangeMode;
    this.buttonSwitchHeadlightMode = fields.buttonSwitchHeadlightMode;
    this.lowSpeedLimit = fields.lowSpeedLimit;
    this.mediumSpeedLimit = fields.mediumSpeedLimit;
    this.highSpeedLimit = fields.highSpeedLimit;
    this.startType = fields.startType;
    this.powerStatus = fields.powerStatus;
    this.batteryLockStatus = fields.batteryLockStatus;
    this.rfidTime = fields.rfidTime;
    this.timeStamp = fields.timeStamp;
    this.gpsNumber = fields.gpsNumber;
    this.hdop = fields.hdop;
    this.utcDate = fields.utcDate;
    this.utcTime = fields.utcTime;
    this.nOrS = fields.nOrS;
    this.eOrW = fields.eOrW;
    this.iotAccelerometerSensitivity = fields.iotAccelerometerSensitivity;
    this.uploadInRide = fields.uploadInRide;
    this.uploadInRideInterval = fields.uploadInRideInterval;
    this.heartInterval = fields.heartInterval;
    this.rfidId = fields.rfidId;
    this.EngineLicenseNumber = fields.EngineLicenseNumber;
    this.VehicleModel = fields.VehicleModel;
    this.iccid = fields.iccid;
    this.bleMAC = fields.bleMAC;
    this.bleKey = fields.bleKey;
    this.iotVersion = fields.iotVersion;
    this.iotBuildTime = fields.iotBuildTime;
    this.scooterVersion = fields.scooterVersion;
    this.mobileNumber = fields.mobileNumber;
    this.accountId = fields.accountId;
    this.lastRentalStartedAt = fields.lastRentalStartedAt;
    this.lastPowerOffAt = fields.lastPowerOffAt;
    this.totalMeter = fields.totalMeter;
    this.lastRideMeter = fields.lastRideMeter;
    this.isActive = fields.isActive;
    this.scooterRentalStationId = fields.scooterRentalStationId;
    this.scooterRentalLogId = fields.scooterRentalLogId;
    // The one field with a fallback of its own: a record without it, or with null, gives a plain
    // false, so the field is a boolean even for partial records.
    this.isReserved = fields.isReserved ?? false;
  }

  /**
   * Only a literal true counts as active, so a record that lacks `isActive` is off service. An
   * `accountId` of null, undefined or 0 means nobody has the scooter; another number, such as 12,
   * takes it off service.
   */
  get isOnService() {
    return this.isActive === true && !this.accountId && !this.isReserved;
  }

  /**
   * Strict comparison: station 7 matches the number 7 but not the text '7'. A scooter without a
   * station matches no number.
   */
  isOnServiceInStation(stationId: number) {
    return this.scooterRentalStationId === stationId && this.isOnService;
  }
}

/**
 * Gives the class its field types without declaring each again; the assignments in the constructor
 * supply the values.
 */
export interface Vehicle extends VehicleFields {}

/** An e-motorbike; changed like a scooter. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class Vehicle {
  /**
   * Like the scooter's, fixed by the class whatever the record says.
   */
  readonly type = MachineConstants.VEHICLE;

  /**
   * Same rules as for a scooter: the defaults are taken whole or not at all, and a field missing
   * from the record is undefined here. There is no fallback for single fields.
   */
  constructor(record: Partial<VehicleFields> = vehicleDefaults) {
    const fields = record as VehicleFields;
    this.Altitude = fields.Altitude;
    this.BCM_PowerDistributionStatus = fields.BCM_PowerDistributionStatus;
    this.BMS_Batt_SOC = fields.BMS_Batt_SOC;
    this.BMS_Charging_Status = fields.BMS_Charging_Status;
    this.BatteryPower = fields.BatteryPower;
    this.CCID = fields.CCID;
    this.CSQ = fields.CSQ;
    this.Direction = fields.Direction;
    this.EngineLicenseNumber = fields.EngineLicenseNumber;
    this.EngineRPM = fields.EngineRPM;
    this.FuelLevelInput = fields.FuelLevelInput;
    this.GPSTime = fields.GPSTime;
    this.HDOP = fields.HDOP;
    this.IMEI = fields.IMEI;
    this.IOInput = fields.IOInput;
    this.IOOutput = fields.IOOutput;
    this.LastChargeTime = fields.LastChargeTime;
    this.Latitude = fields.Latitude;
    this.Longitude = fields.Longitude;
    this.MCU_MOTOR_RPM = fields.MCU_MOTOR_RPM;
    this.MTR_ODO_Data = fields.MTR_ODO_Data;
    this.MainPower = fields.MainPower;
    this.MessageID = fields.MessageID;
    this.MobileNumber = fields.MobileNumber;
    this.ModemID = fields.ModemID;
    this.MsgType = fields.MsgType;
    this.OBDOdometer = fields.OBDOdometer;
    this.OBD_Speed = fields.OBD_Speed;
    this.Odometer = fields.Odometer;
    this.RTCTime = fields.RTCTime;
    this.Satellites = fields.Satellites;
    this.SendingTime = fields.SendingTime;
    this.Speed = fields.Speed;
    this.TranscationID = fields.TranscationID;
    this.VehicleModel = fields.VehicleModel;
    this.VehicleSpeed = fields.VehicleSpeed;
    this.VehicleStatus = fields.VehicleStatus;
    this.accountId = fields.accountId;
    this.createdAt = fields.createdAt;
    this.id = fields.id;
    this.isActive = fields.isActive;
    this.lastPowerOffAt = fields.lastPowerOffAt;
    this.lastRentalStartedAt = fields.lastRentalStartedAt;
    this.rentalId = fields.rentalId;
    this.rentalStationId = fields.rentalStationId;
    this.updatedAt = fields.updatedAt;
  }

  /**
   * Reads through to the record's own spelling, `ModemID`. As a getter it is not an own property,
   * so spreading a machine copies `ModemID` and leaves this name out.
   */
  get modemId() {
    return this.ModemID;
  }

  /**
   * The scooter's rule without the reservation part, as these records are not read for one.
   */
  get isOnService() {
    return this.isActive === true && !this.accountId;
  }

  /**
   * Any recorded power-off time means off; null, undefined or an empty text means on. So a partial
   * record without `lastPowerOffAt` reads as switched on.
   */
  get isMachineOn() {
    return !this.lastPowerOffAt;
  }

  /**
   * Gives the battery level under the name that scooters use for their own field: a record with
   * `BMS_Batt_SOC` 61 has power 61. To change it in a copy, set `BMS_Batt_SOC`, because a `power`
   * in the record is dropped.
   */
  get power() {
    return this.BMS_Batt_SOC;
  }

  /**
   * Differs from the scooter's method in the field it reads: `rentalStationId`, not
   * `scooterRentalStationId`. The id must again be equal in value and kind.
   */
  isOnServiceInStation(stationId: number) {
    return this.rentalStationId === stationId && this.isOnService;
  }
}

/**
 * The `type` field tells the two apart; the members named alike can be used without asking.
 */
export type Machine = Scooter | Vehicle;
