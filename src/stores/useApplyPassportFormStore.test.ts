/*
 * Fills the form and the way back, then signs in the same rider and afterwards another one. Both
 * stores are checked each time, since a change of account has to strip both.
 */
import { signIn } from '@/testing/signIn';
import { routeStore } from './routeStore';
import { StoreCleanerInvoker } from './storeCleaner';
import { useApplyPassportFormStore } from './useApplyPassportFormStore';

const picture = { uploadImageId: 4, pictureData: { path: 'photo' } };

test('the papers outlive a logout, but no other account sees them', async () => {
  const { setApplyPassportForm } = useApplyPassportFormStore.getState();
  const held = () => useApplyPassportFormStore.getState().applyPassportForm.studentCardFront;
  await signIn({ id: 7 });
  setApplyPassportForm({ passportType: 'Student', studentCardFront: picture });
  // Merged into the form: the picture set before must survive it.
  setApplyPassportForm({ school: 'lake' });
  const review = { name: 'DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN', params: picture };
  routeStore.previousRoutes = [{ name: 'DASHBOARD_SCREEN' }, review];

  StoreCleanerInvoker.clear();
  await signIn({ id: 7 });
  expect(held()).toEqual(picture);
  expect(routeStore.previousRoutes).toHaveLength(2);

  StoreCleanerInvoker.clear();
  // Account 8 differs from the remembered 7, which resets the form and takes the picture screen
  // off the way back.
  await signIn({ id: 8 });
  expect(held()).toBeNull();
  expect(routeStore.previousRoutes).toEqual([{ name: 'DASHBOARD_SCREEN' }]);
});
