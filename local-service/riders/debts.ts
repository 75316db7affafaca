/*
 * Works out, across the accounts that share the rider's phone number, which bills are open and
 * which suspensions run at this moment. Both functions start from accountsOf, which puts the
 * rider's own account first and returns it alone when there is no number. Results are computed
 * anew on each call from rides, contracts and penalties, and nothing is written back.
 */
import type { AllAccountSuspendStatus, UnpaidBillsReply } from '@/models/records/account';
import type { World } from '../world';
import { isUnpaid } from './contracts';
import { accountsOf, type Rider } from './rider';
import { isOwed, rideRow } from './rides';

/** What the accounts of one phone number owe, each account with a row of its own. */
export function unpaidBillsOf(world: World, rider: Rider): UnpaidBillsReply {
  const accounts = accountsOf(world, rider).map((other) => {
    const owed = (type: 'SCOOTER' | 'VEHICLE') => {
      // The first match in array order stands for the earliest debt, so rides have to be stored
      // oldest first. A running ride, or one whose bill costs 0, is not owed and is passed over.
      const ride = other.rides.find((candidate) => candidate.type === type && isOwed(candidate));
      return ride ? rideRow(other, ride) : null;
    };
    return {
      account: { id: other.account.id, email: other.account.email ?? '' },
      scooterRide: owed('SCOOTER'),
      vehicleRide: owed('VEHICLE'),
      hasUnpaidUserContractActivate: other.contracts.some(isUnpaid),
    };
  });
  return {
    hasUnpaidScooterRideResult: {
      datas: accounts.map(({ account, scooterRide }) => ({
        account,
        hasUnpaidScooterRide: !!scooterRide,
        earliestUnpaidRentalLog: scooterRide,
      })),
      hasUnpaidScooterRide: accounts.some(({ scooterRide }) => scooterRide),
    },
    hasUnpaidVehicleRideResult: {
      datas: accounts.map(({ account, vehicleRide }) => ({
        account,
        hasUnpaidVehicleRide: !!vehicleRide,
        earliestUnpaidRentalLog: vehicleRide,
      })),
      hasUnpaidVehicleRide: accounts.some(({ vehicleRide }) => vehicleRide),
    },
    hasUnpaidUserContractActivateResult: {
      datas: accounts.map(({ account, hasUnpaidUserContractActivate }) => ({ account, hasUnpaidUserContractActivate })),
      hasUnpaidUserContractActivate: accounts.some(
        ({ hasUnpaidUserContractActivate }) => hasUnpaidUserContractActivate,
      ),
    },
  };
}

export function suspensionsOf(world: World, rider: Rider): AllAccountSuspendStatus {
  const now = Date.now();
  const suspended = accountsOf(world, rider).flatMap(({ account, penalties }) =>
    penalties
      .filter(({ type, isRevoked, isSatisfied, startingTime, endTime }) => {
        const isOver = isRevoked || isSatisfied;
        // The start counts and the end does not: a suspension that ends at exactly this moment is
        // over. A date that can't be parsed gives NaN, which fails its comparison and leaves the
        // penalty out.
        return type === 'suspended' && !isOver && Date.parse(startingTime) <= now && now < Date.parse(endTime);
      })
      .map(({ fine, endTime }) => ({ accountId: account.id, email: account.email ?? '', fine, endTime })),
  );
  return { suspended, isSuspended: suspended.length > 0 };
}
