import { MarkdownIt } from 'react-native-markdown-display';

/**
 * Reads the operator's Markdown. Where a mark stands between a letter and a punctuation sign, as in `**注意：**請`, the
 * usual rules ask for a blank, which Chinese doesn't write: they would print the asterisks. Here only blanks count.
 */
export const markdownParser = MarkdownIt({ typographer: true });

const { scanDelims } = markdownParser.inline.State.prototype;

type Line = { src: string; posMax: number };

markdownParser.inline.State = class extends markdownParser.inline.State {
  scanDelims(this: Line, start: number, maySplitWord: boolean) {
    const found = scanDelims.call(this, start, maySplitWord);
    if (!maySplitWord) return found;
    const isBlank = (at: number) => at >= this.posMax || /\s/.test(this.src[at] ?? ' ');
    return { ...found, can_open: !isBlank(start + found.length), can_close: !isBlank(start - 1) };
  }
};
