/*
 * Checks breaking by clause at given line widths, and that a text's own breaks rule out balancing.
 */
import { evenLines, isBrokenByClause } from './evenLines';

// The second text is one clause of 13 signs, too long for 12. "ravo" counts 4 × 0.6 = 2.4, and the
// space parts it from the next four signs.
test.each([
  ['已通知維運單位處理，請稍後再試。', 12, true],
  ['請嘗試另一台車輛進行租借。', 12, false],
  ['ravo 幫助中心', 5, true],
  ['是否要放棄\n新註冊遊客限定優惠？', 12, true],
])('%s in lines of %d signs', (text, signs, expected) => {
  expect(isBrokenByClause(text, signs)).toBe(expected);
});

test('a text with breaks of its own is not balanced', () => {
  expect(evenLines('是否要放棄\n優惠？')).toMatchObject({ textWrap: 'pretty' });
});
