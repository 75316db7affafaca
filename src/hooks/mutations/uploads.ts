import { accountApi } from '@/api/accountApi';
import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { useUserProfile } from '@/hooks/queries/account';
import { useSelfPassportApply } from '@/hooks/queries/applications';
import type { AccountApplyRequest } from '@/models/records/application';
import { defineMutation, reload } from './defineMutation';
import { orCodeError, replyOf, responseOf } from './replies';

/** Refused, or without what the service answers once it has kept the papers: a page of some proxy, say. */
const orWithout =
  <Body>(kept: (body: Partial<Body>) => unknown) =>
  (body: Body) => {
    orCodeError(body);
    if (!kept(body ?? {})) throw new ErrorRecord(UNHANDLED);
  };

export const useUploadRentalImage = defineMutation({
  key: ['user', 'update'],
  call: ({ file, type, when }: { file: FormData; type: string; when: string }) =>
    replyOf(nestApi.uploadAccountRentalImage(file, type, when)),
});

export const useUploadVerifiedPhoto = defineMutation({
  key: ['user', 'verified', 'photo'],
  call: ({ file, pictureType }: { file: FormData; pictureType: string }) =>
    replyOf(accountApi.uploadImage(file, pictureType), orCodeError),
  onSuccess: () => reload(useUserProfile.key()),
});

export const useUploadApplyPassportImage = defineMutation({
  key: ['user', 'update', 'apply', 'passport'],
  call: async (form: FormData) =>
    (
      await replyOf(
        accountApi.uploadApplyImage(form),
        orWithout(({ result }) => result?.id),
      )
    ).result,
});

export const useUploadApplyImages = defineMutation({
  key: ['user', 'update', 'apply', 'images'],
  call: (forms: FormData[]) =>
    Promise.all(forms.map((form) => responseOf(accountApi.uploadApplyImage(form), orCodeError))),
});

export const useCreateAccountApply = defineMutation({
  call: async (application: AccountApplyRequest) =>
    (
      await replyOf(
        accountApi.createAccountApply(application),
        orWithout(({ instance }) => instance),
      )
    ).instance,
  onSuccess: () => reload(useSelfPassportApply.key()),
});

export const useUpdateAccountApply = defineMutation({
  call: ({ id, payload }: { id: number; payload: Record<string, unknown> }) =>
    replyOf(accountApi.updateAccountApply(id, payload), orCodeError),
});

export const useApplyVehicleDrivingLicence = defineMutation({
  key: ['apply', 'vehicle', 'driving', 'licence'],
  call: (application: { applicationForm: string }) =>
    replyOf(accountApi.applyVehicleDrivingLicence(application), orCodeError),
});
