import type { QueryKey } from '@tanstack/react-query';
import { accountApi } from '@/api/accountApi';
import { ErrorRecord, refusalCode } from '@/api/errorRecord';
import { machineApi } from '@/api/machineApi';
import { nestApi } from '@/api/nestApi';
import { readEntry, removeEntries } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import type { Machine } from '@/models/machine';
import { getPlansWithinContracts } from '@/models/plan/offeredPlans';
import type { ContractRecord, UserContractRecord } from '@/models/records/contract';
import type { MachineType } from '@/models/records/machine';
import type { PossibleRidePlan, StationRidePlanReply } from '@/models/records/plan';
import { type RidePlanBillingInfo, ridePlanBillingIntroFactory } from '@/models/ridePlanBilling';
import { UserContract } from '@/models/userContract';
import { BOOKED_MACHINE } from './booking';
import { defineQuery } from './defineQuery';
import { recordOf, recordOrNone } from './recordOf';
import { rowsOf } from './rowsOf';

export const useRidePlansAndContracts = defineQuery({
  key: ['plan', 'contracts'],
  read: async () => {
    const [contracts, plans] = await Promise.all([rowsOf(nestApi.getContracts()), rowsOf(nestApi.getRidePlans())]);
    return { contracts, plans };
  },
});

export const usePlanContracts = useRidePlansAndContracts.selecting(getPlansWithinContracts);

/** The one refusal of a purchase that callers tell apart. */
export const purchaseContractErrorTypes = { OVER_PURCHASE_LIMIT: 'OVER_PURCHASE_LIMIT' } as const;

/** Fails with the reason when the rider may not buy the contract. */
export const useCanPurchaseContract = defineQuery({
  key: (contractId: number) => ['CanPurchaseContract', contractId],
  read: async (contractId) => {
    const answer = await recordOf(nestApi.canPurchaseContract(contractId));
    if (answer.canPurchase) return answer;
    const { reasons, purchaseRecords } = answer;
    const error = purchaseContractErrorTypes.OVER_PURCHASE_LIMIT;
    throw new ErrorRecord(reasons?.includes(error) ? { error, purchaseRecords } : answer);
  },
});

/** For a press, before anything is sent. */
export async function assertMayPurchase(contractId: number) {
  try {
    await useCanPurchaseContract.fetchAfresh(contractId);
  } catch (error) {
    const code = refusalCode(error);
    if (code === null) throw error;
    // Told apart from a refused payment, which is put down to the card.
    throw new ErrorRecord({ ...(error instanceof ErrorRecord && Object(error.data)), error: code, canPurchase: false });
  }
}

/** Before the entries of all accounts. */
export const USER_CONTRACTS: QueryKey = ['userContracts'];
/** Before the entries of all contracts. */
export const DAMAGES = ['plan', 'userContracts', 'liquidatedDamages'];

/** What the rider pays for ending a contract early. It changes from day to day. */
export const useContractLiquidatedDamages = defineQuery({
  key: (userContractId: number | null | undefined) => [...DAMAGES, userContractId ?? null],
  read: async (userContractId) =>
    userContractId
      ? (await recordOf(nestApi.getUserContractLiquidatedDamages(userContractId))).liquidatedDamages
      : null,
  when: (userContractId) => userContractId,
  isDroppedWhenUnread: true,
});

/** It may not answer for the next contract. */
export const forgetDamages = () => removeEntries(DAMAGES);

export type UserContractWithContract = Omit<UserContractRecord, 'contract'> & { contract?: ContractRecord };

/** The rider's contracts, each with what it is in the catalogue. */
export const useUserContracts = defineQuery({
  key: (key: unknown = null) => [...USER_CONTRACTS, key],
  read: async () => {
    const [userContracts, contracts] = await Promise.all([
      rowsOf(accountApi.getUserContracts()),
      rowsOf(nestApi.getContracts()),
    ]);
    return { userContracts, contracts };
  },
  placeholder: { userContracts: [], contracts: [] },
}).selecting(({ userContracts, contracts }) =>
  userContracts.map(
    (userContract): UserContractWithContract => ({
      ...userContract,
      contract: contracts.find(({ id }) => id === userContract.contractId),
    }),
  ),
);

/** Whether the service has ended it for good. */
export const isEnded = (record: UserContractRecord) =>
  !record.isActive || new UserContract(record).isActivateLogsExist('terminated');

/** As the service has it now. It throws where nobody can say, and no dialog tells of that: it is asked again and again. */
export async function readUserContract(userContractId: number) {
  const owned = await useUserContracts.fetchAfreshQuietly();
  const record = owned.find(({ id }) => id === userContractId);
  if (!record) throw new Error('The contract is not among those of the rider.');
  return record;
}

export const readContractDetails = async (userContractId: number) =>
  new UserContract(await readUserContract(userContractId)).detailsObject;

export const hasEnded = async (userContractId: number) => isEnded(await readUserContract(userContractId));

/** One rate for each scooter model at the station; none when no model there has a rate of its own. */
async function getVehicleModelRidePlans(
  machineType: MachineType,
  stationId: number,
  { scooterModelRidePlan: planIdOf, possibleRidePlan }: StationRidePlanReply,
): Promise<RidePlanBillingInfo[]> {
  if (machineType !== 'SCOOTER' || !planIdOf) return [];
  const station = readEntry(STATIONS)?.scooterStations.find(({ id }) => id === stationId);
  if (!station) throw new Error(`Station ${stationId} is not loaded.`);

  const machines: Machine[] = [...station.scootersInfo];
  const booked = readEntry(BOOKED_MACHINE);
  if (booked?.type === 'SCOOTER' && booked.scooterRentalStationId === stationId) machines.push(booked);
  const models = [...new Set(machines.map(({ VehicleModel }) => VehicleModel))].filter((model) => model !== null);
  if (!models.some((model) => planIdOf[model])) return [];

  const plans = await rowsOf(nestApi.getRidePlans());
  return models.map((model) => {
    const planId = planIdOf[model];
    const rate: PossibleRidePlan = planId
      ? { ridePlan: plans.find(({ id }) => id === planId) }
      : { ...possibleRidePlan };
    return ridePlanBillingIntroFactory(model, { ...rate, ridePlanStat: { isFromScooterModel: true } });
  });
}

const noRates = {
  ridePlan: ridePlanBillingIntroFactory(),
  basicRidePlan: ridePlanBillingIntroFactory(),
  vehicleModelRidePlans: [] as RidePlanBillingInfo[],
};

/** What riding from a station costs. */
export const useStationRidePlan = defineQuery({
  // Stations of scooters and of e-motorbikes are numbered apart.
  key: (machineType?: MachineType | null, stationId?: number | null) => [
    'scooter',
    'station',
    'ridePlan',
    stationId ?? null,
    machineType ?? null,
  ],
  read: async (machineType?, stationId?) => {
    if (!machineType || !stationId) return noRates;
    // Some stations have no rates of their own.
    const reply: StationRidePlanReply =
      (await recordOrNone(machineApi[machineType].getStationRidePlan(stationId))) ?? {};
    return {
      ridePlan: ridePlanBillingIntroFactory(machineType, reply.possibleRidePlan),
      basicRidePlan: ridePlanBillingIntroFactory(machineType, { ridePlan: reply.basicRidePlan }),
      vehicleModelRidePlans: await getVehicleModelRidePlans(machineType, stationId, reply),
    };
  },
  when: (machineType, stationId) => machineType && stationId,
  placeholder: noRates,
  isDroppedWhenUnread: true,
});
