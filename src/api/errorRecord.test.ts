/*
 * Runs refusalCode over a table of failures; each row gives a name, the error and the expected
 * answer. Rows above the blank line carry a refusal or a code and must yield a text. Those below
 * it must yield null, even where the message looks like a code, as BUSY does under status 503.
 */
import { ErrorRecord, refusalCode, UNHANDLED } from './errorRecord';

/**
 * Used bare and as the cause of an ErrorRecord. In the second case requestOf steps through to this
 * object, so the record's own text is not looked at.
 */
const timeout = { message: 'timeout of 15000ms exceeded', code: 'ECONNABORTED' };

test.each<[string, unknown, string | null]>([
  ['a refused request', { statusCode: 400, message: 'BOOKED', error: 'Bad Request' }, 'BOOKED'],
  ['a list of refusals', { statusCode: 400, message: ['email must be an email'] }, 'email must be an email'],
  ["a refusal in the service's words", { statusCode: 401, message: 'Unauthorized' }, 'Unauthorized'],
  ['a code', new ErrorRecord('INVALID_TOKEN'), 'INVALID_TOKEN'],
  ['a reply', new ErrorRecord({ success: false, error: 'CARD_NOT_FOUND', message: 'no card' }), 'CARD_NOT_FOUND'],
  ['a reply as text', new ErrorRecord('{"success":false,"error":"VALIDATION_FAILED"}'), 'VALIDATION_FAILED'],
  ['reasons', new ErrorRecord({ canPurchase: false, reasons: ['NOT_ON_SALE'] }), 'NOT_ON_SALE'],
  ['a refusal without a reason', new ErrorRecord({ success: false }), 'REFUSED'],
  ['an error named by its code', new Error('NO_RENTAL_LOG'), 'NO_RENTAL_LOG'],
  ["the help desk's own error", { message: 'x', response: { status: 422, data: { error: 'RECORD' } } }, 'RECORD'],

  ['a time-out', timeout, null],
  ['a time-out behind a general error', new ErrorRecord({ error: UNHANDLED }, { cause: timeout }), null],
  ['a payment without a word', new ErrorRecord({ error: UNHANDLED }), null],
  ['an empty reply', new ErrorRecord(undefined), null],
  ['a lost connection', { message: 'Network Error', code: 'ERR_NETWORK' }, null],
  ["a proxy's page", { statusCode: 403, message: 'Request failed with status code 403' }, null],
  ['a broken service', { statusCode: 503, message: 'BUSY' }, null],
  ['an error of the app', new TypeError('x is not a function'), null],
  ['nothing', undefined, null],
])('%s', (_, error, code) => {
  expect(refusalCode(error)).toBe(code);
});
