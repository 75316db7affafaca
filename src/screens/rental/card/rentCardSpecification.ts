import type { EFenceRecord } from '@/models/records/eFence';
import { type EFenceType, SpecificEFenceSpecification } from '@/models/specificEFence';
import type { EFenceStatusLog } from '@/stores/eFenceStatusStore';

/** Named as in the records of presses. */
export type CardButtonType = 'RETURN' | 'TURN_ON' | 'TURN_OFF' | 'CANCEL' | 'UNLOCK';

/** What the areas in which the machine stands change on the card. */
export const RentCardSpecification = {
  getIsButtonDisabledByType: (type: CardButtonType, currentTypes: EFenceType[]) =>
    type === 'TURN_OFF' && currentTypes.includes('DISABLE_LOCK_E_FENCE'),

  /** Outside the service area there is nothing to press: the machine has to be brought back first. */
  getIsOperationButtonsVisible: (currentTypes: EFenceType[]) => !currentTypes.includes('OUTSIDE'),

  getInstructionConfig(currentTypes: EFenceType[]) {
    if (currentTypes.includes('DISABLE_LOCK_E_FENCE')) {
      return { isVisible: true, instruction: '已進入禁止臨停區，請勿將車子停放此處' };
    }
    if (currentTypes.includes('OUTSIDE')) return { isVisible: true, instruction: '將車子牽回營運範圍' };
    return { isVisible: false, instruction: '' };
  },

  getStatePopupConfig(
    eFences: EFenceRecord[],
    statusLogs: EFenceStatusLog[],
    leftButtonType: CardButtonType,
    rightButtonType: CardButtonType,
  ) {
    const { currentEFenceTypes: types } = SpecificEFenceSpecification.getLastTwoEFenceRouteLogs(eFences, statusLogs);
    return {
      disabledLeftButton: RentCardSpecification.getIsButtonDisabledByType(leftButtonType, types),
      disabledRightButton: RentCardSpecification.getIsButtonDisabledByType(rightButtonType, types),
      isOperationButtonsVisible: RentCardSpecification.getIsOperationButtonsVisible(types),
      instructionConfig: RentCardSpecification.getInstructionConfig(types),
    };
  },
};
