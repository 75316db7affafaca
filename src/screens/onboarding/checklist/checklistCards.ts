/*
 * Turns what a rider has learned and set up into three cards in a fixed order: riding lessons,
 * safety notes, payment. Done marks and progress come straight from the facts, while the two
 * lesson cards work out their target screen from the single lesson flags. Nothing is stored here,
 * so the list must be built anew whenever the facts change.
 */
import type { ImageSourcePropType } from 'react-native';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { NoviceCheckListProcess } from '@/models/records/meta';
import locationPicture from '@/styles/images/RegisterChecklist/location.png';
import paymentPicture from '@/styles/images/RegisterChecklist/payment_settings.png';
import ridePicture from '@/styles/images/RegisterChecklist/ride_instruction.png';
import type { useRegisterChecklist } from './useRegisterChecklist';

export type ChecklistItem = {
  imgSource: ImageSourcePropType;
  imgScale: { width: number; height: number };
  title: string;
  subtitle: string;
  done: boolean;
  /** `percent` is a fraction of 1. */
  progressBarConfig: { visible: boolean; percent: number };
  goTo:
    | ReturnType<typeof nextTutorial>
    | ReturnType<typeof nextSafetyInstruction>
    | typeof ScreenNames.PAY_SETTING_SCREEN;
  /**
   * Empty on both lesson cards; only the payment card names the checklist as its source.
   */
  itemButtonPayload: object;
};

/** The first lesson that is still open. Whoever has done all begins anew. */
export function nextTutorial({ howToRide, advice, inspect }: NoviceCheckListProcess['tutorial']) {
  // `advice` counts only once `howToRide` is done, so `advice` alone still leads to the first
  // lesson. With the first two done and `inspect` open, the next line answers. Nothing done and
  // everything done both fall through to the last return.
  if (howToRide && !advice) return ScreenNames.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN;
  if (howToRide && advice && !inspect) return ScreenNames.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN;
  return ScreenNames.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN;
}

/**
 * Only `eFence` done with `warningSection` open leads on. Nothing done, both done, or
 * `warningSection` alone all lead to the e-fence lesson.
 */
export const nextSafetyInstruction = ({ eFence, warningSection }: NoviceCheckListProcess['safetyInstruction']) =>
  eFence && !warningSection
    ? ScreenNames.NOVICE_TUTORIAL_WARNING_SECTION_SCREEN
    : ScreenNames.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN;

/**
 * A method that isn't listed gives undefined, so whoever looks one up needs a fallback text.
 */
const METHOD_NAMES: Record<string, string | undefined> = {
  [PAYMENT_METHODS.CREDIT_CARD]: '信用卡',
  [PAYMENT_METHODS.LINE_PAY]: 'LINE Pay',
};

/**
 * Taken from the hook's own return type, so a field renamed there breaks the build here. The
 * import is type-only and loads nothing at run time.
 */
type Facts = Pick<
  ReturnType<typeof useRegisterChecklist>,
  'noviceChecklistFinishStatus' | 'userPaymentMethod' | 'hasVerifiedPaymentMethod'
>;

export function checklistItems({
  noviceChecklistFinishStatus: lessons,
  userPaymentMethod,
  hasVerifiedPaymentMethod,
}: Facts): ChecklistItem[] {
  // A bar at zero is hidden: 0 gives `visible: false`, 0.5 gives a visible bar at half.
  const progress = ({ percent }: { percent: number }) => ({ visible: percent > 0, percent });
  // A chosen method is named only once it is verified; until then the card keeps its prompt to set
  // one up.
  const methodName = hasVerifiedPaymentMethod ? METHOD_NAMES[userPaymentMethod] : undefined;
  return [
    {
      imgSource: ridePicture,
      imgScale: { width: 22, height: 29 },
      title: '騎乘教學',
      subtitle: '查看滑板車教學，安全上路！',
      done: lessons.tutorialChecklistFinishStatus.isFinished,
      progressBarConfig: progress(lessons.tutorialChecklistFinishStatus),
      goTo: nextTutorial(lessons.tutorialChecklistProcess),
      itemButtonPayload: {},
    },
    {
      imgSource: locationPicture,
      imgScale: { width: 22, height: 32 },
      title: '安全須知',
      subtitle: '查看場域中要注意的路段',
      done: lessons.safetyInstructionChecklistFinishStatus.isFinished,
      progressBarConfig: progress(lessons.safetyInstructionChecklistFinishStatus),
      goTo: nextSafetyInstruction(lessons.safetyInstructionChecklistFinishStatusProcess),
      itemButtonPayload: {},
    },
    {
      imgSource: paymentPicture,
      imgScale: { width: 28, height: 20 },
      title: '支付設定',
      subtitle: methodName ?? '立即設定支付方式',
      done: hasVerifiedPaymentMethod,
      progressBarConfig: { visible: false, percent: 0 },
      goTo: ScreenNames.PAY_SETTING_SCREEN,
      itemButtonPayload: { source: 'checklist' },
    },
  ];
}
