/*
 * Turns the form into what the service and the mail need, without touching React or the network.
 * Passes are found by a type that joins school and kind, and both the list of schools and the
 * request rely on that same lookup. A school is therefore offered exactly when it has a pass of
 * the chosen kind, and its id becomes the itemId of the request.
 */
import { passportTypeNameMap } from '@/models/accountPassportApply';
import type { ApplyPassportForm } from '@/models/applyPassportForm';
import type { AccountApplyRequest, PassportApplicationForm, PassportRecord } from '@/models/records/application';
import type { PassportSchools } from '@/models/records/option';
import { DateClass } from '@/utils/date';

type Kind = string | null | undefined;

/**
 * The school lake and the kind Staff look for lake_Staff. A missing school is not caught here but
 * becomes the text null_Staff, which matches no pass of a named school. If two records shared a
 * type, the first would win.
 */
const passportOf = (passports: readonly PassportRecord[], school: Kind, passportType: Kind) =>
  passports.find(({ type }) => type === `${school}_${passportType}`);

/** The names of the schools that have a pass of this kind. */
export function schoolNamesFor(passportType: Kind, schools: PassportSchools, passports: readonly PassportRecord[]) {
  const offered = Object.entries(schools).filter(([school]) => passportOf(passports, school, passportType));
  return Object.fromEntries(offered.map(([school, { name }]) => [school, name]));
}

/**
 * The sex is required here although applicationText leaves it out, because useSendApplication
 * sends it to the profile instead.
 */
export const isComplete = (form: ApplyPassportForm) =>
  Boolean(form.school && form.sex && form.isApplyInfoValid && form.isPictureValid);

function applicationText(form: ApplyPassportForm) {
  const { passportType, school, validateStudentType, degree, grade } = form;
  const application: PassportApplicationForm = { passportType, school, validateStudentType, degree, grade };
  // Pictures go in as their upload ids, not as image data. Null values such as an unset degree
  // stay in the JSON, while undefined ones would be dropped.
  return JSON.stringify({ ...application, ...form.getUploadedPictureIds() });
}

type Given = { accountId: number; passports: readonly PassportRecord[] };

/** What is sent, or null while something is missing. */
export function applicationOf(form: ApplyPassportForm, given: Given): AccountApplyRequest | null {
  const passport = passportOf(given.passports, form.school, form.passportType);
  if (!passport || !isComplete(form)) return null;
  // The start lies one day before the moment of the call, so two calls for the same form give
  // different requests. The end is the form's own availableDate.
  return {
    accountId: given.accountId,
    applyFor: 'Passport',
    itemId: passport.id,
    applicationForm: applicationText(form),
    startTime: new DateClass(new DateClass().subtract('day', 1)).ISO,
    endTime: form.availableDate,
  };
}

/** The lines of the mail to whoever is approved at once. */
export function approvalMailLines({ passportType, isStudentPassport }: ApplyPassportForm, availableDate: string) {
  const kind = passportTypeNameMap[passportType ?? ''];
  const end = new DateClass(availableDate).YMDHyphen;
  // Students get five lines and others four, as the line with the end date is spread in for
  // student passes alone.
  return [
    `感謝您申請系統中的${kind}身份。接下來，您可以以${kind}身份享有較優惠的費率騎乘。`,
    ...(isStudentPassport
      ? [`請注意，此身份將於 ${end} 到期，在即將到期前，您可以重新申請身份，延長身份有效期限。`]
      : []),
    `我們會不定期進行抽查，以確保您符合${kind}身份的資格。如果在抽查中發現您未符合資格，將會需要您重新申請，並收取該段時間騎乘金額價差的 1.5 倍罰金。`,
    '我們希望您能夠享受使用我們的服務，並繼續保持符合資格的身份。如果您有任何疑問，歡迎隨時聯繫我們。',
    '祝您使用愉快！',
  ];
}
