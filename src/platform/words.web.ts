import { createElement, Fragment, type ReactNode } from 'react';

const segmenter = typeof Intl.Segmenter === 'function' && new Intl.Segmenter('zh-TW', { granularity: 'word' });
const endsInLetter = /\p{L}$/u;
const beginsWithLetter = /^\p{L}/u;
/** A single sign at the end would stand alone on the last line. */
const isLastSign = (rest: string) => /^\p{L}(?!\p{L})/u.test(rest);

function wordsOf(text: string) {
  if (!segmenter) return [text];
  const words = [''];
  for (const { segment, index } of segmenter.segment(text)) {
    const before = words.at(-1) ?? '';
    const isEnd = endsInLetter.test(before) && beginsWithLetter.test(segment) && !isLastSign(text.slice(index));
    if (isEnd) words.push(segment);
    else words[words.length - 1] = before + segment;
  }
  return words;
}

/**
 * Lets lines end between the words of a text that is styled `keep-all`. By themselves browsers break Chinese between any
 * two signs.
 */
export const withWordEnds = (text: string): ReactNode =>
  wordsOf(text).map((word, index) => createElement(Fragment, { key: index }, index > 0 && createElement('wbr'), word));
