/*
 * Checks the form's end dates, its two completeness checks and the error for a missing type. What
 * a row leaves out takes the form's default, which is why `student` is validated by card without
 * saying so.
 */
import { type ApplyPassportFields, ApplyPassportForm, type FormPicture } from './applyPassportForm';

const picture: FormPicture = { uploadImageId: 4, pictureData: { path: 'photo' } };
const student = { passportType: 'Student', degree: 'COLLEGE_STUDENT', grade: 'FIRST_YEAR' } as const;
const staff = { passportType: 'Staff' } as const;
const notice = { passportType: 'Student', validateStudentType: 'ADMISSION' } as const;

beforeEach(() => jest.useFakeTimers());

// A card ends on 1 August, after the degree's years less the grade, but at least 1: 5 − 1 leads
// from 2026 to 2030, and OTHER, 5 − 7, to 2027. A notice ends a month later, cut to that month's
// last day.
test.each<[today: string, fields: Partial<ApplyPassportFields>, end: string]>([
  ['2026-03-01', student, '2030-08-01'],
  ['2026-11-30', student, '2030-08-01'],
  ['2026-11-30', { ...student, degree: 'MASTER_CANDIDATE', grade: 'SECOND_YEAR' }, '2027-08-01'],
  ['2026-11-30', { ...student, grade: 'OTHER' }, '2027-08-01'],
  ['2026-01-31', notice, '2026-02-28'],
  ['2026-12-15', { ...notice, degree: 'DOCTOR_CANDIDATE', grade: 'FIRST_YEAR' }, '2027-01-15'],
  ['2026-12-15', staff, '9999-01-01'],
])('applied for on %s with %j, a pass ends on %s', (today, fields, end) => {
  jest.setSystemTime(new Date(`${today}T13:30:00`));
  const { availableDate } = new ApplyPassportForm(fields);
  // Comparing dates compares instants alone, so the offset in the text needs its own check.
  expect(availableDate).toMatch(/[+-]\d\d:\d\d$/);
  expect(new Date(availableDate)).toEqual(new Date(`${end}T00:00:00`));
});

// Pictures for another kind of pass or way of validation don't help, and a notice needs no grade.
test.each<[fields: Partial<ApplyPassportFields>, isInfoThere: boolean, arePicturesThere: boolean]>([
  [{ ...student, studentCardFront: picture }, true, false],
  [{ ...student, studentCardFront: picture, studentCardBack: picture }, true, true],
  [{ ...student, grade: null, studentAdmissionNotification: picture }, false, false],
  [notice, true, false],
  [{ ...notice, studentAdmissionNotification: picture }, true, true],
  [{ ...staff, studentCardFront: picture, studentCardBack: picture }, true, false],
  [{ ...staff, staffCardFront: picture, staffCardBack: picture }, true, true],
])('what %j lacks', (fields, isInfoThere, arePicturesThere) => {
  const form = new ApplyPassportForm(fields);
  expect([form.isApplyInfoValid, form.isPictureValid]).toEqual([isInfoThere, arePicturesThere]);
});

test('a kind of pass that nobody knows is an error, not an incomplete form', () => {
  // The getter throws, not the constructor.
  expect(() => new ApplyPassportForm().isPictureValid).toThrow('Have no passport type null');
});
