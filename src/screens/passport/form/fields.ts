/*
 * Describes as plain data which inputs each kind of application asks for, and with which labels.
 * Three constant sets exist, for students with a card, for newly admitted students and for staff,
 * and fieldsOf picks one by the form's state. The order in the arrays is the order on the screen.
 */
import type { PickerItems } from '@/components/pickerTypes';
import type { ApplyPassportFields, ApplyPassportForm, PassportPictureKey } from '@/models/applyPassportForm';

/**
 * In these maps the keys are the values kept in the form, and the texts are what the picker shows.
 * Renaming a key changes what is stored and sent, while rewording a text does not.
 */
export const validateStudentTypeNameMap = { STUDENT_CARD: '學生證', ADMISSION: '新生入學通知' };
export const degreeNameMap = { COLLEGE_STUDENT: '學士', MASTER_CANDIDATE: '碩士', DOCTOR_CANDIDATE: '博士' };
export const gradeNameMap = {
  FIRST_YEAR: '一年級',
  SECOND_YEAR: '二年級',
  THIRD_YEAR: '三年級',
  FOURTH_YEAR: '四年級',
  FIFTH_YEAR: '五年級',
  SIXTH_YEAR: '六年級',
  OTHER: '其他',
};
export const sexNameMap = { M: '男性', F: '女性', Unknown: '不願透露' };

/** `names`: none for the schools, which the service tells. */
type Choice = { label: string; field: Exclude<keyof ApplyPassportFields, PassportPictureKey>; names?: PickerItems };
export type PictureButton = { key: PassportPictureKey; beforeUploadText: string; afterUploadedText: string };
type FormFields = {
  choices: Choice[];
  pictures: { label: string; buttons: PictureButton[] };
  /** Below the service's own hints. */
  extraHintTexts: string[];
};

/**
 * Has no names, which makes ApplyPassportFields fill in the schools that offer the chosen kind.
 */
const SCHOOL: Choice = { label: '學校名稱', field: 'school' };
const SEX: Choice = { label: '性別', field: 'sex', names: sexNameMap };
const VALIDATION: Choice = { label: '驗證方式', field: 'validateStudentType', names: validateStudentTypeNameMap };

/**
 * Front comes before back. Both keys must be fields of the form, as the button looks there for a
 * picture it already holds.
 */
const bothSides = (front: PassportPictureKey, back: PassportPictureKey): PictureButton[] => [
  { key: front, beforeUploadText: '上傳正面', afterUploadedText: '正面編輯' },
  { key: back, beforeUploadText: '上傳反面', afterUploadedText: '反面編輯' },
];

const STUDENT_CARD: FormFields = {
  choices: [
    VALIDATION,
    SCHOOL,
    { label: '學位', field: 'degree', names: degreeNameMap },
    { label: '年級', field: 'grade', names: gradeNameMap },
    SEX,
  ],
  pictures: { label: '大專院校證件', buttons: bothSides('studentCardFront', 'studentCardBack') },
  extraHintTexts: [],
};
/**
 * Degree and grade are not asked for on this path, and one picture replaces the two sides of a
 * card.
 */
const ADMISSION: FormFields = {
  choices: [VALIDATION, SCHOOL, SEX],
  pictures: {
    label: '新生入學通知',
    buttons: [{ key: 'studentAdmissionNotification', beforeUploadText: '上傳照片', afterUploadedText: '照片編輯' }],
  },
  extraHintTexts: ['請於一個月內補上傳學生證，否則將會恢復遊客身份。'],
};
const STAFF: FormFields = {
  choices: [SCHOOL, SEX],
  pictures: { label: '校務證件', buttons: bothSides('staffCardFront', 'staffCardBack') },
  extraHintTexts: [],
};

/**
 * The kind of pass is tested first because validateStudentType can hold STUDENT_CARD in a staff
 * form too. For students, anything other than STUDENT_CARD, null included, leads to the admission
 * fields.
 */
export function fieldsOf({ isStudentPassport, validateStudentType }: ApplyPassportForm) {
  if (!isStudentPassport) return STAFF;
  return validateStudentType === 'STUDENT_CARD' ? STUDENT_CARD : ADMISSION;
}
