/*
 * Keeps two groups of yes-or-no flags as one record under a single key of the core info. A change
 * reads the record and writes it back whole, and both happen within one turn of `changeInTurn`, so
 * that no other change in turn slips in between. The static helpers work on the record they are
 * given and touch no storage.
 */
import type { NoviceCheckListProcess } from '@/models/records/meta';
import { type CoreInfoReader, type CoreInfoWriter, changeInTurn } from './coreInfo';

type Group = Record<string, boolean>;

const KEY = 'NOVICE_CHECK_LIST_PROCESS';

/** Which lessons and safety instructions the rider has gone through. */
export class NoviceChecklistProcess {
  constructor(
    readonly readNoviceChecklistProcess: CoreInfoReader,
    readonly writeNoviceChecklistProcess: CoreInfoWriter,
  ) {}

  static getNoviceChecklistProcessKey() {
    return KEY;
  }

  static getProcesses(value = false): NoviceCheckListProcess {
    return {
      tutorial: { howToRide: value, advice: value, inspect: value },
      safetyInstruction: { eFence: value, warningSection: value },
    };
  }

  /** `percent` is a fraction of 1. */
  static getCheckItemFinishStatus(group: Group) {
    // With two of three flags set this gives `isFinished: false` and a percent of 2 / 3. A group
    // without flags would count as finished, with NaN as its percent (0 / 0).
    const flags = Object.values(group);
    const finished = flags.filter(Boolean).length;
    return { isFinished: finished === flags.length, percent: finished / flags.length };
  }

  static getTutorialChecklistFinishStatus({ tutorial }: NoviceCheckListProcess) {
    return NoviceChecklistProcess.getCheckItemFinishStatus(tutorial);
  }

  static getSafetyInstructionChecklistFinishStatus({ safetyInstruction }: NoviceCheckListProcess) {
    return NoviceChecklistProcess.getCheckItemFinishStatus(safetyInstruction);
  }

  static isFinishedNoviceChecklistProcess(record: NoviceCheckListProcess) {
    return (
      NoviceChecklistProcess.getTutorialChecklistFinishStatus(record).isFinished &&
      NoviceChecklistProcess.getSafetyInstructionChecklistFinishStatus(record).isFinished
    );
  }

  initNoviceChecklistProcess(hasRead = false) {
    return changeInTurn(async () => {
      // A record that exists is left as it is, so calling this again does not set finished lessons
      // back to false.
      const record = await this.readNoviceChecklistProcess(KEY);
      if (!record && !hasRead) {
        await this.writeNoviceChecklistProcess(KEY, NoviceChecklistProcess.getProcesses(false));
      }
    });
  }

  /** Nothing when there is no record. */
  async getNoviceChecklistProcess(hasRead = false): Promise<NoviceCheckListProcess | undefined> {
    // Answers with all flags true at once, without waiting for a turn, and saves nothing.
    if (hasRead) return NoviceChecklistProcess.getProcesses(true);
    return changeInTurn(() => this.readNoviceChecklistProcess(KEY));
  }

  /**
   * The finishers are arrow functions, so they keep `this` when handed on as bare callbacks.
   */
  finishTutorialProcess = (patch: Partial<NoviceCheckListProcess['tutorial']>) => this.finish('tutorial', patch);
  finishSafetyInstructionProcess = (patch: Partial<NoviceCheckListProcess['safetyInstruction']>) =>
    this.finish('safetyInstruction', patch);

  finishHowToRide = () => this.finishTutorialProcess({ howToRide: true });
  finishAdvice = () => this.finishTutorialProcess({ advice: true });
  finishInspect = () => this.finishTutorialProcess({ inspect: true });
  finishEFence = () => this.finishSafetyInstructionProcess({ eFence: true });
  finishWarningSection = () => this.finishSafetyInstructionProcess({ warningSection: true });

  /** Riders without a checklist get none by finishing a lesson. */
  private finish(group: keyof NoviceCheckListProcess, patch: Group) {
    return changeInTurn(async () => {
      const record = await this.readNoviceChecklistProcess(KEY);
      // The inner spread keeps the group's other flags, the outer one the other group. `{ advice:
      // true }` therefore leaves `howToRide`, `inspect` and the safety instructions as they were
      // read.
      if (record) await this.writeNoviceChecklistProcess(KEY, { ...record, [group]: { ...record[group], ...patch } });
    });
  }
}
