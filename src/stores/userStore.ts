import type { RentalLogFields } from '@/models/records/rentalLog';
import { RentalLogsFactory } from '@/models/rentalLog';
import { User, type UserInput } from '@/models/user';
import { createStore } from './createStore';

export { getSessionNumber } from './storeCleaner';

export const userStoreInitState = {
  user: new User({}),
  isAlreadyShowAnnouncementModal: false,
  /** The update manager is done: riders who sign in may go on. */
  isAlreadyCheckedUpdate: false,
  isAlreadyShowSplash: false,
  /** In this stay in the foreground. */
  isAlreadyRecordedLocationWhenActive: false,
  /** null: not known yet. */
  isFirstTimeRiding: null as boolean | null,
};

/** The signed-in rider and how far this run of the app has come. */
export const useUserStore = createStore(userStoreInitState, undefined, {
  clearedAtLogout: () => ({ isAlreadyShowSplash: true }),
});

/**
 * The rider mirrors entries of the query cache, whose `patch` calls this; whoever knows something new changes the entry.
 * `transformUserInstance('userCards')(cards)` replaces one field, `transformUserInstance()(record)` all that the record
 * has.
 */
export function transformUserInstance<Field extends keyof UserInput>(
  field: Field,
): (value: UserInput[Field] | undefined) => void;
export function transformUserInstance(): (record: UserInput | null | undefined) => void;
export function transformUserInstance(field?: keyof UserInput) {
  return (value: unknown) => {
    const change = field ? { [field]: value } : (value as UserInput | null | undefined);
    useUserStore.setState(({ user }) => ({ user: new User({ ...user, ...change }) }));
  };
}

/** Rides as the service sends them, or changed copies of the rider's own. */
export function transformRentalLogsInUserInstance(rentalLogs?: RentalLogFields[] | null) {
  transformUserInstance('rentalLogs')(RentalLogsFactory.createRentalLogs(rentalLogs));
}
