/*
 * Asks the rider in a dialog whether to apply for a student passport. The first button prepares
 * two stores and then replaces the current screen with the application form; the second just calls
 * onClose. Visibility belongs to the parent through isVisible, so nothing here closes the dialog.
 */
import { TwoOptionsModal } from '@/components/TwoOptionsModal';
import { ScreenNames } from '@/constants/screenNames';
import { ApplyPassportForm } from '@/models/applyPassportForm';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { useEnterFromJobsScreenStore } from '@/stores/useEnterFromJobsScreenStore';

const TEXT = ['想知道同學都找什麼職缺？', '申請學生身份', '給你更多學長姐推薦', '解鎖更多優惠！'].join('\n');

/** For riders who ask for a school's offers and have no campus pass. The form leads back to the jobs. */
export function PassportInvitation({ isVisible, onClose }: { isVisible: boolean; onClose: () => void }) {
  const { replace } = useAppNavigation();
  const apply = () => {
    const { resetApplyPassportForm, setApplyPassportForm } = useApplyPassportFormStore.getState();
    // The reset has to precede the choice of STUDENT, or it could wipe the type that the form is
    // to open with.
    resetApplyPassportForm();
    useEnterFromJobsScreenStore.getState().setIsEnterFromJobsScreen();
    setApplyPassportForm({ passportType: ApplyPassportForm.getPassportTypes().STUDENT });
    replace(ScreenNames.APPLY_PASSPORT_FORM_SCREEN);
  };
  return (
    <TwoOptionsModal
      type="APPLY_PASSPORT_FROM_JOB"
      visible={isVisible}
      customModalHeight={310}
      isHideCloseIcon
      noticeContent={TEXT}
      contentAlign="center"
      primaryButtonContent="解鎖優惠"
      onPrimaryButtonPress={apply}
      secondButtonContent="返回"
      onSecondButtonPress={onClose}
    />
  );
}
