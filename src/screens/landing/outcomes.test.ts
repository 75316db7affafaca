/*
 * Gives raw link parameters, broken ones included, to the functions that decide where a link ends,
 * and compares the whole outcome. Nothing is rendered or fetched.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { bindCardOutcome, contractOutcome, DASHBOARD, redirectionOutcome } from './outcomes';

const URL_ERROR = { kind: 'warning', type: 'URL_ERROR' };

// Missing params become an empty record. A bare JSON string or null parses but is no record, so it
// names no screen, just like text that doesn't parse.
test.each([
  ['{"screen":"HISTORY_RECORD_SCREEN"}', { kind: 'screen', route: { name: S.HISTORY_RECORD_SCREEN, params: {} } }],
  [
    '{"screen":"ANNOUNCEMENT_SCREEN","params":{"id":3}}',
    { kind: 'screen', route: { name: S.ANNOUNCEMENT_SCREEN, params: { id: 3 } } },
  ],
  ['{"screen":"RETURNING_MACHINE_SCREEN"}', URL_ERROR],
  ['{"screen":"TYPO_SCREEN"}', URL_ERROR],
  ['"HISTORY_RECORD_SCREEN"', URL_ERROR],
  ['null', URL_ERROR],
  ['{', URL_ERROR],
  [undefined, URL_ERROR],
])('a redirection to %s', (param, outcome) => {
  expect(redirectionOutcome(param)).toEqual(outcome);
});

// Ids are compared strictly, so the text "3" misses plan 3. A 0 counts as no id and fails before
// the plans are looked at.
test.each([
  ['{"ridePlanId":3}', DASHBOARD],
  ['{"ridePlanId":"3"}', { kind: 'warning', type: 'NO_RIDE_PLAN' }],
  ['{"ridePlanId":0}', URL_ERROR],
  [undefined, URL_ERROR],
])('a link to the plan %s', (param, outcome) => {
  expect(contractOutcome(param, [{ id: 3 }])).toEqual(outcome);
});

test("the issuer's answer goes on to the card screen of riders with a bound phone, or of new ones", () => {
  const params = { rec_trade_id: 'x', status: '0' };
  const nameFor = (boundDeviceImei: string | null) => bindCardOutcome({ id: 1, boundDeviceImei }, params);
  expect(nameFor('phone')).toEqual({ kind: 'screen', route: { name: S.RAVO_CARD_EDITING_SCREEN, params } });
  expect(nameFor(null)).toEqual({ kind: 'screen', route: { name: S.RAVO_CARD_BINDING_SCREEN, params } });
  expect(bindCardOutcome(null, params)).toEqual({ kind: 'register' });
});
