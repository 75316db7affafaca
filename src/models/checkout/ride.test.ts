/*
 * Pins down three things: the exact JSON text sent to pay for a ride, which ride a checkout picks
 * from the route, the last bill and the logs, and when a ride counts as paid. The fixtures use
 * different numbers and costs, so that a wrong choice shows in the result.
 */
import type { RentalLogFields } from '../records/rentalLog';
import { RentalLog } from '../rentalLog';
import { getPaymentInfo } from './paymentInfo';
import { isRidePaid, rideToPay } from './rideToPay';

const scooter = { type: 'SCOOTER', imei: 'a' };
const vehicle = { type: 'VEHICLE', ModemID: 'm' };
/**
 * Holds both numbers at once: a scooter must send 5 and an e-motorbike 6.
 */
const bill = { scooterRentalLogId: 5, rentalLogId: 6 };
const context = { uploadImageId: null, userSelectedCreditCardId: 8, bill };
const linePay = { userPaymentMethod: 'linePay', prime: 'p' } as const;

test.each([
  [
    'a scooter by card',
    { ...context, returnDevice: scooter },
    {},
    '{"extraFee":0,"firstImgId":0,"selectedCard":8,"useRavoCoin":true,"rentalLogId":5,"imei":"a"}',
  ],
  [
    'a scooter by LINE Pay, without a card or a photo',
    { bill, returnDevice: scooter, userSelectedCreditCardId: null },
    linePay,
    expect.stringMatching(
      /^{"extraFee":0,"firstImgId":null,"selectedCard":0,"useRavoCoin":true,"rentalLogId":5,"imei":"a","prime":"p","frontendRedirectUrl":".*\/appLink\?path=line_pay_checkout_result"}$/,
    ),
  ],
  [
    'an e-motorbike, always by card',
    { ...context, uploadImageId: '7', returnDevice: vehicle },
    linePay,
    '{"extraFee":0,"firstImgId":7,"selectedCard":8,"useRavoCoin":true,"details":"ravo 騎乘租金","rentalLogId":6,"modemId":"m"}',
  ],
  ['no known machine', context, {}, '{}'],
])('what goes out for %s', (_, given, options, body) => {
  // Compared as text, so the order of members counts as well. JSON writes NaN as null and leaves
  // out undefined, which is why a missing photo id gives null but a null one gives 0.
  expect(JSON.stringify(getPaymentInfo(given, options))).toEqual(body);
});

/**
 * Month 11 is December. The day puts the logs in order, and fields come last so that a case can
 * override the defaults.
 */
const log = (fields: Partial<RentalLogFields>, day = 1) =>
  new RentalLog({ id: 0, lastRentalStartedAt: new Date(2026, 11, day), ...fields });
const older = log({ id: 5, scootersInfoId: 1, bill: '{"scooterRentalLogId":5,"imei":"a","rentalCost":9}' });
/**
 * Shares id 5 with the older scooter ride, so a search by number alone would find the wrong cost:
 * 7 here, 9 there.
 */
const sameNumber = log({ id: 5, ModemID: 'm', bill: '{"rentalLogId":5,"rentalCost":7}' }, 2);
const latest = log({ id: 8, scootersInfoId: 2, bill: '{"scooterRentalLogId":8,"rentalCost":4}' }, 3);
const known = { asked: null, lastBill: null, returned: null, logs: [latest, sameNumber, older], latest };
/**
 * Ride 9 is in no log, yet it must count as the latest, and its bill must be used.
 */
const justReturned = { scooterRentalLogId: 9, rentalCost: 2 };

test.each([
  ['the one asked for', { asked: { type: 'SCOOTER', id: 5 } }, ['SCOOTER', 9, false, true]],
  ['the one asked for, of its kind of machine', { asked: { type: 'VEHICLE', id: 5 } }, ['VEHICLE', 7, false, true]],
  [
    'the one asked for, whatever was billed last',
    { asked: { type: 'SCOOTER', id: 5 }, lastBill: justReturned },
    ['SCOOTER', 9, false, true],
  ],
  ['the one just returned, which no log knows yet', { lastBill: justReturned }, ['SCOOTER', 2, true, false]],
  ['the latest', {}, ['SCOOTER', 4, true, true]],
] as const)('a checkout is for %s', (_, given, expected) => {
  const ride = rideToPay({ ...known, ...given });
  expect([ride?.type, ride?.bill.rentalCost, ride?.isLatest, ride?.isUnpaidBill]).toEqual(expected);
});

test('without a bill there is no checkout; the machine is named by bill or log', () => {
  // Ride 1 is neither billed nor among the logs, so nothing tells its cost.
  expect(rideToPay({ ...known, latest: log({ id: 1 }) })).toBeNull();
  // This bill names no machine, so the ModemID has to come from the log; the scooter's imei below
  // comes from its bill.
  expect(rideToPay({ ...known, asked: { type: 'VEHICLE', id: 5 } })?.machine).toMatchObject(vehicle);
  expect(rideToPay({ ...known, asked: { type: 'SCOOTER', id: 5 } })?.machine).toMatchObject(scooter);
});

test.each([
  ['marked as paid', { isPaid: true }, true],
  ['tried and refused', { bill: '{"checkoutParams":{}}' }, false],
  ['settled under an old rent', { bill: '{"checkoutParams":{}}', ridePlan: '{"details":{"deprecated":true}}' }, true],
  ['not settled under an old rent', { bill: '{}', ridePlan: '{"details":{"deprecated":true}}' }, false],
])('a ride %s', (_, fields, expected) => {
  // Being tried settles a ride only under an old rent, so the same bill gives false without that
  // plan.
  expect(isRidePaid(log(fields))).toBe(expected);
});
