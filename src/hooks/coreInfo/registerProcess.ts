import { ScreenNames } from '@/constants/screenNames';
import type { CoreInfoMeta, RegisterProcess } from '@/models/records/meta';
import { type CoreInfoReader, type CoreInfoWriter, changeInTurn } from './coreInfo';

const KEY = 'REGISTER_PROCESS';
/** Riders without a record registered before there was one: they have nothing left to do. */
const FINISHED: RegisterProcess = { permission: true, usage: true, usageSurvey: null };

/** How far the rider has come with the last steps of the registration. */
export class FinishedRegisterProcess {
  permission = true;
  usage = true;
  usageSurvey: RegisterProcess['usageSurvey'] = null;

  readonly readFinishedRegisterProcess: CoreInfoReader;
  readonly writeFinishedRegisterProcess: CoreInfoWriter;

  constructor(access: { readFinishedRegisterProcess: CoreInfoReader; writeFinishedRegisterProcess: CoreInfoWriter }) {
    this.readFinishedRegisterProcess = access.readFinishedRegisterProcess;
    this.writeFinishedRegisterProcess = access.writeFinishedRegisterProcess;
  }

  static readonly BEGUN: RegisterProcess = { permission: false, usage: false, usageSurvey: null };

  static getRegisterProcessKey() {
    return KEY;
  }

  getRegisterProcess() {
    return changeInTurn(() => this.read());
  }

  async loadPreviousProcess() {
    const { permission, usage, usageSurvey } = await this.getRegisterProcess();
    this.permission = Boolean(permission);
    this.usage = Boolean(usage);
    this.usageSurvey = usageSurvey ?? null;
  }

  setRegisterProcess(patch: Partial<RegisterProcess>, besides?: Partial<CoreInfoMeta>) {
    return changeInTurn(async () =>
      this.writeFinishedRegisterProcess(KEY, { ...(await this.read()), ...patch }, besides),
    );
  }

  async initRegisterProcess() {
    await this.setRegisterProcess(FinishedRegisterProcess.BEGUN);
    Object.assign(this, FinishedRegisterProcess.BEGUN);
  }

  /** `besides`: what the step opens, in the same write. So a closed app leaves neither of them half done. */
  async finishPermission(besides?: Partial<CoreInfoMeta>) {
    await this.setRegisterProcess({ permission: true }, besides);
    this.permission = true;
  }

  async finishUsage(usageSurvey: RegisterProcess['usageSurvey']) {
    await this.setRegisterProcess({ usage: true, usageSurvey });
    this.usage = true;
    this.usageSurvey = usageSurvey;
  }

  private async read(): Promise<RegisterProcess> {
    return (await this.readFinishedRegisterProcess(KEY)) ?? FINISHED;
  }
}

/** Where a rider goes on whose device is known. */
export function stepAfterDeviceCheck({ permission, usage }: Pick<RegisterProcess, 'permission' | 'usage'> = FINISHED) {
  if (!permission) return ScreenNames.REQUEST_PERMISSIONS_SCREEN;
  return usage ? ScreenNames.DASHBOARD_SCREEN : ScreenNames.ONBOARD_INVESTIGATION_SCREEN;
}
