import { useMemo } from 'react';
import { quietly, readEntry } from '@/api/queryClient';
import { useChangeUserCoreInfoMeta } from '@/hooks/mutations/mutationHooks';
import {
  coreInfoIn,
  fetchCoreInfoAfresh,
  fetchMetaRowsAfresh,
  USER_META,
  useUserMetas,
} from '@/hooks/queries/userMeta';
import type { CoreInfoMeta, NoviceCheckListProcess } from '@/models/records/meta';
import { holdSession } from '@/stores/heldSession';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { type CoreInfoReader, type CoreInfoWriter, changeInTurn } from './coreInfo';
import { NoviceChecklistProcess } from './noviceChecklist';
import { SentRegisterCoupon } from './registerCoupon';
import { FinishedRegisterProcess, stepAfterDeviceCheck } from './registerProcess';

async function readCoreInfo(): Promise<CoreInfoMeta> {
  try {
    return await quietly(USER_META, fetchCoreInfoAfresh);
  } catch (error) {
    // An older answer will do; none at all must not pass for an empty record, which the next write would save.
    const rows = readEntry(USER_META);
    if (!rows) throw error;
    return coreInfoIn(rows);
  }
}

/** Reads and writes the signed-in rider's core info, for one record's class. Its callers tell of a failure, or nobody. */
function useCoreInfo() {
  const { mutateAsync, isLoading: isSaving } = useChangeUserCoreInfoMeta();
  const save = useLatest(mutateAsync);

  const access = useMemo(() => {
    let coreInfo: CoreInfoMeta = {};
    let { assertSameRider } = holdSession();
    const read: CoreInfoReader = async (key) => {
      ({ assertSameRider } = holdSession());
      const answer = await readCoreInfo();
      assertSameRider();
      coreInfo = answer;
      return coreInfo[key];
    };
    const write: CoreInfoWriter = async (key, value, besides) => {
      assertSameRider();
      coreInfo = { ...coreInfo, ...besides, [key]: value };
      await save.current(JSON.stringify(coreInfo));
    };
    return { read, write };
  }, []);
  return { ...access, isSaving };
}

/** What the phone knows of the rider's core info; undefined until it has been read. */
export function useKnownCoreInfo() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  return useUserMetas(accountId, coreInfoIn);
}

export function useFinishedRegisterProcess() {
  const { read, write, isSaving } = useCoreInfo();
  const finishedRegisterProcess = useMemo(
    () => new FinishedRegisterProcess({ readFinishedRegisterProcess: read, writeFinishedRegisterProcess: write }),
    [read, write],
  );
  return { finishedRegisterProcess, isUpdateRegisterProcessing: isSaving };
}

/**
 * Where the rider goes on: to the last steps of the registration, or to the map. The check of the session has read it,
 * and each finished step renews it.
 */
export async function findNextStep() {
  const rows = readEntry(USER_META) ?? (await quietly(USER_META, fetchMetaRowsAfresh));
  return stepAfterDeviceCheck(coreInfoIn(rows).REGISTER_PROCESS);
}

export function useSentRegisterCoupon() {
  const { read, write, isSaving } = useCoreInfo();
  const sentRegisterCoupon = useMemo(
    () => new SentRegisterCoupon({ readRegisterCoupon: read, writeRegisterCoupon: write }),
    [read, write],
  );
  return { sentRegisterCoupon, isUpdateSentRegisterCoupon: isSaving };
}

/** Answers whether the account has yet to be asked about notifications. From then on it counts as asked. */
export function useNotificationQuestion() {
  const { read, write } = useCoreInfo();
  return useMemo(
    () => ({
      claim: () =>
        changeInTurn(async () => {
          if (await read('askedForNotificationPermission')) return false;
          await write('askedForNotificationPermission', true);
          return true;
        }),
    }),
    [read, write],
  );
}

/** The lessons as the checklist counts them: whoever registered before there were any has none to do. */
function lessonsOf({ REGISTER_PROCESS, NOVICE_CHECK_LIST_PROCESS }: CoreInfoMeta): NoviceCheckListProcess {
  const hasNone = !REGISTER_PROCESS || REGISTER_PROCESS.hasReadNoviceRideInstruction;
  return hasNone
    ? NoviceChecklistProcess.getProcesses(true)
    : (NOVICE_CHECK_LIST_PROCESS ?? NoviceChecklistProcess.getProcesses(false));
}

/** Both groups at a glance, for the register checklist. */
function finishStatusOf(record: NoviceCheckListProcess) {
  return {
    isFinished: NoviceChecklistProcess.isFinishedNoviceChecklistProcess(record),
    tutorialChecklistProcess: record.tutorial,
    tutorialChecklistFinishStatus: NoviceChecklistProcess.getTutorialChecklistFinishStatus(record),
    safetyInstructionChecklistFinishStatusProcess: record.safetyInstruction,
    safetyInstructionChecklistFinishStatus: NoviceChecklistProcess.getSafetyInstructionChecklistFinishStatus(record),
  };
}

export function useNoviceChecklist() {
  const { read, write, isSaving } = useCoreInfo();
  const { data: coreInfo } = useKnownCoreInfo();
  const { noviceChecklistProcess, createMissingRecord } = useMemo(() => {
    const process = new NoviceChecklistProcess(read, write);
    return {
      noviceChecklistProcess: process,
      createMissingRecord: async () => {
        const registration = await changeInTurn(() => read('REGISTER_PROCESS'));
        if (registration) await process.initNoviceChecklistProcess(registration.hasReadNoviceRideInstruction);
      },
    };
  }, [read, write]);
  const noviceChecklistFinishStatus = useMemo(
    () => finishStatusOf(coreInfo ? lessonsOf(coreInfo) : NoviceChecklistProcess.getProcesses(false)),
    [coreInfo],
  );
  return {
    noviceChecklistFinishStatus,
    noviceChecklistProcess,
    isNoviceChecklistProcessLoading: coreInfo === undefined,
    isNoviceChecklistProcessUpdating: isSaving,
    /** Without a record finishing a lesson writes nothing. */
    hasRecord: coreInfo?.NOVICE_CHECK_LIST_PROCESS !== undefined,
    /** For riders who have lessons to do. The others get none. */
    createMissingRecord,
  };
}
