import { ScreenNames as S } from '@/constants/screenNames';
import { type ApplyPassportFields, ApplyPassportForm } from '@/models/applyPassportForm';
import { deletePhotos } from '@/platform/photo';
import { createStore } from './createStore';
import { routeStore } from './routeStore';
import { useUserStore } from './userStore';

/** The application for a campus pass while it is filled in: kept while the camera takes the form's place. */
export const useApplyPassportFormStore = createStore({ applyPassportForm: new ApplyPassportForm() }, (set) => ({
  resetApplyPassportForm: () => set({ applyPassportForm: new ApplyPassportForm() }),
  setApplyPassportForm: (fields: Partial<ApplyPassportFields>) =>
    set(({ applyPassportForm }) => ({ applyPassportForm: new ApplyPassportForm({ ...applyPassportForm, ...fields }) })),
}));

// The service has them by now, and no page shows a photo that has left the form.
useApplyPassportFormStore.subscribe(({ applyPassportForm: { photoPaths } }, before) =>
  deletePhotos(before.applyPassportForm.photoPaths.filter((path) => !photoPaths.includes(path))),
);

/** They are opened with photos of papers, which the way back keeps. */
const SCREENS_WITH_PAPERS: string[] = [
  S.APPLY_PASSPORT_FORM_SCREEN,
  S.DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN,
  S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN,
];

const riderOf = ({ user }: ReturnType<typeof useUserStore.getState>) => user.auth.accountId;

let owner = riderOf(useUserStore.getState());

// It holds a person's papers. Whoever signs in again finds them; another account never does.
useUserStore.subscribe((state) => {
  const rider = riderOf(state);
  if (rider === null || rider === owner) return;
  owner = rider;
  useApplyPassportFormStore.getState().resetApplyPassportForm();
  routeStore.previousRoutes = routeStore.previousRoutes.filter(({ name }) => !SCREENS_WITH_PAPERS.includes(name));
});
