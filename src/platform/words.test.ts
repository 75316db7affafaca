import { isValidElement, type ReactNode } from 'react';
import { withWordEnds } from './words.web';

const linesOf = (node: ReactNode): string => {
  if (Array.isArray(node)) return node.map(linesOf).join('');
  if (isValidElement<{ children?: ReactNode }>(node)) return node.type === 'wbr' ? '|' : linesOf(node.props.children);
  return typeof node === 'string' ? node : '';
};

test.each([
  ['請變更付款方式如果還是付款失敗，請', ['失敗，', '變更']],
  ['兩個月使用權。', ['使用權。']],
  ['共 3000元罰金，見「說明」', ['3000元', '金，見「說']],
])('a line ends at no word of %s', (text, wholes) => {
  const shown = linesOf(withWordEnds(text));
  expect(shown.replaceAll('|', '')).toBe(text);
  expect(shown).toContain('|');
  for (const whole of wholes) expect(shown).toContain(whole);
});
