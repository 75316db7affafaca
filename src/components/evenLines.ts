/** In widths of a Chinese sign. */
const widthOf = (text: string) => [...text].reduce((sum, sign) => sum + (sign > '⺀' ? 1 : 0.6), 0);

/** Lines end between clauses as long as each of them fits into one: a longer one needs breaks between its words. */
export const isBrokenByClause = (text: string, signsInLine: number) =>
  text.split(/(?<=[，。、！？；：])|(?<!\d) +|\n/).every((clause) => widthOf(clause) <= signsInLine);

/**
 * How a browser breaks a text. Lines of like length it doesn't manage for one that has breaks of its own. What is longer
 * than a line, as an e-mail address, ends anywhere.
 */
export const evenLines = (text: string) =>
  ({
    textWrap: text.includes('\n') ? 'pretty' : 'balance',
    wordBreak: 'keep-all',
    overflowWrap: 'anywhere',
  }) as object;
