/*
 * Checks the pure rules of the sign-in screens with plain values: no screen is rendered and no
 * service is faked. The tables turn each case into a test of its own, so a failure names the rider
 * or the address for which a rule no longer holds.
 */
import { ErrorRecord } from '@/api/errorRecord';
import { isValidEmail } from './emailFormat';
import { googlePayload, isUnknownToUs, stepAfterSignIn } from './registerRules';

test.each([
  ['a stranger', { isLogin: false, isMobileVerified: false }, true, 'stay'],
  ['signed in while the update check runs', { isLogin: true, isMobileVerified: true }, false, 'stay'],
  ['signed in without a proved number', { isLogin: true, isMobileVerified: false }, true, 'verifyPhone'],
  ['signed in', { isLogin: true, isMobileVerified: true }, true, 'bindDevice'],
])('%s', (_, rider, isChecked, step) => expect(stepAfterSignIn(rider, isChecked)).toBe(step));

test('only Apple riders are told that their account does not exist', () => {
  expect(isUnknownToUs('apple', new ErrorRecord('ACCOUNT_NOT_FOUND'))).toBe(true);
  expect(isUnknownToUs('google', new ErrorRecord('ACCOUNT_NOT_FOUND'))).toBe(false);
  expect(isUnknownToUs('apple', new ErrorRecord('INVALID_TOKEN'))).toBe(false);
});

test('the members of a wrapped Google answer stand at the top too', () => {
  const data = { idToken: 'new', user: { email: 'a@b.co' } };
  // `data` is spread last, so its idToken 'new' wins over 'old'. The os, which it lacks, survives,
  // and `data` itself stays in place for whoever reads it there.
  expect(googlePayload({ idToken: 'old', os: 'ios', data })).toEqual({ ...data, os: 'ios', data });
  expect(googlePayload({ idToken: 'old', os: 'ios' })).toEqual({ idToken: 'old', os: 'ios' });
});

test.each(['a@b.co', 'first.last@example.com', 'First_Last-2@mail.example-site.com', '1@2.tw'])(
  '%s is an address',
  (address) => expect(isValidEmail(address)).toBe(true),
);

test.each([
  '',
  'a',
  'a@b',
  'a@b.c',
  'a@b.info',
  'a+tag@b.co',
  'a..b@c.co',
  'a.-b@c.co',
  '.a@b.co',
  'a.@b.co',
  'a@.co',
  'a@b..co',
  'a@b@c.co',
  'a@b.co ',
  'a@b.co\n',
  'ä@b.co',
  'a@b.c-m',
])('%j is none', (address) => expect(isValidEmail(address)).toBe(false));

test('a long text is refused at once', () => {
  const start = performance.now();
  // Each text is 100,000 repeats with a "!" at the end, which no address may have. A check that
  // backtracks would take far longer than the 500 ms that all four share.
  for (const part of ['a', 'a.', 'a-', '@']) expect(isValidEmail(`${part.repeat(100_000)}!`)).toBe(false);
  expect(performance.now() - start).toBeLessThan(500);
});
