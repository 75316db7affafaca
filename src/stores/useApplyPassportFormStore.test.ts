import { signIn } from '@/testing/signIn';
import { StoreCleanerInvoker } from './storeCleaner';
import { useApplyPassportFormStore } from './useApplyPassportFormStore';

const picture = { uploadImageId: 4, pictureData: { path: 'photo' } };

test('the papers outlive a logout, but no other account sees them', async () => {
  const { setApplyPassportForm } = useApplyPassportFormStore.getState();
  const held = () => useApplyPassportFormStore.getState().applyPassportForm.studentCardFront;
  await signIn({ id: 7 });
  setApplyPassportForm({ passportType: 'Student', studentCardFront: picture });
  setApplyPassportForm({ school: 'lake' });

  StoreCleanerInvoker.clear();
  await signIn({ id: 7 });
  expect(held()).toEqual(picture);

  StoreCleanerInvoker.clear();
  await signIn({ id: 8 });
  expect(held()).toBeNull();
});
