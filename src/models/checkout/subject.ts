import type { MachineType } from '../records/machine';

/*
 * The names by which payments are remembered: one for each thing that can be paid for, the same at each visit. The device
 * keeps them, so an app that was updated in between must find them again.
 */

export const subjectOf = {
  ride: ({ type, id }: { type: MachineType; id: number }) => `ride/${type}/${id}`,
  /** A plan or a pass. */
  contract: (contractId: number) => `contract/${contractId}`,
  renewal: (contractId: number) => `renewal/${contractId}`,
  topUp: (userContractId: number, optionId: number) => `topUp/${userContractId}/${optionId}`,
  damages: (userContractId: number) => `damages/${userContractId}`,
  fine: ({ id }: { id: number }) => `fine/${id}`,
  oldPlanBills: 'oldPlanBills',
  renewalCoupon: 'renewalCoupon',
};

export const isTopUp = (subject: string) => subject.startsWith('topUp/');
export const isMotorbikeRide = (subject: string | null) => subject?.startsWith('ride/VEHICLE/') ?? false;
