import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { useUserProfile } from '@/hooks/queries/account';
import { defineMutation, reload } from './defineMutation';
import { replyOf, responseOf } from './replies';

export const useUploadRentalImage = defineMutation({
  key: ['user', 'update'],
  call: ({ file, type, when }: { file: FormData; type: string; when: string }) =>
    replyOf(nestApi.uploadAccountRentalImage(file, type, when)),
});

export const useUploadVerifiedPhoto = defineMutation({
  key: ['user', 'verified', 'photo'],
  call: ({ file, pictureType }: { file: FormData; pictureType: string }) =>
    replyOf(accountApi.uploadImage(file, pictureType)),
  onSuccess: () => reload(useUserProfile.key()),
});

export const useUploadApplyPassportImage = defineMutation({
  key: ['user', 'update', 'apply', 'passport'],
  call: async (form: FormData) => (await replyOf(accountApi.uploadApplyImage(form))).result,
});

export const useUploadApplyImages = defineMutation({
  key: ['user', 'update', 'apply', 'images'],
  call: (forms: FormData[]) => Promise.all(forms.map((form) => responseOf(accountApi.uploadApplyImage(form)))),
});

export const useCreateAccountApply = defineMutation({
  call: async (application: Record<string, unknown>) =>
    (await replyOf(accountApi.createAccountApply(application))).instance,
});

export const useUpdateAccountApply = defineMutation({
  call: ({ id, payload }: { id: number; payload: Record<string, unknown> }) =>
    replyOf(accountApi.updateAccountApply(id, payload)),
});

export const useApplyVehicleDrivingLicence = defineMutation({
  key: ['apply', 'vehicle', 'driving', 'licence'],
  call: (application: { applicationForm: string }) => replyOf(accountApi.applyVehicleDrivingLicence(application)),
});
