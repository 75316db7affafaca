/*
 * Holds the lessons as data: how far the progress bar stands, which checklist steps belong to
 * finishing, and which screen comes next. A screen reads its own entry and passes it whole to the
 * finish function. The bar fills twice, at 33, 66, 100 and then at 50, 100.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { NoviceChecklistProcess } from '@/hooks/coreInfo/noviceChecklist';

/**
 * Keeps the names that begin with finish and whose members fit () => Promise<void>; the rest
 * become never and drop out of the union. Through the satisfies check below, a misspelt step fails
 * to compile.
 */
type Finish = {
  [Name in keyof NoviceChecklistProcess]: Name extends `finish${string}`
    ? NoviceChecklistProcess[Name] extends () => Promise<void>
      ? Name
      : never
    : never;
}[keyof NoviceChecklistProcess];

/** What a new member goes through before the first ride, in this order. */
export const LESSONS = {
  DEMO: { bar: 33, finish: ['finishHowToRide'], next: S.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN },
  ADVICE: {
    title: '騎乘注意事項',
    bar: 66,
    finish: ['finishAdvice'],
    payload: { process_count: 1 },
    next: S.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN,
  },
  INSPECTION: {
    title: '騎乘檢查',
    bar: 100,
    finish: ['finishInspect'],
    payload: { process_count: 2 },
    next: S.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN,
  },
  RIDING_AREA: {
    title: '勿騎出電子圍籬',
    bar: 50,
    finish: ['finishEFence'],
    payload: { process_count: 3 },
    next: S.NOVICE_TUTORIAL_WARNING_SECTION_SCREEN,
  },
  /** The last lesson where the location has no sections that riders must know. */
  RIDING_AREA_ALONE: {
    bar: 50,
    finish: ['finishEFence', 'finishWarningSection'],
    next: S.DASHBOARD_SCREEN,
  },
  WARNING_SECTION: {
    bar: 100,
    finish: ['finishWarningSection'],
    payload: { process_count: 4 },
    next: S.DASHBOARD_SCREEN,
  },
} as const satisfies Record<string, { bar: number; finish: readonly Finish[]; next: string } & Record<string, unknown>>;

export type Lesson = (typeof LESSONS)[keyof typeof LESSONS];
