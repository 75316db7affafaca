/*
 * Formats the start of a record, with its weekday in Chinese.
 */
import { DateClass, type DateInput } from '@/utils/date';

/**
 * In the order of Date.getDay(), where 0 is Sunday.
 */
const DAYS = ['日', '一', '二', '三', '四', '五', '六'];

export const getDayOfWeek = (date: DateInput) => DAYS[new DateClass(date).value.getDay()];

/** When something of the history began: 06/02 週日 14:05. */
export function recordTime(date: DateInput) {
  const { MD, Hm } = new DateClass(date);
  return `${MD} 週${getDayOfWeek(date)} ${Hm}`;
}
