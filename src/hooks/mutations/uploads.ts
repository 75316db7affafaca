/*
 * Sends the rider's photos and applications to the service. Each call passes its reply through a
 * check that throws when the papers weren't kept, so onSuccess runs only for what has arrived.
 * Where onSuccess hands a form to `deletePhotoOf`, a failed upload therefore leaves the photo in
 * place for another try.
 */
import { accountApi } from '@/api/accountApi';
import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { useUserProfile } from '@/hooks/queries/account';
import { useSelfPassportApply } from '@/hooks/queries/applications';
import { recordOrNone } from '@/hooks/queries/recordOf';
import type { AccountApplyRequest } from '@/models/records/application';
import { deletePhotoOf } from '@/platform/photo';
import { useUserStore } from '@/stores/userStore';
import { defineMutation, reload } from './defineMutation';
import { orCodeError, replyOf, responseOf } from './replies';

/** Refused, or without what the service answers once it has kept the papers: a page of some proxy, say. */
const orWithout =
  <Body>(kept: (body: Partial<Body>) => unknown) =>
  (body: Body) => {
    orCodeError(body);
    // A missing body is read as an empty object, so `kept` can take its fields apart without a
    // crash. A reply of { result: {} } has no id and throws like a missing one.
    if (!kept(body ?? {})) throw new ErrorRecord(UNHANDLED);
  };

type FileIds = Record<string, number | null | undefined>;

export const useUploadRentalImage = defineMutation({
  key: ['user', 'update'],
  call: ({ file, type, when }: { file: FormData; type: string; when: string }) =>
    replyOf(nestApi.uploadAccountRentalImage(file, type, when)),
});

export const useUploadVerifiedPhoto = defineMutation({
  key: ['user', 'verified', 'photo'],
  call: async ({ file, pictureType }: { file: FormData; pictureType: string }, assertSameRider) => {
    // The field name is built from the type: pictureType 'front' reads `frontFileId`.
    const fileIdIn = (profile: object | null | undefined) => (profile as FileIds | null)?.[`${pictureType}FileId`];
    // Read before the upload, as the profile fetched later can only be judged against what stood
    // there earlier.
    const earlier = fileIdIn(useUserStore.getState().user);
    if (await recordOrNone(accountApi.uploadImage(file, pictureType))) return;
    // Nothing said, nothing proved: the profile shows whether it has arrived.
    assertSameRider();
    const fileId = fileIdIn(await useUserProfile.fetchAfresh());
    // With 5 as the earlier id, a profile that still says 5 or has none means failure, and 6 means
    // that the photo has arrived.
    if (!fileId || fileId === earlier) throw new ErrorRecord(UNHANDLED);
  },
  onSuccess: (_, { file }) => {
    deletePhotoOf(file);
    return reload(useUserProfile.key());
  },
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
  onSuccess: (_, form) => deletePhotoOf(form),
});

export const useUploadApplyImages = defineMutation({
  key: ['user', 'update', 'apply', 'images'],
  // One after the other: on a weak line they would hold each other up.
  call: async (forms: FormData[], assertSameRider) => {
    const replies = [];
    for (const form of forms) {
      // Asked before each form, since another rider may have signed in while the one before was on
      // its way.
      assertSameRider();
      // The first failure ends the loop: later forms aren't sent, and as onSuccess is then
      // skipped, the photos of those already sent stay too.
      replies.push(await responseOf(accountApi.uploadApplyImage(form), orCodeError));
    }
    return replies;
  },
  onSuccess: (_, forms) => forms.forEach(deletePhotoOf),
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
