import disableLock from '@/styles/images/SpecificEFence/disable_lock_icon.png';
import information from '@/styles/images/SpecificEFence/information_icon.png';
import instruction from '@/styles/images/SpecificEFence/instruction_icon.png';
import noThrottle from '@/styles/images/SpecificEFence/no_throttle_icon.png';
import outside from '@/styles/images/SpecificEFence/outside_e_fence_icon.png';
import slowDown from '@/styles/images/SpecificEFence/slow_down_icon.png';
import type { EFenceProperties, EFenceRecord, EnterAction } from './records/eFence';

const E_FENCE_TYPES = {
  DISABLE_LOCK_E_FENCE: 'DISABLE_LOCK_E_FENCE',
  NO_THROTTLE_E_FENCE: 'NO_THROTTLE_E_FENCE',
  NORMAL_SPEED_E_FENCE: 'NORMAL_SPEED_E_FENCE',
  SLOW_DOWN_E_FENCE: 'SLOW_DOWN_E_FENCE',
} as const;
const OPERATIONS_E_FENCE_TYPES = { OUTSIDE: 'OUTSIDE' } as const;

/** null: what the area does on entering is nothing that riders are told of. */
export type EFenceType = keyof typeof E_FENCE_TYPES | keyof typeof OPERATIONS_E_FENCE_TYPES | null;

/** What an area means, told before anybody rides into it. */
export type EFenceDescription = { icon: number; name: string; description: string; color: string };
/** What has just happened to the machine, and what to do. */
export type EFenceInstruction = { icon: number; title: string; description: string; color: string };

const DESCRIPTIONS: Partial<Record<string, EFenceDescription>> = {
  [E_FENCE_TYPES.DISABLE_LOCK_E_FENCE]: {
    icon: disableLock,
    name: '禁止臨停區',
    description: '此區域禁止停車',
    color: '#FDF4F4',
  },
  [E_FENCE_TYPES.NO_THROTTLE_E_FENCE]: {
    icon: noThrottle,
    name: '空檔區',
    description: '無法於此區行駛，請下車牽行',
    color: '#FFEFD2',
  },
  [E_FENCE_TYPES.SLOW_DOWN_E_FENCE]: {
    icon: slowDown,
    name: '減速區',
    description: '滑板車將自動減速',
    color: '#DEF4EA',
  },
};

const INSTRUCTIONS = {
  OUTSIDE: {
    icon: outside,
    title: '您已超出電子圍籬範圍',
    description: '車子將斷開油門，請將滑板車牽回原本的騎乘區域，並對車輛進行點擊「臨停/開機」恢復行駛',
    color: '#FDF4F4',
  },
  BACK_FROM_OUTSIDE: {
    icon: information,
    title: '您剛剛騎出電子圍籬範圍',
    description: '車子曾經關機。請將車牽回原本的騎乘區域，並對車輛進行點擊「臨停/開機」操作',
    color: '#E6F4FF',
  },
  SPEED_FREE_AGAIN: {
    icon: instruction,
    title: '按「臨停/開機」，手動調整車速',
    description: '您已離開速度限制區，現在可手動調整車速，請繼續騎乘',
    color: '#E6F4FF',
  },
  SLOW_DOWN_ENTERED: {
    icon: slowDown,
    title: '已進入減速區',
    description: '進入速度限制區，請放慢速度騎乘。若車子無開機，車輛進行點擊「臨停/開機」操作',
    color: '#DEF4EA',
  },
  NO_THROTTLE_ENTERED: {
    icon: noThrottle,
    title: '已進入空檔區',
    description: '系統將電門切換至空擋，請移動車輛至可騎乘區，並點「臨停/開機」恢復行駛',
    color: '#FFEFD2',
  },
} satisfies Record<string, EFenceInstruction>;

/** Ids of the areas that the machine is in, or "outside" when it has left them all. */
type RouteLog = { types: string[] };
const OUTSIDE_ENTRY = 'outside';

const has = (actions: EnterAction[] | undefined, action: string) => !!actions?.some((one) => one.action === action);

