/*
 * Checks the query strings of two help addresses, the request form and the chat, by parsing the
 * built address back into name and value pairs. A row of the form's table gives a question, a user
 * and the pairs that must follow the form id, and ofApp, ofRider and ofRide build those pairs up.
 * The pairs are compared as ordered lists, so the order of the parameters counts as much as their
 * values.
 */
import { EnvConfig } from '@/constants/environment';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { User, type UserInput } from '@/models/user';
import { chatAddress } from './chat/chatAddress';
import { type Question, requestFormAddress } from './report/requestForm';

const { FIELDS, FORMS } = ZENDESK_CONFIG;

/**
 * The plate is made of id and day, so an expected pair tells which log was picked: 1-5 and 1-7 are
 * different rides of the same id.
 */
const ride = (id: number, day: number, machine: object) => ({
  id,
  engineLicenseNumber: `${id}-${day}`,
  lastRentalStartedAt: new Date(2026, 0, day),
  ...machine,
});
const [scooter, vehicle] = [{ scootersInfoId: 3 }, { ModemID: 'm' }];
/**
 * The latest ride, of day 9, stands in the middle, so taking the first or the last log would fail.
 * Id 1 belongs to a scooter and to a vehicle, so the id alone doesn't settle which ride is meant.
 */
const rider: UserInput = {
  email: 'a+b@example.com',
  mobileNumber: '0912345678',
  auth: { accountId: 7, accessToken: 't' },
  rentalLogs: [ride(1, 5, scooter), ride(2, 9, scooter), ride(1, 7, vehicle)],
};
const known = (user: UserInput, bundleLabel?: string) => ({ user: new User(user), appVersion: '3.2.1', bundleLabel });
/**
 * Parsing decodes a bare plus as a space and ends a value at a bare ampersand, so the mail and
 * 'A&B #1' come back whole only if they were encoded.
 */
const pairsOf = (address: string) => [...new URL(address, 'https://desk.example').searchParams];

const ofApp = [
  [`tf_${FIELDS.APP_VERSION}`, '3.2.1'],
  [`tf_${FIELDS.CODE_PUSH_VERSION}`, ''],
];
const ofRider = [...ofApp, [`tf_anonymous_requester_email`, 'a+b@example.com'], [`tf_subject`, 'ID-7']];
const ofRide = (plate: string, id: string) => [
  [`tf_${FIELDS.ENGINE_LICENSE_NUMBER}`, plate],
  [`tf_${FIELDS.RENTAL_LOG_ID}`, id],
];
const details = (params: object) => ({ name: 'RENTAL_LOG_DETAILS_SCREEN', params });

test.each<[string, Question, UserInput, string[][]]>([
  ['by a visitor', {}, {}, [...ofApp, ['tf_anonymous_requester_email', ''], ['tf_subject', 'ID-未取得']]],
  [
    'from a dialog',
    { questionParams: { [FIELDS.ERROR_STATUS_CODE]: 'A&B #1', formId: FORMS.UNAUTHORIZED } },
    rider,
    [[`tf_${FIELDS.ERROR_STATUS_CODE}`, 'A&B #1'], ['tf_formId', `${FORMS.UNAUTHORIZED}`], ...ofRider],
  ],
  [
    'with a subject of the caller',
    { questionParams: { subject: 'mine' } },
    rider,
    [['tf_subject', 'ID-7'], ...ofRider.slice(0, 3)],
  ],
  ['about the latest ride', { aboutRentalLog: true }, rider, [...ofRider, ...ofRide('2-9', '2')]],
  [
    'about an older scooter ride',
    { aboutRentalLog: true, before: details({ rentalLogId: 1, machineType: 'SCOOTER' }) },
    rider,
    [...ofRider, ...ofRide('1-5', '1')],
  ],
  [
    'about the e-motorbike ride of the same number',
    { aboutRentalLog: true, before: details({ rentalLogId: 1, machineType: 'VEHICLE' }) },
    rider,
    [...ofRider, ...ofRide('1-7', '1')],
  ],
  [
    'about a ride that the phone doesn’t know',
    { aboutRentalLog: true, before: details({ rentalLogId: 8, machineType: 'SCOOTER' }) },
    rider,
    [...ofRider, ...ofRide('', '8')],
  ],
  [
    'about a ride, without any',
    { aboutRentalLog: true },
    { ...rider, rentalLogs: [] },
    [...ofRider, ...ofRide('', '')],
  ],
])('the request form, opened %s', (_, question, user, pairs) => {
  // The form follows the user's auth, not the question: the dialog asks for UNAUTHORIZED, but for
  // this rider that stays a plain tf_formId field.
  const form = user.auth ? FORMS.QUESTION_REPORT : FORMS.UNAUTHORIZED;
  const address = requestFormAddress(question, known(user));
  expect(address).toContain('/hc/zh-tw/requests/new?');
  // A subject of the caller loses its value but keeps its place in front, hence that row's
  // tf_subject first and then three pairs.
  expect(pairsOf(address)).toEqual([['ticket_form_id', `${form}`], ...pairs]);
});

test.each([
  [rider, 'v7', ['3.2.1', 'v7', '0912345678', 'a+b@example.com']],
  [{ mobileNumber: null }, undefined, ['3.2.1', '0', '', '']],
])('the chat', (user, bundleLabel, values) => {
  EnvConfig.WEB_HOST = 'https://web.example';
  const address = chatAddress(known(user, bundleLabel));
  expect(address).toMatch(/^https:\/\/web\.example\/helpChat\?/);
  const { APP_VERSION, CODE_PUSH_VERSION, MOBILE_NUMBER, EMAIL_FOR_CONTACT } = FIELDS;
  // The chat takes the bare field ids as names, without the tf_ of the form.
  const names = [APP_VERSION, CODE_PUSH_VERSION, MOBILE_NUMBER, EMAIL_FOR_CONTACT].map(String);
  // A missing bundle label is sent as 0 here, while the form sends it empty.
  expect(pairsOf(address)).toEqual(names.map((name, index) => [name, values[index]]));
});
