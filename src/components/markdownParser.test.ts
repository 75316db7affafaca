/*
 * Checks emphasis beside Chinese punctuation, and the parser's speed.
 */
import { markdownParser } from './markdownParser';

// In the last row the second asterisk has blanks on both sides, so it can't close and both stay
// text.
test.each([
  ['**注意：**請慢行', '<strong>注意：</strong>請慢行'],
  ['請按**「開始」**即可', '請按<strong>「開始」</strong>即可'],
  ['請到**[網站](https://a.b)**看', '請到<strong><a href="https://a.b">網站</a></strong>看'],
  ['*備註：2 * 3', '*備註：2 * 3'],
])('Markdown beside Chinese punctuation: %s', (text, html) => {
  expect(markdownParser.render(text)).toBe(`<p>${html}</p>\n`);
});

test('a text with many blanks in a row is read at once', () => {
  const startedAt = Date.now();
  markdownParser.render(`注意${' '.repeat(50_000)}。  \n慢行`);
  expect(Date.now() - startedAt).toBeLessThan(500);
});
