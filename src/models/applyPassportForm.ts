import type { Photo } from '@/platform/camera.types';
import { DateClass } from '@/utils/date';

const PASSPORT_TYPES = { STUDENT: 'Student', STAFF: 'Staff' } as const;
const VALIDATE_STUDENT_TYPES = { STUDENT_CARD: 'STUDENT_CARD', ADMISSION: 'ADMISSION' } as const;
const DEGREE_TYPES = {
  COLLEGE_STUDENT: 'COLLEGE_STUDENT',
  MASTER_CANDIDATE: 'MASTER_CANDIDATE',
  DOCTOR_CANDIDATE: 'DOCTOR_CANDIDATE',
} as const;
const GRADE_TYPES = {
  FIRST_YEAR: 'FIRST_YEAR',
  SECOND_YEAR: 'SECOND_YEAR',
  THIRD_YEAR: 'THIRD_YEAR',
  FOURTH_YEAR: 'FOURTH_YEAR',
  FIFTH_YEAR: 'FIFTH_YEAR',
  SIXTH_YEAR: 'SIXTH_YEAR',
  OTHER: 'OTHER',
} as const;
/** Each names the form's field, the key in the application and the upload's type. */
const PICTURE_KEYS = {
  STUDENT_CARD_FRONT: 'studentCardFront',
  STUDENT_CARD_BACK: 'studentCardBack',
  STUDENT_ADMISSION_NOTIFICATION: 'studentAdmissionNotification',
  STAFF_CARD_FRONT: 'staffCardFront',
  STAFF_CARD_BACK: 'staffCardBack',
} as const;

type ValueOf<Table> = Table[keyof Table];
export type PassportType = ValueOf<typeof PASSPORT_TYPES>;
export type ValidateStudentType = ValueOf<typeof VALIDATE_STUDENT_TYPES>;
export type Degree = ValueOf<typeof DEGREE_TYPES>;
export type Grade = ValueOf<typeof GRADE_TYPES>;
export type PassportPictureKey = ValueOf<typeof PICTURE_KEYS>;

/** Degrees as the service counts them, in years. */
const BASE_YEARS: Record<Degree, number> = { COLLEGE_STUDENT: 5, MASTER_CANDIDATE: 3, DOCTOR_CANDIDATE: 5 };
const GRADE_NUMBERS: Record<Grade, number> = {
  FIRST_YEAR: 1,
  SECOND_YEAR: 2,
  THIRD_YEAR: 3,
  FOURTH_YEAR: 4,
  FIFTH_YEAR: 5,
  SIXTH_YEAR: 6,
  OTHER: 7,
};

/** An uploaded picture, with the photo on the phone so that it can be shown again. */
export type FormPicture = { uploadImageId: number; pictureData: Photo };

export type ApplyPassportFields = {
  passportType: PassportType | null;
  /** A key of the service's table of schools. */
  school: string | null;
  validateStudentType: ValidateStudentType;
  degree: Degree | null;
  grade: Grade | null;
  sex: string | null;
} & Record<PassportPictureKey, FormPicture | null>;

export const getDefaultProps = (): ApplyPassportFields => ({
  passportType: null,
  school: null,
  validateStudentType: VALIDATE_STUDENT_TYPES.STUDENT_CARD,
  degree: null,
  grade: null,
  sex: null,
  studentCardFront: null,
  studentCardBack: null,
  studentAdmissionNotification: null,
  staffCardFront: null,
  staffCardBack: null,
});

export interface ApplyPassportForm extends Readonly<ApplyPassportFields> {}

/** An application for a campus pass while it is filled in. Never edited: a change is a new form. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor sets every one of these fields
export class ApplyPassportForm {
  /** Empty fields take their default; what is no field of the form is dropped. */
  constructor(fields: { [Field in keyof ApplyPassportFields]?: ApplyPassportFields[Field] | null } = {}) {
    const defaults = getDefaultProps();
    for (const field of Object.keys(defaults) as (keyof ApplyPassportFields)[]) {
      Object.assign(this, { [field]: fields[field] || defaults[field] });
    }
  }

  static getPassportTypes = () => PASSPORT_TYPES;
  static getValidateStudentTypes = () => VALIDATE_STUDENT_TYPES;
  static getDegreeTypes = () => DEGREE_TYPES;
  static getGradeTypes = () => GRADE_TYPES;
  static getGradeMapNumber = () => GRADE_NUMBERS;
  static getAvailableBaseYear = () => BASE_YEARS;
  static getUploadPicturePropKeys = () => PICTURE_KEYS;

  private byPassportType<Value>(ways: Record<PassportType, () => Value>): Value {
    if (!this.passportType || !(this.passportType in ways)) {
      throw new Error(`Have no passport type ${this.passportType}`);
    }
    return ways[this.passportType]();
  }

  private byValidation<Value>(ways: Record<ValidateStudentType, () => Value>): Value {
    if (!(this.validateStudentType in ways)) {
      throw new Error(`Have no validate student type: ${this.validateStudentType}`);
    }
    return ways[this.validateStudentType]();
  }

  /** Where the photos of the papers lie on the phone. */
  get photoPaths() {
    return Object.values(PICTURE_KEYS).flatMap((key) => this[key]?.pictureData.path ?? []);
  }

  get isStudentPassport() {
    return this.passportType === PASSPORT_TYPES.STUDENT;
  }

  get availableYearCount() {
    const years = BASE_YEARS[this.degree as Degree] - GRADE_NUMBERS[this.grade as Grade];
    return Math.max(years, 1);
  }

  /** A card holds until the summer of the last year; a notice for the month in which the new student gets the card. */
  get studentAvailableDate() {
    const today = new Date();
    return this.byValidation({
      STUDENT_CARD: () => new DateClass(new Date(today.getFullYear() + this.availableYearCount, 7, 1)).ISO,
      ADMISSION: () => new DateClass(new DateClass(new Date(today).setHours(0, 0, 0, 0)).add('month', 1)).ISO,
    });
  }

  /** Never, in practice. */
  get staffAvailableDate() {
    return new DateClass(new Date(9999, 0, 1)).ISO;
  }

  get availableDate() {
    return this.byPassportType({ Student: () => this.studentAvailableDate, Staff: () => this.staffAvailableDate });
  }

  get isStudentCardPictureValid() {
    return Boolean(this.studentCardFront && this.studentCardBack);
  }

  get isStudentAdmissionNotificationValid() {
    return Boolean(this.studentAdmissionNotification);
  }

  get isStudentPictureValid() {
    return this.byValidation({
      STUDENT_CARD: () => this.isStudentCardPictureValid,
      ADMISSION: () => this.isStudentAdmissionNotificationValid,
    });
  }

  get isStaffPictureValid() {
    return Boolean(this.staffCardFront && this.staffCardBack);
  }

  get isPictureValid() {
    return this.byPassportType({ Student: () => this.isStudentPictureValid, Staff: () => this.isStaffPictureValid });
  }

  get isApplyInfoValid() {
    if (this.passportType === PASSPORT_TYPES.STAFF) return true;
    return this.byValidation({ STUDENT_CARD: () => Boolean(this.degree && this.grade), ADMISSION: () => true });
  }

  /** Of every picture that the form holds, also those of the other way of validation. */
  getUploadedPictureIds(): Partial<Record<PassportPictureKey, number>> {
    const held = Object.values(PICTURE_KEYS).flatMap((key) => {
      const picture = this[key];
      return picture ? [[key, picture.uploadImageId] as const] : [];
    });
    return Object.fromEntries(held);
  }
}
