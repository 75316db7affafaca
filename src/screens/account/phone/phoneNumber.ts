/** Of a Taiwanese mobile number without its leading 0. */
const NATIONAL_LENGTH = 9;

export const isNumberOnly = (text: string) => /^[0-9]+$/.test(text);

/** What the rider has typed beside "+886": with the leading 0 or without it. */
export function readPhoneNumber(text: string) {
  const national = text.startsWith('0') ? text.slice(1, 1 + NATIONAL_LENGTH) : text;
  const isLengthValid = national.length === NATIONAL_LENGTH;
  const isFormatWrong = national !== '' && !isNumberOnly(national);
  return { mobileNumber: `0${national}`, isLengthValid, isFormatWrong, canSend: isLengthValid && !isFormatWrong };
}
