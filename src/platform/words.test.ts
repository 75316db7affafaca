/*
 * Checks the browser's line-breaking helpers on the element trees that they return, without laying
 * out any text.
 */
import { isValidElement, type ReactNode } from 'react';
import { withWholeFigures, withWordEnds } from './words.web';

/**
 * Flattens a tree to its text with "|" for each `wbr`, the places where a line may end. The
 * `false` before the first word becomes an empty text.
 */
const linesOf = (node: ReactNode): string => {
  if (Array.isArray(node)) return node.map(linesOf).join('');
  if (isValidElement<{ children?: ReactNode }>(node)) return node.type === 'wbr' ? '|' : linesOf(node.props.children);
  return typeof node === 'string' ? node : '';
};

test.each([
  ['請變更付款方式如果還是付款失敗，請', ['失敗，', '變更']],
  ['兩個月使用權。', ['使用權。']],
  ['共 3000元罰金，見「說明」', ['3000元', '金，見「說']],
  ['請於支付設定完成綁卡並等待客服確認時數', ['綁卡', '客服', '時數']],
])('a line ends at no word of %s', (text, wholes) => {
  const shown = linesOf(withWordEnds(text));
  expect(shown.replaceAll('|', '')).toBe(text);
  expect(shown).toContain('|');
  for (const whole of wholes) expect(shown).toContain(whole);
});

test('no line ends between a number and its unit, nor within a range', () => {
  // Collects the texts of the spans that don't wrap; the plain parts between them are strings and
  // fall away.
  const joints = (node: ReactNode): unknown[] =>
    [node].flat().flatMap((part) => (isValidElement<{ children: string }>(part) ? part.props.children : []));
  // The pattern takes a single digit before the unit, so "15 元" is held together by "5 元".
  expect(joints(withWholeFigures('前 6 分鐘 15 元，後續 2.5 元'))).toEqual(['6 分', '5 元', '5 元']);
  expect(joints(withWholeFigures('【2026/05/01～2026/08/31】'))).toEqual(['1～2']);
});
