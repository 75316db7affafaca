/** In widths of a Chinese sign. */
const widthOf = (text: string) => [...text].reduce((sum, sign) => sum + (sign > '⺀' ? 1 : 0.6), 0);

/**
 * How a browser breaks a dialog's text. Between clauses, so that no word is torn apart, as long as each of them fits into
 * a line: a longer one would leave its full stop alone on the next. Otherwise anywhere, in lines of like length, which
 * browsers don't manage for texts that have breaks of their own.
 */
export function evenLines(text: string, signsInLine: number) {
  const clauses = text.split(/(?<=[，。、！？；：])|\s+/);
  const fits = clauses.every((clause) => widthOf(clause) <= signsInLine);
  return { textWrap: text.includes('\n') ? 'pretty' : 'balance', wordBreak: fits ? 'keep-all' : 'normal' } as object;
}
