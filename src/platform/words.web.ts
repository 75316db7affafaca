import { createElement, Fragment, type ReactNode } from 'react';

/** Words of this service that browsers take apart. */
const OWN_WORDS = /綁卡|綁定|時數|客服|機車|申請表|轉換|合約|站樁|點擊|騎乘|臨停|未結清|月用量|牽回|提早解約|還車/g;
/** Where browsers would end a line: between a number and its unit, and within a range. */
const WITHIN_FIGURES = /(\d \p{L}|\d～\d)/u;

const segmenter = typeof Intl.Segmenter === 'function' && new Intl.Segmenter('zh-TW', { granularity: 'word' });
const endsInLetter = /\p{L}$/u;
const beginsWithLetter = /^\p{L}/u;
/** A single sign at the end would stand alone on the last line. */
const isLastSign = (rest: string) => /^\p{L}(?!\p{L})/u.test(rest);

function wordsOf(text: string) {
  if (!segmenter) return [text];
  const ownWords = [...text.matchAll(OWN_WORDS)].map(({ 0: { length }, index }) => ({
    start: index,
    end: index + length,
  }));
  const isInOwnWord = (place: number) => ownWords.some(({ start, end }) => start < place && place < end);
  const words = [''];
  for (const { segment, index } of segmenter.segment(text)) {
    const before = words.at(-1) ?? '';
    const isEnd =
      endsInLetter.test(before) &&
      beginsWithLetter.test(segment) &&
      !isInOwnWord(index) &&
      !isLastSign(text.slice(index));
    if (isEnd) words.push(segment);
    else words[words.length - 1] = before + segment;
  }
  return words;
}

/** Keeps a number with its unit on one line, and the two ends of a range. */
export const withWholeFigures = (text: string): ReactNode =>
  text
    .split(WITHIN_FIGURES)
    .map((part, index) =>
      index % 2 ? createElement('span', { key: index, style: { whiteSpace: 'pre' } }, part) : part,
    );

/**
 * Lets lines end between the words of a text that is styled `keep-all`. By themselves browsers break Chinese between any
 * two signs.
 */
export const withWordEnds = (text: string): ReactNode =>
  wordsOf(text).map((word, index) =>
    createElement(Fragment, { key: index }, index > 0 && createElement('wbr'), withWholeFigures(word)),
  );
