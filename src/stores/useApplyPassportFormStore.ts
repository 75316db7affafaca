import { type ApplyPassportFields, ApplyPassportForm } from '@/models/applyPassportForm';
import { createStore } from './createStore';
import { useUserStore } from './userStore';

/** The application for a campus pass while it is filled in: kept while the camera takes the form's place. */
export const useApplyPassportFormStore = createStore({ applyPassportForm: new ApplyPassportForm() }, (set) => ({
  resetApplyPassportForm: () => set({ applyPassportForm: new ApplyPassportForm() }),
  setApplyPassportForm: (fields: Partial<ApplyPassportFields>) =>
    set(({ applyPassportForm }) => ({ applyPassportForm: new ApplyPassportForm({ ...applyPassportForm, ...fields }) })),
}));

const riderOf = ({ user }: ReturnType<typeof useUserStore.getState>) => user.auth.accountId;

let owner = riderOf(useUserStore.getState());

// It holds a person's papers. Whoever signs in again finds them; another account never does.
useUserStore.subscribe((state) => {
  const rider = riderOf(state);
  if (rider === null || rider === owner) return;
  owner = rider;
  useApplyPassportFormStore.getState().resetApplyPassportForm();
});
