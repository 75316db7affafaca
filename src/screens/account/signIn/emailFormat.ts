/** Word characters, with single dots and hyphens between them. */
const isDottedName = (text: string) => /^\w(?:[\w.-]*\w)?$/.test(text) && !/[.-]{2}/.test(text);

/** Runs with every key, so it must stay quick for any text. The service takes no other addresses. */
export function isValidEmail(text: string) {
  const at = text.indexOf('@');
  const lastDot = text.lastIndexOf('.');
  if (at < 0 || lastDot < at) return false;
  return (
    isDottedName(text.slice(0, at)) &&
    isDottedName(text.slice(at + 1, lastDot)) &&
    /^\w{2,3}$/.test(text.slice(lastDot + 1))
  );
}
