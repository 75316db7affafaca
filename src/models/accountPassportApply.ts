/*
 * Wraps the service's record of an application and answers whether there is one, whether it holds
 * now and what its form says. The constructor fills every gap, so the getters also work without a
 * record. The form is kept as JSON text; school, department and type are read from it through
 * `applicationFormObject`.
 */
import { DateClass } from '@/utils/date';
import { jsonField } from './jsonField';
import { instantOf } from './period';
import type { AccountApplyRecord, PassportApplicationForm } from './records/application';
import type { PassportSchools } from './records/option';

export const passportTypeNameMap: Record<string, string | undefined> = { Student: '學生', Staff: '教職員' };

/**
 * Names no `passportType`, so without a record `isStudentType` is false.
 */
const EMPTY_FORM = JSON.stringify({
  studentCardFront: '',
  studentCardBack: '',
  studentAdmissionNotification: '',
  staffCardFront: '',
  staffCardBack: '',
  school: null,
  dep: null,
});

/** A form that nobody can read counts as an empty one. */
const formOf = jsonField<PassportApplicationForm>({});

/** The rider's application for a campus pass, as the service keeps it; without a record, none was made. */
export class AccountPassportApply {
  readonly id: number | null;
  readonly applicationForm: string;
  readonly approved: boolean;
  readonly selected: boolean;
  readonly reviewTime: string | null;
  readonly startTime: string | null;
  readonly endTime: string | null;

  constructor(record?: Partial<AccountApplyRecord> | null) {
    // `||` also turns an id of 0 into null, and such a record then counts as no application.
    this.id = record?.id || null;
    this.applicationForm = record?.applicationForm || EMPTY_FORM;
    this.approved = record?.approved || false;
    this.selected = record?.selected || false;
    this.reviewTime = record?.reviewTime || null;
    this.startTime = record?.startTime || null;
    this.endTime = record?.endTime || null;
  }

  get isExistAccountPassport() {
    return this.id !== null;
  }

  get isValidAccountPassport() {
    return this.isExistAccountPassport && this.selected && this.approved && !this.isExpired;
  }

  get isExpired() {
    // A comparison with NaN is false, so an end that `instantOf` answers with NaN never counts as
    // expired.
    return Date.now() > instantOf(this.endTime);
  }

  get isReviewed() {
    return this.reviewTime !== null;
  }

  get applicationFormObject() {
    return formOf(this, this.applicationForm);
  }

  get school() {
    return this.applicationFormObject.school;
  }

  get department() {
    return this.applicationFormObject.dep;
  }

  get passportType() {
    return this.applicationFormObject.passportType;
  }

  get isStudentType() {
    return this.passportType === 'Student';
  }

  get area() {
    return this.school;
  }

  get endDateString() {
    // Whatever isn't a student's pass is shown as permanent, also when the form names no type; its
    // `endTime` isn't looked at.
    if (!this.isStudentType) return '永久';
    return Number.isNaN(instantOf(this.endTime)) ? '' : new DateClass(this.endTime).YMD;
  }

  getArea(schools?: PassportSchools | null) {
    // Null when the table isn't there or doesn't list the school; `getAreaName` makes an empty
    // name of that.
    return schools?.[this.area ?? ''] ?? null;
  }

  getAreaName(schools?: PassportSchools | null) {
    return this.getArea(schools)?.name ?? '';
  }
}
