import { whileTokenMayChange } from '@/api/accessToken';
import { accountApi } from '@/api/accountApi';
import { refusalCode } from '@/api/errorRecord';
import { useUserProfile } from '@/hooks/queries/account';
import { AUTH, isTokenDead, renewToken } from '@/hooks/queries/session';
import type { ErrorReply } from '@/models/records/account';
import { useUserStore } from '@/stores/userStore';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { forgetDeviceChange, hasUnusedDeviceChange, noteDeviceChange } from './deviceChange';
import { orCodeError, orJsonError, replyOf } from './replies';

type ProfileFields = Record<string, unknown>;

/** What the service has just confirmed, or tells of its own accord. */
export const changeProfile = (fields: ProfileFields) => useUserProfile.change((profile) => ({ ...profile, ...fields }));

function adoptProfile(profile: ProfileFields) {
  reload(AUTH);
  changeProfile(profile);
}

/** Some changes make the service replace the session's token, and the old one stops working. */
const saveProfile = (profile: ProfileFields, assertSameRider: AssertSameRider, check = orJsonError) =>
  whileTokenMayChange(async () => {
    const reply = await replyOf(accountApi.updateUserProfile(profile), check);
    assertSameRider();
    if (reply?.accessToken) await renewToken(reply.accessToken.id);
    return reply;
  });

export const useUpdateProfile = defineMutation({
  key: ['update', 'user'],
  call: saveProfile,
  onSuccess: (_reply, profile) => adoptProfile(profile),
});

/** For what is saved beside something greater, or by the app itself: the screen tells of a failure, or nobody. */
export const useUpdateProfileQuietly = defineMutation({
  isQuiet: true,
  call: saveProfile,
  onSuccess: (_reply, profile) => adoptProfile(profile),
});

/** Unlike `useUpdateProfile` it takes a reply that doesn't say how it went for a success. */
export const useUpdateUserProfile = defineMutation({
  call: async (profile: ProfileFields, assertSameRider) => {
    await saveProfile(profile, assertSameRider, (reply) => {
      orCodeError(reply);
      if ((reply as { success?: unknown } | null)?.success === false) orJsonError(reply);
    });
    adoptProfile(profile);
    return profile;
  },
});

/** Binds the account to this device: the time of the change first, so that no change goes uncounted. */
export const useChangeDeviceBind = defineMutation({
  isQuiet: true,
  call: async (device: ProfileFields, assertSameRider) => {
    const { user } = useUserStore.getState();
    const save = async (profile: ProfileFields) => {
      await saveProfile(profile, assertSameRider);
      adoptProfile(profile);
    };
    if (!(await hasUnusedDeviceChange(user))) {
      await noteDeviceChange(user);
      assertSameRider();
      await save({ requireChangeDeviceTime: new Date().toISOString() });
      changeProfile({ remainingDeviceChangeCount: (user.remainingDeviceChangeCount ?? 0) - 1 });
    }
    await save(device);
    await forgetDeviceChange(user);
  },
});

export const useDeleteUser = defineMutation<ErrorReply>({
  call: async (_, assertSameRider) => {
    const reply = await replyOf(accountApi.deleteUser(), orCodeError).catch(async (error): Promise<ErrorReply> => {
      // Only the answer may have been lost.
      if (refusalCode(error) === null && (await isTokenDead())) return {};
      throw error;
    });
    // Whoever called ends the session now, and it must be this one.
    assertSameRider();
    return reply;
  },
});

type SelfEmail = { template: string; subject: string; userName: string; descTexts: string[] };

export const useSendSelfEmail = defineMutation({
  isQuiet: true,
  call: ({ template, subject, userName, descTexts }: SelfEmail) =>
    replyOf(accountApi.sendSelfEmail({ template, subject, datas: { descTexts: [`${userName} 您好,`, ...descTexts] } })),
});

type LocationRecord = { status: 'reserving' | 'renting' | 'idle'; latitude: number; longitude: number };

export const useRecordUserLocation = defineMutation({
  isQuiet: true,
  call: (record: LocationRecord) => replyOf(accountApi.recordUserLocation(record)),
});
