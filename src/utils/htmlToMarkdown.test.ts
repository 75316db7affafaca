/*
 * Checks both steps from HTML to Markdown: the first turns lists, breaks and paragraphs into text,
 * the second converts or drops the markup left over.
 */
import { htmlToMarkdown, withoutTags } from './htmlToMarkdown';

// Lists match in either case but paragraphs in lower case alone, so `<P>` stays for the second
// step.
test.each([
  ['<p>a</p><ol><li>x</li><li>y</li></ol>', 'a\n\n1. x\n2. y'],
  ['<OL class="old"><LI>x</LI></OL><p>b</p>', '1. x\n\nb'],
  ['<P>a</P>', '<P>a</P>'],
  ['<ul><li><span style="color:red">x<br/>y</span></li></ul>', '- x\ny'],
  ['a<br><br><br><br>b', 'a\n\nb'],
  ['see <a href="https://a.b">here</a>', 'see <a href="https://a.b">here</a>'],
])('html to Markdown: %s', (html, expected) => {
  expect(htmlToMarkdown(html)).toBe(expected);
});

// Images are converted before links, so a linked image nests. "5 < 6" survives because a tag needs
// a letter after "<".
test.each([
  ['see <a class="x" href="https://a.b/?c=1">here </a>', 'see [here](https://a.b/?c=1)'],
  ['<b>bold </b><blockquote><i>slanted</i></blockquote><b></b>', '**bold***slanted*'],
  ['a<h2 id="x">Title</h2>b', 'a\n\n## Title\n\nb'],
  ['<img alt="map" src="https://a.b/c.png"/>b', '![map](https://a.b/c.png)\n\nb'],
  ['<a href="https://a.b"><img alt="map" src="https://a.b/c.png"></a>', '[![map](https://a.b/c.png)](https://a.b)'],
  ['<strong>a</strong><strong>b</strong>', '**ab**'],
  ['1. x\n    2. y', '1. x\n2. y'],
  ['<div><P>5 < 6</P></div>', '5 < 6'],
])('what markup is left: %s', (text, expected) => {
  expect(withoutTags(text)).toBe(expected);
});
