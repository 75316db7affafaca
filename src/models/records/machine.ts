export type MachineType = 'SCOOTER' | 'VEHICLE';

/** A value of the machine's own unit that no screen reads. */
type Reading = number | string | null;

export type ScooterFields = {
  id: number | null;
  imei: string;
  msgType: Reading;
  latitude: number | null;
  longitude: number | null;
  /** Charge in percent. */
  power: number | null;
  lockStatus: Reading;
  gsm: Reading;
  chargeStatus: boolean;
  errorMsg: string;
  warningStatus: Reading;
  faultStatus: Reading;
  speed: Reading;
  speedMode: Reading;
  power1: Reading;
  power2: Reading;
  headLight: Reading;
  tailLightTwinking: Reading;
  acceleratorResponse: Reading;
  inchSpeed: Reading;
  cruiseSpeed: Reading;
  buttonChangeMode: Reading;
  buttonSwitchHeadlightMode: Reading;
  lowSpeedLimit: Reading;
  mediumSpeedLimit: Reading;
  highSpeedLimit: Reading;
  startType: Reading;
  powerStatus: Reading;
  batteryLockStatus: Reading;
  rfidTime: Reading;
  timeStamp: Reading;
  gpsNumber: Reading;
  hdop: Reading;
  utcDate: Reading;
  utcTime: Reading;
  nOrS: Reading;
  eOrW: Reading;
  iotAccelerometerSensitivity: Reading;
  uploadInRide: Reading;
  uploadInRideInterval: Reading;
  heartInterval: Reading;
  rfidId: Reading;
  /** Plate number, as printed on the machine and in its QR code. */
  EngineLicenseNumber: string | null;
  VehicleModel: string | null;
  iccid: string | null;
  bleMAC: Reading;
  bleKey: Reading;
  iotVersion: Reading;
  iotBuildTime: Reading;
  scooterVersion: Reading;
  mobileNumber: string | null;
  /** Who rents it; null when free. */
  accountId: number | null;
  lastRentalStartedAt: string | null;
  lastPowerOffAt: string | null;
  totalMeter: Reading;
  lastRideMeter: Reading;
  isActive: boolean;
  scooterRentalStationId: number | null;
  scooterRentalLogId: number | null;
  /** Not of the service: set and cleared by reservation messages. */
  isReserved: boolean;
};

export type VehicleFields = {
  Altitude: Reading;
  BCM_PowerDistributionStatus: Reading;
  /** Charge in percent. */
  BMS_Batt_SOC: number;
  BMS_Charging_Status: Reading;
  BatteryPower: Reading;
  CCID: string;
  CSQ: Reading;
  Direction: Reading;
  /** Plate number, as printed on the machine and in its QR code. */
  EngineLicenseNumber: string | null;
  EngineRPM: Reading;
  FuelLevelInput: Reading;
  GPSTime: Reading;
  HDOP: Reading;
  IMEI: string | null;
  IOInput: Reading;
  IOOutput: Reading;
  LastChargeTime: Reading;
  Latitude: number;
  Longitude: number;
  MCU_MOTOR_RPM: Reading;
  MTR_ODO_Data: Reading;
  MainPower: Reading;
  MessageID: Reading;
  MobileNumber: string | null;
  ModemID: string | null;
  MsgType: Reading;
  OBDOdometer: Reading;
  OBD_Speed: Reading;
  Odometer: Reading;
  RTCTime: Reading;
  Satellites: Reading;
  SendingTime: Reading;
  Speed: Reading;
  /** The service spells it so. */
  TranscationID: Reading;
  VehicleModel: string | null;
  VehicleSpeed: Reading;
  VehicleStatus: Reading;
  /** Who rents it; null when free. */
  accountId: number | null;
  createdAt: string | null;
  id: number;
  isActive: boolean;
  lastPowerOffAt: string | null;
  lastRentalStartedAt: string | null;
  rentalId: number | null;
  rentalStationId: number | null;
  updatedAt: string | null;
};

/** A kick-scooter comes as two rows, joined by `imei`: what the service knows and what the unit last told. */
export type ScooterRecord = Partial<Omit<ScooterFields, 'isReserved'>> & { id: number; imei: string };
export type ScooterStatusRecord = Partial<Omit<ScooterFields, 'isReserved'>> & { imei: string };

/** What the service and the unit tell of an e-motorbike, joined by `ModemID`. */
export type VehicleRecord = Partial<VehicleFields> & { id: number; ModemID: string };
export type VehicleStatusRecord = Partial<VehicleFields> & { ModemID: string };

export type RentRequest = {
  /** Left out without a reservation: the device alone names the machine. */
  engineLicenseNumber?: string;
  reservationId: number | null;
  imei?: string;
  modemID?: string;
};
/** The reply for an e-motorbike names no machine. */
export type RentReply = {
  scooter?: Pick<ScooterFields, 'accountId' | 'scooterRentalLogId'> & { id: number; imei?: string };
};

export type ReturnRequest = { imei?: string; modemID?: string };
export type ReturnReply = { scooter?: { id: number; scooterRentalStationId?: number | null } };

/** `parameters` is the text { "uid": 12 }, blanks included. */
export type MachineCommand = { commandType: string; parameters: string; imei?: string; modemID?: string };
