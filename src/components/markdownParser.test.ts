import { markdownParser } from './markdownParser';

test.each([
  ['**注意：**請慢行', '<strong>注意：</strong>請慢行'],
  ['請按**「開始」**即可', '請按<strong>「開始」</strong>即可'],
  ['請到**[網站](https://a.b)**看', '請到<strong><a href="https://a.b">網站</a></strong>看'],
  ['*備註：2 * 3', '*備註：2 * 3'],
])('Markdown beside Chinese punctuation: %s', (text, html) => {
  expect(markdownParser.render(text)).toBe(`<p>${html}</p>\n`);
});