function typesOfEntry(eFences: EFenceRecord[], entry: RouteLog | undefined): EFenceType[] {
  if (!entry) return [];
  if (entry.types.includes(OUTSIDE_ENTRY)) return [OPERATIONS_E_FENCE_TYPES.OUTSIDE];
  // The log has texts where the areas have numbers.
  const entered = eFences.filter(({ id }) => entry.types.includes(String(id))).map(({ properties }) => properties);
  const highest = Math.min(...entered.map(({ priority }) => priority ?? Number.NaN));
  return SpecificEFenceSpecification.getEFenceTypesByEFences(entered.filter(({ priority }) => priority === highest));
}

/** The rules about areas in which machines behave differently. */
// biome-ignore lint/complexity/noStaticOnlyClass: the map, the header and the renting card know the rules by this name
export class SpecificEFenceSpecification {
  static getOperationsEFenceTypes = () => OPERATIONS_E_FENCE_TYPES;
  static getEFenceTypes = () => E_FENCE_TYPES;
  static getEFenceDescriptionConfigs = () => DESCRIPTIONS;

  static isNoThrottleEFence = (actions?: EnterAction[]) => has(actions, 'noThrottle');
  static isNormalSpeedEFence = (actions?: EnterAction[]) => has(actions, 'toNormalSpeed');
  static isSlowDownEFence = (actions?: EnterAction[]) => has(actions, 'slowdown');
  /** Riders may not lock a machine there, so there is no temporary stop. */
  static isDisableLockEFence = (actions?: EnterAction[]) =>
    !!actions?.some(
      ({ action, commandsToDisable }) =>
        action === 'disableCommands' && Object.hasOwn(commandsToDisable?.user ?? {}, 'lock'),
    );

  static getEFenceTypesByEFenceAction(actions?: EnterAction[]): EFenceType {
    if (SpecificEFenceSpecification.isNoThrottleEFence(actions)) return E_FENCE_TYPES.NO_THROTTLE_E_FENCE;
    if (SpecificEFenceSpecification.isDisableLockEFence(actions)) return E_FENCE_TYPES.DISABLE_LOCK_E_FENCE;
    if (SpecificEFenceSpecification.isNormalSpeedEFence(actions)) return E_FENCE_TYPES.NORMAL_SPEED_E_FENCE;
    if (SpecificEFenceSpecification.isSlowDownEFence(actions)) return E_FENCE_TYPES.SLOW_DOWN_E_FENCE;
    return null;
  }

  /** Each type once, in the order of the areas. */
  static getEFenceTypesByEFences(eFences: Pick<EFenceProperties, 'enterActions'>[]): EFenceType[] {
    const typeOf = SpecificEFenceSpecification.getEFenceTypesByEFenceAction;
    return [...new Set(eFences.map(({ enterActions }) => typeOf(enterActions)))];
  }

  /** Where the machine is, and where it was before. Of areas that overlap, those with the lowest priority number count. */
  static getLastTwoEFenceRouteLogs(eFences: EFenceRecord[], routeLogs: RouteLog[]) {
    return {
      lastEFenceTypes: typesOfEntry(eFences, routeLogs.at(-2)),
      currentEFenceTypes: typesOfEntry(eFences, routeLogs.at(-1)),
    };
  }

  static getCurrentSpecificEFenceInstructionConfig(
    eFences: EFenceRecord[],
    routeLogs: RouteLog[],
  ): EFenceInstruction | null {
    const { lastEFenceTypes, currentEFenceTypes } = SpecificEFenceSpecification.getLastTwoEFenceRouteLogs(
      eFences,
      routeLogs,
    );
    const is = (type: EFenceType) => currentEFenceTypes.includes(type);
    const was = (type: EFenceType) => lastEFenceTypes.includes(type);

    if (is('OUTSIDE')) return INSTRUCTIONS.OUTSIDE;
    if (is('NORMAL_SPEED_E_FENCE')) {
      if (was('OUTSIDE')) return INSTRUCTIONS.BACK_FROM_OUTSIDE;
      return was('NO_THROTTLE_E_FENCE') || was('SLOW_DOWN_E_FENCE') ? INSTRUCTIONS.SPEED_FREE_AGAIN : null;
    }
    if (is('SLOW_DOWN_E_FENCE')) {
      return was('NO_THROTTLE_E_FENCE') ? INSTRUCTIONS.SPEED_FREE_AGAIN : INSTRUCTIONS.SLOW_DOWN_ENTERED;
    }
    return is('NO_THROTTLE_E_FENCE') ? INSTRUCTIONS.NO_THROTTLE_ENTERED : null;
  }
}
