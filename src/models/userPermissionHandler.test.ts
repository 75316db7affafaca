/*
 * Checks what `UserPermissionHandler` answers for small, partial user records. Each row names a
 * getter, the answer it should give, the input for `User` and, if it matters, a payment method;
 * one shared body builds both objects and reads the getter by name.
 */
import type { PaymentMethod } from '@/constants/app';
import { User, type UserInput } from './user';
import { UserPermissionHandler } from './userPermissionHandler';

/**
 * Rows pick this card by its id: with `selectedCreditCardId: 5` it counts, with null the same
 * valid card doesn't.
 */
const card = { id: 5, accountId: 7, cardType: 1, lastFour: '4242', isValid: true };
const account = { id: 7, email: 'me@example.com' };
const verified = { isIdCardVerified: true, isDrivingLicenceVerified: true };

test.each<[keyof UserPermissionHandler, boolean, UserInput, PaymentMethod?]>([
  ['isLogin', false, {}],
  ['isLogin', true, { id: 7, auth: { accountId: 7, accessToken: 'a' } }],
  ['isMobileVerified', false, { mobileNumber: '', mobileNumberVerified: true }],
  ['isVerifiedPaymentMethod', true, {}, 'linePay'],
  ['isVerifiedPaymentMethod', false, { userCards: [card], selectedCreditCardId: null }, 'creditCard'],
  ['isVerifiedPaymentMethod', true, { userCards: [card], selectedCreditCardId: 5 }, 'creditCard'],
  ['isVehicleLicenseVerified', false, { ...verified, isStudentCardVerified: false }],
  ['isVehicleLicenseVerified', true, { ...verified, isStudentCardVerified: true }],
  ['isReservingMachine', false, { reservation: null }],
  ['isReservingMachine', false, { reservation: {} }],
  ['alreadyPaidAllAccountRideBill', false, { allAccountVehicleRide: { datas: [], hasUnpaidVehicleRide: true } }],
  [
    'alreadyPaidAllSelfRideBill',
    false,
    { id: 7, allAccountVehicleRide: { datas: [{ account, hasUnpaidVehicleRide: true }], hasUnpaidVehicleRide: true } },
  ],
  ['alreadyPaidAllSelfRideBill', true, { id: 7 }],
])('%s is %s', (getter, expected, record, ...[paymentMethod]) => {
  // `toBe` is strict, so a getter that let `undefined` through in place of false would fail here.
  expect(new UserPermissionHandler(new User(record), paymentMethod)[getter]).toBe(expected);
});
