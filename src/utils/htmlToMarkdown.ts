/** Lists are found in whatever case their tags are written. */
const list = (tag: 'ol' | 'ul', marker: (index: number) => string) => (html: string) =>
  html.replace(new RegExp(`<${tag}[^>]*>([\\s\\S]*?)</${tag}>`, 'gi'), (_, content: string) => {
    let index = 0;
    const items = content.replace(/<li[^>]*>([\s\S]*?)<\/li>/gi, (__, item: string) => `${marker(index++)} ${item}\n`);
    return `\n\n${items.trim()}\n\n`;
  });

const STEPS: ((text: string) => string)[] = [
  (text) => text.replace(/<span[^>]*>|<\/span>/g, ''),
  (text) => text.replace(/<br[^>]*>/g, '\n'),
  list('ol', (index) => `${index + 1}.`),
  list('ul', () => '-'),
  (text) => text.replace(/<\/?p[^>]*>/g, ''),
  (text) => text.replace(/\n{3,}/g, '\n\n').trim(),
];

/** Paragraphs and lists. Other markup stays in the text. */
export const htmlToMarkdown = (html: string) => STEPS.reduce((text, step) => step(text), html);

const element = (names: string) => new RegExp(`<(${names})(?:\\s[^>]*)?>([\\s\\S]*?)</\\1>`, 'gi');
const attribute = (tag: string, name: string) => new RegExp(`\\s${name}="([^"]*)"`, 'i').exec(tag)?.[1] ?? '';

/** The Markdown view would print what markup is left: what has a form of its own there gets it, the rest goes. */
export function withoutTags(text: string) {
  return (
    text
      // Markdown takes an indented line for code or for part of a list.
      .replace(/^[ \t]+/gm, '')
      .replace(/<img\s[^>]*>/gi, (tag) => `\n\n![${attribute(tag, 'alt')}](${attribute(tag, 'src')})\n\n`)
      .replace(/<a\s[^>]*>([\s\S]*?)<\/a>/gi, (tag, label: string) => {
        const link = `[${label.trim().replace(/\s+/g, ' ')}](${attribute(tag, 'href')})`;
        return label.includes('![') ? `\n\n${link}\n\n` : link;
      })
      .replace(
        element('h[1-6]'),
        (_, tag: string, title: string) => `\n\n${'#'.repeat(Number(tag[1]))} ${title.trim()}\n\n`,
      )
      // Two in a row are one, or their marks would run into each other.
      .replace(/<\/(strong|b)><\1(\s[^>]*)?>/gi, '')
      .replace(element('strong|b'), (_, __, words: string) => (words.trim() ? `**${words.trim()}**` : ''))
      .replace(element('em|i'), (_, __, words: string) => (words.trim() ? `*${words.trim()}*` : ''))
      .replace(/<\/?[a-z][^>]*>/gi, '')
      .trim()
  );
}
