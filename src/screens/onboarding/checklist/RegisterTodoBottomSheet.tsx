import { memo, useEffect, useState } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { ScreenNames } from '@/constants/screenNames';
import { useNotificationQuestion, useNoviceChecklist, useSentRegisterCoupon } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { getAuthorisation, requestAuthorisation } from '@/platform/reminders';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { IntroduceCouponBottomSheet } from '../gift/IntroduceCouponBottomSheet';
import { RegisterChecklistBottomSheet } from './RegisterChecklistBottomSheet';

/** Asks once for each account whether the phone may show notifications. */
function useNotificationPrompt() {
  const question = useNotificationQuestion();
  const track = useTrackUserLogAndCustomEvent('Press');
  return async () => {
    if (!(await question.claim())) return;
    // Whoever has answered the system before is not asked again, and there is nothing to record.
    if ((await getAuthorisation()) !== 'undetermined') return;
    const buttonId = `${ScreenNames.DASHBOARD_SCREEN}_${BUTTON_ID.MAIN.CONFIRM}`;
    track({ buttonId, payload: { event: 'push_notification_popup_show' } });
    const answer = (await requestAuthorisation()) === 'authorised' ? 'granted' : 'not_granted';
    track({ buttonId, payload: { event: 'push_notification_popup_pressed', answer } });
  };
}

type Props = {
  isVisible?: boolean;
  /** The rider holds no machine. Gift and question never lie over the card of one. */
  isIdle?: boolean;
  isLoading?: boolean;
  needShowRegisterChecklist?: boolean;
  onClose?: () => void;
};

/** What the map brings up for new members, one after the other: the checklist, the gift, the notifications. */
export const RegisterTodoBottomSheet = memo(
  function RegisterTodoBottomSheet({
    isVisible = false,
    isIdle = true,
    isLoading = true,
    needShowRegisterChecklist = true,
    onClose = () => {},
  }: Props) {
    const isShown = useIsShown();
    const accountId = useUserStore(({ user }) => user.auth.accountId);
    const { sentRegisterCoupon } = useSentRegisterCoupon();
    const { hasRecord, createMissingRecord } = useNoviceChecklist();
    const promptForNotifications = useLatest(useNotificationPrompt());
    const [isGiftShown, setIsGiftShown] = useState(false);

    const isCreationDue = needShowRegisterChecklist && !isLoading && !hasRecord;
    useEffect(() => {
      if (!isCreationDue) return;
      createMissingRecord().catch(() => {
        // The first lesson that is finished makes it up.
      });
    }, [isCreationDue, createMissingRecord]);

    useEffect(() => {
      if (!accountId || !isIdle || isLoading || isVisible || needShowRegisterChecklist) return;
      let isLatest = true;
      const showNext = async () => {
        const { claimedCoupon, cancelClaimCoupon } = await sentRegisterCoupon.getRegisterCoupon();
        if (!isLatest || !isShown.current) return;
        if (!claimedCoupon && !cancelClaimCoupon) setIsGiftShown(true);
        else await promptForNotifications.current();
      };
      showNext().catch(() => {
        // The next visit to the map tries again.
      });
      return () => {
        isLatest = false;
      };
    }, [accountId, isIdle, isVisible, isLoading, needShowRegisterChecklist, sentRegisterCoupon, isShown]);

    return (
      <>
        <RegisterChecklistBottomSheet isVisible={isVisible} onClose={onClose} />
        {isGiftShown && isIdle && <IntroduceCouponBottomSheet isVisible onClose={() => setIsGiftShown(false)} />}
      </>
    );
  },
  (before, now) =>
    before.isVisible === now.isVisible &&
    before.isIdle === now.isIdle &&
    before.isLoading === now.isLoading &&
    before.needShowRegisterChecklist === now.needShowRegisterChecklist,
);
