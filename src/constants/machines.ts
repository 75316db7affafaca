/** Machine types and models, and the kinds of coin records, as the service writes them. */
export const MachineConstants = {
  SCOOTER: 'SCOOTER',
  VEHICLE: 'VEHICLE',
  SCOOTER_VEHICLE_MODEL: 'Scooter',
  SCOOTER_WGT: 'wgt',
  SCOOTER_103PG: '103pg',
  SCOOTER_C5: 'c5',
  EM100: 'EM100',
  EM25: 'EM25',
  IE125: 'IE125',
  SELECT_BOTH: 0,
  SELECT_LM: 1,
  SELECT_EM: 2,
  TRANSANCTION_LOG_TYPE_DEDUCT: 'Deduct',
  TRANSANCTION_LOG_TYPE_DEPOSIT: 'Deposit',
  TRANSANCTION_LOG_TYPE_INVITE: 'Invite',
  TRANSANCTION_LOG_TYPE_BE_INVITED: 'BeInvited',
  TRANSANCTION_LOG_TYPE_MISSION: 'Mission',
  TRANSANCTION_LOG_TYPE_RIDE_PLAN: 'RidePlan',
  TRANSANCTION_LOG_TYPE_RIDE_PLAN_DISCOUNT: 'RidePlanDiscount',
} as const;

/** The field of a machine's record that names its station. */
export const deviceColumns = {
  SCOOTER: { rentalStationId: 'scooterRentalStationId' },
  VEHICLE: { rentalStationId: 'rentalStationId' },
} as const;

type MachineTypeName = 'SCOOTER' | 'VEHICLE';

/** Model or type name to machine type. Names are compared as they are written. */
export const deviceTypeMap: Readonly<Record<string, MachineTypeName | undefined>> = {
  IE125: 'VEHICLE',
  EM100: 'VEHICLE',
  EM25: 'VEHICLE',
  Scooter: 'SCOOTER',
  SCOOTER: 'SCOOTER',
  wgt: 'SCOOTER',
  '103pg': 'SCOOTER',
  c5: 'SCOOTER',
};
