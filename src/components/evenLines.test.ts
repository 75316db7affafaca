import { evenLines } from './evenLines';

test.each([
  ['已通知維運單位處理，請稍後再試。', 12, { textWrap: 'balance', wordBreak: 'keep-all' }],
  ['請嘗試另一台車輛進行租借。', 12, { textWrap: 'balance', wordBreak: 'normal' }],
  ['ravo 幫助中心', 5, { textWrap: 'balance', wordBreak: 'keep-all' }],
  ['是否要放棄\n新註冊遊客限定優惠？', 12, { textWrap: 'pretty', wordBreak: 'keep-all' }],
])('%s in lines of %d signs', (text, signs, expected) => {
  expect(evenLines(text, signs)).toEqual(expected);
});
