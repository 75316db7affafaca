import { ScreenNames as S } from '@/constants/screenNames';
import type { PaymentRecordDetails, PaymentRecordRecord } from '@/models/records/payment';
import type { RentalLog } from '@/models/rentalLog';
import { parseJsonText } from '@/utils/jsonText';
import { DASHBOARD, type Outcome, screen } from './outcomes';

type Ride = Pick<RentalLog, 'id' | 'cost' | 'billObject' | 'isVehicle' | 'lastRentalStartedAt'>;

const latestOf = (rides: readonly Ride[]) =>
  rides.reduce<Ride | undefined>(
    (latest, ride) => (!latest || ride.lastRentalStartedAt > latest.lastRentalStartedAt ? ride : latest),
    undefined,
  );

/** What the success screens show, read when it is known which of them is needed. */
export type PaidThings = {
  rides: () => Promise<readonly Ride[]>;
  userContracts: () => Promise<readonly { id: number }[]>;
  activatedUserRidePlan: () => Promise<unknown>;
  endPause: () => Promise<unknown>;
  endReturn: () => Promise<unknown>;
};

/** The receipt for what was paid with LINE Pay. A kind of payment that has none leads to the dashboard. */
export async function linePayOutcome(
  record: PaymentRecordRecord | null,
  read: PaidThings,
  now: Date,
): Promise<Outcome> {
  // Perhaps not yet: the checkout asks on.
  if (!record?.isSuccess) return { kind: 'unpaid' };
  const { scooterRentalLogId, userContractId, minutes, price } = parseJsonText<PaymentRecordDetails>(
    record.details,
    {},
  );

  if (record.tradeType === 'Ride') {
    const all = await read.rides();
    const rides = all.filter(({ id }) => id === scooterRentalLogId);
    // E-motorbike rides are numbered apart, so two may bear the number.
    const ride = rides.find(({ isVehicle }) => !isVehicle) ?? rides[0];
    if (!ride) return DASHBOARD;
    // The ride is paid whatever becomes of the mark of its return. An older one left none.
    if (ride === latestOf(all)) read.endReturn().catch(() => {});
    return screen(S.SUCCESSFUL_CHECKOUT_SCREEN, {
      rentalLogId: ride.id,
      machineType: ride.isVehicle ? 'VEHICLE' : 'SCOOTER',
      bill: ride.billObject,
      checkoutBill: { amount: ride.cost },
    });
  }
  if (record.tradeType === 'Purchase' && record.tradeCategory === 'CONTRACT') {
    // The purchase stands whatever becomes of an earlier pause.
    read.endPause().catch(() => {});
    const userContract = (await read.userContracts()).find(({ id }) => id === userContractId);
    return userContract ? screen(S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN, { userContract }) : DASHBOARD;
  }
  if (record.tradeType === 'TopUp') {
    const updatedUserRidePlan = await read.activatedUserRidePlan();
    if (!updatedUserRidePlan) return DASHBOARD;
    return screen(S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN, {
      // Twice, one inside the other: the screen reads it at that depth.
      purchaseContractTopUpMinutes: {
        payForTopUp: { payForTopUp: { minutes, price, date: now } },
        updatedUserRidePlan,
      },
    });
  }
  return DASHBOARD;
}
