/*
 * Decides what a rider can do about the next period and words a caption for each choice.
 * nextPeriodOptionsOf turns four booleans into two option names; nextPeriodCaption takes one such
 * name with the contract's dates and returns the text. They share the option names and no state,
 * so the caller has to pass both of them facts about the same rider.
 */
import { DateClass, type DateInput } from '@/utils/date';
import { instantOf } from '../period';
import type { UserContract } from '../userContract';

/** What a rider can do about the next period, in the order in which it is shown. */
export const ALTER_NEXT_RIDE_PLAN_ACTION_STATUSES = {
  TO_ALTER: 'TO_ALTER',
  TO_RESUME: 'TO_RESUME',
  TO_TERMINATE: 'TO_TERMINATE',
  TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT:
    'TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT',
  TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT: 'TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT',
  ON_RENTING: 'ON_RENTING',
  TERMINATED: 'TERMINATED',
} as const;
/**
 * Taken from the keys above, so a key added there also needs a case in nextPeriodCaption, which
 * returns undefined when no case matches.
 */
export type NextPeriodOption = keyof typeof ALTER_NEXT_RIDE_PLAN_ACTION_STATUSES;

type Facts = { hasNext: boolean; isPausing: boolean; hasRunning: boolean; isRiding: boolean };

/**
 * The order of the tests matters: a missing next period outweighs a pause, and a pause outweighs a
 * ride. A paused rider with a running contract gets TO_ALTER and the WHILE_RUNNING option, even
 * during a ride.
 */
export function nextPeriodOptionsOf({ hasNext, isPausing, hasRunning, isRiding }: Facts): NextPeriodOption[] {
  if (!hasNext) return ['TO_RESUME', 'TERMINATED'];
  if (isPausing) {
    return [
      'TO_ALTER',
      hasRunning
        ? 'TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT'
        : 'TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT',
    ];
  }
  return ['TO_ALTER', isRiding ? 'ON_RENTING' : 'TO_TERMINATE'];
}

type CaptionFacts = {
  running: Pick<UserContract, 'endTime' | 'parsedActivateLogs'> | null;
  resumesAt: DateInput;
  nextMinutes: number | null | undefined;
};

/**
 * An unreadable or absent date becomes an empty string, which is falsy, so the templates below can
 * switch to wording without a date.
 */
const YMD = (date: DateInput) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMD);

/** A date that isn't known is left out: today's would be a promise. */
export function nextPeriodCaption(option: NextPeriodOption, { running, resumesAt, nextMinutes }: CaptionFacts) {
  const end = YMD(running?.endTime);
  // Takes the first log that has a termination. No contract, no such log and no date all end in
  // the empty string.
  const terminated = YMD(running?.parsedActivateLogs.find((log) => log.terminated)?.terminated?.date);
  const resume = YMD(resumesAt);
  // An end of 2026/05/01 gives "在 2026/05/01 方案截止後"; without one only "方案截止後" is left, which still
  // fits in front of the rest of the sentence.
  const afterEnd = end ? `在 ${end} 方案截止後` : '方案截止後';
  const resumes = resume ? `並於 ${resume} 回復續約` : '並將回復續約';

  switch (option) {
    case 'TO_ALTER':
      return `從下期 ${nextMinutes ?? 0} 分鐘月用量方案轉為其他方案`;
    case 'TO_RESUME':
      return '訂閱下期續約方案';
    case 'TO_TERMINATE':
    // Riding changes which option is offered, not its wording, so both names share this caption.
    case 'ON_RENTING':
      return `${afterEnd}，您若不需要再次續訂，請變更自動續約。`;
    case 'TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT':
      return `目前您的方案已暫停，${resumes}，您若不需要再次續訂，請變更自動續約。`;
    case 'TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT':
      return `${afterEnd}，您的方案將暫停，${resumes}，您若不需要再次續訂，請變更自動續約。`;
    case 'TERMINATED':
      return terminated ? `您已於 ${terminated} 終止自動續約` : '您已終止自動續約';
  }
}
