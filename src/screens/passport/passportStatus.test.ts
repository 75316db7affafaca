/*
 * Checks how an application record turns into a passport status and into the words on the card.
 * Each record is wrapped in an AccountPassportApply and handed to getAccountPassportApplyInfo with
 * a small table of schools. Most rows are variations of one approved application, so a row differs
 * only in what it tests.
 */
import { AccountPassportApply } from '@/models/accountPassportApply';
import { DateClass } from '@/utils/date';
import { getAccountPassportApplyInfo } from './passportStatus';

const schools = { hsinchu: { name: '新竹大學', shortName: '竹大' } };
const past = '2020-08-01T00:00:00+08:00';
/**
 * A year from the moment of the run, so the approved rows don't expire as time passes.
 */
const future = new DateClass(new DateClass().add('year', 1)).value.toISOString();
const form = (passportType: string, school = 'hsinchu') => JSON.stringify({ passportType, school });
const application = { id: 1, selected: true, approved: true, applicationForm: form('Student'), endTime: future };

test.each([
  ['no record', null, 'not_applied'],
  ['a deleted one', { ...application, selected: false }, 'not_applied'],
  ['one that waits, past its end', { ...application, approved: false, endTime: past }, 'unverified'],
  ['a refused one, past its end', { ...application, approved: false, reviewTime: past, endTime: past }, 'rejected'],
  ['one past its end', { ...application, endTime: past }, 'expired'],
  ['an approved one', application, 'verified'],
  ['one without an end', { ...application, endTime: null }, 'verified'],
])('%s', (_, record, status) => {
  expect(getAccountPassportApplyInfo(new AccountPassportApply(record), schools).status).toBe(status);
});

// All rows keep the same future end. Staff still read 永久, a school that isn't in the table gives
// an empty name, and a form that can't be parsed gives empty texts instead of throwing.
test.each([
  [form('Student'), '學生', '新竹大學', new DateClass(future).YMD],
  [form('Staff'), '教職員', '新竹大學', '永久'],
  [form('Student', 'gone'), '學生', '', new DateClass(future).YMD],
  ['no JSON', '', '', '永久'],
])('what the card says of %s', (applicationForm, passportType, schoolName, end) => {
  const apply = new AccountPassportApply({ ...application, applicationForm });
  expect(getAccountPassportApplyInfo(apply, schools)).toMatchObject({ passportType, schoolName });
  expect(apply.endDateString).toBe(end);
});
