import { useEffect, useMemo, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { useChangeUserCoreInfoMeta } from '@/hooks/mutations/mutationHooks';
import { USER_META } from '@/hooks/queries/userMeta';
import { useUserCoreInfoMeta } from '@/hooks/queries/userQueryHooks';
import type { CoreInfoMeta } from '@/models/records/meta';
import { useLatest } from '@/utils/useLatest';
import type { CoreInfoReader, CoreInfoWriter } from './coreInfo';
import { NoviceChecklistProcess } from './noviceChecklist';
import { SentRegisterCoupon } from './registerCoupon';
import { FinishedRegisterProcess } from './registerProcess';

/** Reads and writes the signed-in rider's core info, for one record's class. */
function useCoreInfo() {
  // Switched off: it loads when a record is asked for, and then always.
  const { refetch } = useUserCoreInfoMeta({ options: { enabled: false } });
  const { mutateAsync: save, isLoading: isSaving } = useChangeUserCoreInfoMeta();
  const latest = useLatest({ refetch, save });

  const access = useMemo(() => {
    let coreInfo: CoreInfoMeta = {};
    const read: CoreInfoReader = async (key) => {
      const { data, error } = await latest.current.refetch();
      // An older answer will do; none at all must not pass for an empty record, which the next write would save.
      if (error && readEntry(USER_META) === undefined) throw error;
      coreInfo = data;
      return coreInfo[key];
    };
    const write: CoreInfoWriter = async (key, value) => {
      coreInfo = { ...coreInfo, [key]: value };
      await latest.current.save(JSON.stringify(coreInfo));
    };
    return { read, write };
  }, []);
  return { ...access, isSaving };
}

export function useFinishedRegisterProcess() {
  const { read, write, isSaving } = useCoreInfo();
  const finishedRegisterProcess = useMemo(
    () => new FinishedRegisterProcess({ readFinishedRegisterProcess: read, writeFinishedRegisterProcess: write }),
    [read, write],
  );
  return { finishedRegisterProcess, isUpdateRegisterProcessing: isSaving };
}

export function useSentRegisterCoupon() {
  const { read, write, isSaving } = useCoreInfo();
  const sentRegisterCoupon = useMemo(
    () => new SentRegisterCoupon({ readRegisterCoupon: read, writeRegisterCoupon: write }),
    [read, write],
  );
  return { sentRegisterCoupon, isUpdateSentRegisterCoupon: isSaving };
}

/** Both groups at a glance, for the register checklist. */
function finishStatusOf(record = NoviceChecklistProcess.getProcesses(false)) {
  return {
    isFinished: NoviceChecklistProcess.isFinishedNoviceChecklistProcess(record),
    tutorialChecklistProcess: record.tutorial,
    tutorialChecklistFinishStatus: NoviceChecklistProcess.getTutorialChecklistFinishStatus(record),
    safetyInstructionChecklistFinishStatusProcess: record.safetyInstruction,
    safetyInstructionChecklistFinishStatus: NoviceChecklistProcess.getSafetyInstructionChecklistFinishStatus(record),
  };
}

/** Loads once, with the arguments of the first drawing: create a missing record, take all as finished, has read it. */
export function useNoviceChecklist(isToBeCreated = false, isAllFinished = false, hasRead = false) {
  const { read, write, isSaving } = useCoreInfo();
  const noviceChecklistProcess = useMemo(() => new NoviceChecklistProcess(read, write), [read, write]);
  const [noviceChecklistFinishStatus, setStatus] = useState(finishStatusOf);
  const [isNoviceChecklistProcessLoading, setIsLoading] = useState(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, see above
  useEffect(() => {
    const load = async () => {
      if (isAllFinished) return NoviceChecklistProcess.getProcesses(true);
      if (isToBeCreated) await noviceChecklistProcess.initNoviceChecklistProcess(hasRead);
      return noviceChecklistProcess.getNoviceChecklistProcess(hasRead);
    };
    load().then(
      (record) => {
        if (!record) return;
        setStatus(finishStatusOf(record));
        setIsLoading(false);
      },
      () => {
        // It stays "loading": the checklist is no place to tell of a failed read, which has passed the error chain.
      },
    );
  }, []);

  return {
    noviceChecklistFinishStatus,
    noviceChecklistProcess,
    isNoviceChecklistProcessLoading,
    isNoviceChecklistProcessUpdating: isSaving,
  };
}
