import type { NetworkState } from '@/platform/network';
import { captureMessageToSentry } from '@/utils/crashReport';
import { createStore } from './createStore';

const FAST_GENERATIONS = ['4g', '5g'];

/** One state of the network. What the system leaves out counts as a connected Wi-Fi. */
export class NetInfo {
  readonly isConnected: boolean;
  readonly type: string;
  readonly details: { cellularGeneration?: string | null };

  constructor({ isConnected, type, details }: Partial<NetworkState> = {}) {
    this.isConnected = isConnected ?? true;
    this.type = type || 'wifi';
    this.details = details ?? { cellularGeneration: null };
  }

  get isDisconnected() {
    return !this.isConnected;
  }

  get isStableNetwork() {
    const isFast = this.type === 'wifi' || FAST_GENERATIONS.includes(this.details.cellularGeneration ?? '');
    return this.isConnected && isFast;
  }

  get isUnstableNetwork() {
    return this.isConnected && !this.isStableNetwork;
  }
}

/** Reports an abnormal state when somebody first meets it; every render reads it again. */
export class RecordNetInfoDecorator {
  private isRecorded = false;

  constructor(
    readonly netInfo: NetInfo,
    private readonly onRecord: (message: string) => void,
  ) {}

  recordNetInfo() {
    if (this.isRecorded) return;
    this.isRecorded = true;
    const { isConnected, type, details } = this.netInfo;
    console.info(JSON.stringify({ isConnected, type, details }));
    this.onRecord('Abnormal network info');
  }

  private recordedIf(isAbnormal: boolean) {
    if (isAbnormal) this.recordNetInfo();
    return isAbnormal;
  }

  get isConnected() {
    return !this.recordedIf(!this.netInfo.isConnected);
  }
  get isDisconnected() {
    return this.recordedIf(this.netInfo.isDisconnected);
  }
  get isUnstableNetwork() {
    return this.recordedIf(this.netInfo.isUnstableNetwork);
  }
  get isStableNetwork() {
    return this.netInfo.isStableNetwork;
  }
  get type() {
    return this.netInfo.type;
  }
  get details() {
    return this.netInfo.details;
  }
}

export const NetInfoFactory = {
  /** A state that has been made already stays the same one: the loss that it tells of is reported once. */
  create: (state?: Partial<NetworkState> | RecordNetInfoDecorator) =>
    state instanceof RecordNetInfoDecorator
      ? state
      : new RecordNetInfoDecorator(new NetInfo(state), captureMessageToSentry),
};

/** The network as the app counts it: a loss enters only once it has lasted. */
export const useNetInfoStore = createStore({ netInfo: NetInfoFactory.create(), isDefault: true }, (set) => ({
  setNetInfo: (state?: Partial<NetworkState> | RecordNetInfoDecorator) =>
    set({ netInfo: NetInfoFactory.create(state), isDefault: false }),
}));
