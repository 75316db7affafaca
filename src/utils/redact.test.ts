/*
 * These tests hold redaction to two sides: planted secrets must be gone, and harmless content must
 * come through unchanged. The table and the rental test go through `redactRequest`, which treats
 * address and body separately; the others hand records straight to `redact`.
 */
import { redact, redactRequest } from './redact';

const call = (path: string, body: unknown = '{}') => ({
  url: `https://api.test/${path}`,
  method: 'post',
  data: JSON.stringify(body),
});

// The profile and papers rows hold only because their paths drop the whole body: neither
// `taxIdNumber` nor `studentCardFront` is a secret field by name. The push token sits in JSON text
// within JSON text, so its body has to be parsed twice.
test.each([
  ['the token in the auth check', call('/accounts/auth/sEcReT-1'), 'sEcReT-1'],
  ['the token as a parameter', call('stations?access_token=sEcReT-2&page=3'), 'sEcReT-2'],
  ['an address in a path', call('/accounts/republish-login-data/lin%2Bone%40example.com'), 'example'],
  ['a phone number in a query', call('accounts/x?number=0912345678&ok=1'), '0912345678'],
  ['an SMS code', call('/accounts/verify-mobile-number-and-update', { verificationCode: '5512' }), '5512'],
  ['a profile', call('/accounts/update-user-profile', { username: 'Lin', taxIdNumber: '12345675' }), '12345675'],
  ['papers', call('/account-apply', { applicationForm: '{"school":"lake","studentCardFront":4711}' }), '4711'],
  ['a position in a query', call('scooters-infos/near?latitude=24.7869&longitude=120.9973'), '.9973'],
  ['the push token', call('user-meta', { metaValue: '{"token":"pUsH","platformOS":"ios"}' }), 'pUsH'],
  ['a card prime', call('scooters-infos/checkout', { payment: { prime: 'pr1me' }, id: 7 }), 'pr1me'],
])('a report does not carry %s', (_, request, secret) => {
  // Searching the whole result as text covers address and body at once.
  expect(JSON.stringify(redactRequest(request))).not.toContain(secret);
});

test('a report keeps what helps to find the fault', () => {
  const request = call('scooters-infos/new-rent', { engineLicenseNumber: 'RAV-0001', reservationId: 12 });
  expect(redactRequest(request)).toEqual(request);
});

test('a token is hidden as a record too, a flag about an address is not', () => {
  // Both names match the secret fields; only the boolean content spares the flag.
  expect(redact({ accessToken: { id: 'sEcReT' }, emailVerified: true })).toEqual({
    accessToken: '[redacted]',
    emailVerified: true,
  });
});

test('a move between screens does not tell where the photos of papers are', () => {
  const picture = { uploadImageId: 4711, pictureData: { path: 'file:///photo-1.jpg' } };
  const file = { _parts: [['file', { uri: 'file:///photo-2.jpg' }]] };
  const told = JSON.stringify(redact({ toPageParams: { file, payload: { staffCardFront: picture } } }));
  // The field's name must survive, while the id and path beneath it go.
  expect(told).toContain('staffCardFront');
  expect(told).not.toMatch(/4711|photo-/);
});

test('events with circles are copied, not followed for ever', () => {
  const event: Record<string, unknown> = { token: 'x', level: 'fatal' };
  // The event is marked as seen before its fields are read, so `self` ends at once.
  event.self = event;
  expect(redact(event)).toEqual({ token: '[redacted]', level: 'fatal', self: '[circular]' });
});
