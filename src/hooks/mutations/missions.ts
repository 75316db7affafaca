import { accountApi } from '@/api/accountApi';
import { quietly } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { AccountPassportApply } from '@/models/accountPassportApply';
import { missionsOfText, TakeMissionManager } from '@/models/takeMissionManager';
import { inTurn } from '@/utils/inTurn';
import { useSameMobileAccountsInfo } from '../queries/account';
import { useSelfPassportApply } from '../queries/applications';
import { useFlexibleMissions } from '../queries/options';
import { useUserFlexibleMissions } from '../queries/rewards';
import { changeMetaRow, fetchMetaRowsAfresh, USER_META } from '../queries/userMeta';
import { type AssertSameRider, defineMutation, reload } from './defineMutation';
import { orCodeError, replyOf } from './replies';

/** The row is written whole, so all that decides about it is read afresh. */
async function takeMissions(assertSameRider: AssertSameRider) {
  assertSameRider();
  const [rows, sameMobile, definitions, passport] = await Promise.all([
    quietly(USER_META, fetchMetaRowsAfresh),
    useSameMobileAccountsInfo.fetchAfreshQuietly(),
    useFlexibleMissions.fetchAfreshQuietly(),
    // Without it the rider belongs to no school for now; the missions of his school wait for the next time.
    useSelfPassportApply.fetchAfreshQuietly().catch(() => null),
  ]);
  // Without the other accounts the rider would count as a new one, and get again what he has had.
  if (!Array.isArray(sameMobile?.userMetas) || !sameMobile.earlistCreatedAt)
    throw new Error("The rider's other accounts are not known.");
  const manager = new TakeMissionManager({
    currentUserMissions: missionsOfText(rows.find(({ metaKey }) => metaKey === USER_META_KEYS.MISSIONS)?.metaValue),
    allSameUsersMetas: sameMobile.userMetas,
    earliestRegisterAt: sameMobile.earlistCreatedAt,
    passportSchool: new AccountPassportApply(passport).school,
  });
  const metaValue = JSON.stringify(manager.missionToUserMetaFormatter(manager.filterTakeableMissions(definitions)));

  assertSameRider();
  await replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.MISSIONS, metaValue }), orCodeError);
  changeMetaRow(USER_META_KEYS.MISSIONS, metaValue);
  assertSameRider();
  await replyOf(accountApi.syncUserMetaMissions(), orCodeError);
}

const takeTurn = inTurn();

/** Gives the rider every mission that he may take by now. Two runs at once would both give the same ones. */
export const useTakeMissions = defineMutation<void>({
  isQuiet: true,
  call: (_, assertSameRider) => takeTurn(() => takeMissions(assertSameRider)),
  onSuccess: () => reload(useUserFlexibleMissions.key(), USER_META, useFlexibleMissions.key()),
});
