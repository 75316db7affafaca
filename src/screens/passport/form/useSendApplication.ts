import { useState } from 'react';
import { tellRider } from '@/components/tellRider';
import { AppConstants } from '@/constants/app';
import { useCreateAccountApply, useSendSelfEmail, useUpdateProfileQuietly } from '@/hooks/mutations/mutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { ApplyPassportForm } from '@/models/applyPassportForm';
import type { AccountApplyRequest } from '@/models/records/application';
import type { User } from '@/models/user';
import { deletePhotos } from '@/platform/photo';
import { approvalMailLines } from './application';
import type { ApplicationOutcome } from './SuccessfulApplyPassportModal';

/** Sends the application, and the sex to the profile. After a failure both are sent again. */
export function useSendApplication(user: User) {
  const { mutateAsync: apply } = useCreateAccountApply();
  const { mutateAsync: updateProfile } = useUpdateProfileQuietly();
  const { mutate: sendMail } = useSendSelfEmail();
  const isShown = useIsShown();
  const [isSending, setIsSending] = useState(false);
  const [outcome, setOutcome] = useState<ApplicationOutcome>(null);

  const send = async (form: ApplyPassportForm, application: AccountApplyRequest) => {
    setIsSending(true);
    const applying = apply(application);
    const updating = updateProfile({ sex: form.sex });
    applying.then(
      ({ approved }) => isShown.current && setOutcome(approved ? 'APPROVED' : 'WAITING'),
      // Told below.
      () => {},
    );
    const [applied, updated] = await Promise.allSettled([applying, updating]);
    setIsSending(false);
    if (applied.status === 'rejected') return tellRider(applied.reason);
    deletePhotos(form.photoPaths);
    // The pass holds without what the profile was to say, so a refusal there is no bad news beside the good one.
    if (applied.value.approved && updated.status === 'fulfilled') {
      sendMail({
        template: AppConstants.EMAIL_TEMPLATE.ACCOUNT_APPLY_SUCCESS,
        subject: '校園身份申請成功',
        userName: user.showName,
        descTexts: approvalMailLines(form, application.endTime),
      });
    }
  };
  return { send, isSending, outcome };
}
