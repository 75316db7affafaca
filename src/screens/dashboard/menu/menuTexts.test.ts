/*
 * Checks the two short texts of the menu, the plan line and the campus name, as tables of cases
 * against a fixed moment.
 */
import { AccountPassportApply } from '@/models/accountPassportApply';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { passportShortNameOf } from './passportShortName';
import { planLineOf } from './planLine';

/**
 * Noon on 2 May 2024 in local time: months count from 0.
 */
const NOW = new Date(2024, 4, 2, 12);
/**
 * An ISO time that many days from `NOW`; negative counts lie in the past.
 */
const days = (count: number) => new Date(NOW.getTime() + count * 86_400_000).toISOString();
const monthly = new UserRidePlan({ remainingMinutes: 30, ridePlan: {} });
const spent = new UserRidePlan({ remainingMinutes: 0, ridePlan: {} });
const hourly = new UserRidePlan({ remainingMinutes: 30, ridePlan: { details: { isHourly: true } } });

// A plan ends soon within three days. An end in two days falls inside that and outranks used-up
// minutes, as the row with `spent` shows; one in four days doesn't, so there the minutes decide.
test.each([
  ['no plan', null, {}, '加入 ravo plus 享各種優惠'],
  ['a pass by the hour, also on its last day', hourly, { endTime: days(1) }, '悠遊券套用中'],
  ['two days before the end, cancelled', monthly, { endTime: days(2), autoRenewCanceled: true }, '方案即將到期'],
  ['two days before the end', spent, { endTime: days(2) }, '方案即將續訂'],
  ['four days before the end', monthly, { endTime: days(4) }, 'ravo plus 方案套用中'],
  ['nothing left', spent, { endTime: days(4) }, '抵免時數已超過金額'],
  ['an end that nobody can read', monthly, { endTime: 'x' }, 'ravo plus 方案套用中'],
])('the plan line: %s', (_, activatedUserRidePlan, details, line) => {
  // The contract takes its details as a JSON string, not as an object.
  const runningUserContract = new UserContract({ id: 1, details: JSON.stringify(details) });
  expect(planLineOf({ activatedUserRidePlan, runningUserContract }, NOW.getTime())).toBe(line);
});

const pass = { id: 1, selected: true, endTime: days(1), applicationForm: JSON.stringify({ school: 'nthu' }) };

test.each([
  ['in use', pass, '清大'],
  ['never applied for', null, '遊客'],
  ['not chosen', { ...pass, selected: false }, '遊客'],
  ['expired', { ...pass, endTime: days(-1) }, '遊客'],
  ['of an unknown school', { ...pass, applicationForm: '{}' }, '遊客'],
])('a campus pass %s', (_, record, shortName) => {
  // `passportShortNameOf` is given no time, so the clock itself is set to `NOW`.
  jest.useFakeTimers({ now: NOW });
  const schools = { nthu: { name: '清華大學', shortName: '清大' } };
  expect(passportShortNameOf(new AccountPassportApply(record), schools)).toBe(shortName);
});
