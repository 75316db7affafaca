/*
 * Runs the mutation hooks against a fake service and checks what they leave behind. A test usually
 * fills the query cache, names the service's answers by method and path, and runs a hook through
 * `runMutation`. It then looks at the error, the user store, the token or the recorded calls. An
 * answer can be a plain value, a promise or a function that runs when the call comes in. Tests
 * about timing build on this: they hold a reply back, or change the state or `answers` while a
 * request is running.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { setInternalErrorOpener } from '@/api/errorChain';
import { readEntry, writeEntry } from '@/api/queryClient';
import { EnvConfig } from '@/constants/environment';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/account';
import { RENTAL_LOGS } from '@/hooks/queries/rideStations';
import { fetchAuth } from '@/hooks/queries/session';
import type { AccountRecord } from '@/models/records/account';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { fakeService, refusal } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { settle } from '@/testing/time';
import type { MutationHandle } from './defineMutation';
import * as hooks from './mutationHooks';

/**
 * Reads the store anew at each call, so an assertion after a mutation sees the state of that
 * moment.
 */
const user = () => useUserStore.getState().user;
const PROFILE = useUserProfile.key();
const profile = { id: 1, username: 'Chen' } as AccountRecord;
const card = (id: number) => ({ id, accountId: 1, cardType: 1, lastFour: `000${id}`, isValid: true });

/**
 * Lets a table name a hook by its export, so the test's title and the hook it runs come from the
 * same word. The cast hides the type of the variables, so the compiler does not compare a row's
 * variables with its hook.
 */
const hookCalled = <Result = unknown>(name: keyof typeof hooks) =>
  new Map<string, unknown>(Object.entries(hooks)).get(name) as () => MutationHandle<Result, unknown>;

// A known token to start from: tests that expect no new one compare with this value.
beforeEach(() => new AccessTokenManager().set('old token'));

// Each row holds the hook, its variables, the call, the reply and the expected message. A reply
// with an `error` text fails with that text, and one without it fails with the whole body as JSON,
// as `{"success":false}` does. The sign-in row carries a token beside its error, to show that a
// refused reply's token is not taken over.
test.each<[keyof typeof hooks, unknown, string, unknown, string]>([
  ['useEmailLogin', { email: 'a@b.c' }, 'POST accounts/require-email-verification-for-login', { error: 'X' }, 'X'],
  [
    'useMobileUpdate',
    { mobileNumber: '09' },
    'POST accounts/require-mobile-verification-code-for-update',
    { error: 'X' },
    'X',
  ],
  [
    'useMobileUpdateVerify',
    { mobileNumber: '09' },
    'POST accounts/verify-mobile-number-and-update',
    { error: 'EXPIRED' },
    'EXPIRED',
  ],
  [
    'useOAuthSignIn',
    { type: 'apple', payload: {} },
    'POST accounts/sign-in-with-apple',
    { error: 'X', token: { id: 'new' } },
    'X',
  ],
  [
    'useDeleteUser',
    undefined,
    'POST accounts/soft-delete-self-account',
    { error: 'HAS_UNPAID_RIDE' },
    'HAS_UNPAID_RIDE',
  ],
  [
    'useUpdateProfile',
    { mobileNumber: '09' },
    'POST accounts/update-user-profile',
    { message: 'no' },
    '{"message":"no"}',
  ],
  [
    'useUpdateUserProfile',
    { mobileNumber: '09' },
    'POST accounts/update-user-profile',
    { success: false },
    '{"success":false}',
  ],
  ['useSuspendedImposeFineCheckout', 7, 'POST account-penalty/impose-fine/7', {}, '{}'],
])('%s fails when the service refuses inside a successful reply', async (name, variables, call, reply, message) => {
  fakeService({ [call]: reply });
  const { error } = await runMutation(hookCalled(name), variables);
  expect(error?.message).toBe(message);
  // The refused number 09 must not have reached the store either.
  expect(user().mobileNumber).not.toBe('09');
  expect(await new AccessTokenManager().get()).toBe('old token');
});

test('an e-mail sign-in without a word from the service is a success', async () => {
  fakeService({ 'POST accounts/require-email-verification-for-login': '' });
  expect((await runMutation(hooks.useEmailLogin, { email: 'a@b.c' })).error).toBeUndefined();
});

// The profile starts without a number, so asking for 0911 already shows it, as unverified. Its
// code then makes it verified. Asking for 0922 after that changes nothing in the store, because a
// verified number is there to keep.
test('a new number counts as verified only once its code was right', async () => {
  writeEntry(PROFILE, profile);
  fakeService();
  await runMutation(hooks.useMobileUpdate, { mobileNumber: '0911' });
  expect(user()).toMatchObject({ mobileNumber: '0911', mobileNumberVerified: false });
  await runMutation(hooks.useMobileUpdateVerify, { mobileNumber: '0911', verificationCode: '1234' });
  expect(user()).toMatchObject({ mobileNumber: '0911', mobileNumberVerified: true });
  // Whoever gives up a change still has the number that he had.
  await runMutation(hooks.useMobileUpdate, { mobileNumber: '0922' });
  expect(user()).toMatchObject({ mobileNumber: '0911', mobileNumberVerified: true });
});

// Both hooks post to the same endpoint and must treat its reply alike: the new name goes to the
// store, and `accessToken.id` becomes the stored token.
test.each([
  ['useUpdateProfile', hooks.useUpdateProfile],
  ['useUpdateUserProfile', hooks.useUpdateUserProfile],
])('%s changes the rider and takes over a fresh token', async (_name, useHook) => {
  writeEntry(PROFILE, profile);
  fakeService({ 'POST accounts/update-user-profile': { success: true, accessToken: { id: 'fresh' } } });
  await runMutation(useHook as () => MutationHandle<unknown, Record<string, unknown>>, { username: 'Lin' });
  expect(user().username).toBe('Lin');
  expect(await new AccessTokenManager().get()).toBe('fresh');
});

test('a saved profile is no bad news, also when what is loaded again after it fails', async () => {
  const openDialog = jest.fn();
  setInternalErrorOpener(openDialog);
  writeEntry(PROFILE, profile);
  const { answers } = fakeService({
    'POST accounts/update-user-profile': { success: true },
    'GET accounts/auth/': { userId: 1 },
  });
  // The session is read once while the service still answers, so that it is loaded before the
  // change. From the next line on, reading it again fails with a 500.
  await fetchAuth();
  answers['GET accounts/auth/'] = refusal('DOWN', 500);
  expect((await runMutation(hooks.useUpdateProfile, { username: 'Lin' })).error).toBeUndefined();
  // Gives the reads that follow the mutation time to fail. Without this wait the check below could
  // pass before a dialog had its chance to open.
  await settle();
  expect(openDialog).not.toHaveBeenCalled();
});

// The card list is asked for with the old token and left hanging. While the profile is being
// saved, that read gets its 401, and the new token follows 50 ms later. The read has to survive
// the gap: it ends with the one card from the second answer, and the rider stays signed in.
test('a read that the service refuses for the former token signs nobody out and reads again', async () => {
  const CARDS = 'GET transaction-logs/get-card';
  writeEntry(PROFILE, profile);
  transformUserInstance('auth')({ accountId: 1, accessToken: 'old token' });
  // A placeholder until the promise below is built. A promise runs its executor at once, so
  // `refuse` is the real resolver before any request is made.
  let refuse = (_: unknown) => {};
  const { answers } = fakeService({ [CARDS]: new Promise((resolve) => (refuse = resolve)) });
  answers['POST accounts/update-user-profile'] = async () => {
    // The old token is dead from here on, and the new one still on its way.
    refuse(refusal('Unauthorized', 401));
    answers[CARDS] = [card(1)];
    // Keeps the refusal and the new token apart, so that the refused read meets a time in which
    // only the old token exists.
    await new Promise((done) => setTimeout(done, 50));
    return { success: true, accessToken: { id: 'fresh' } };
  };
  const cards = useUserCreditCard.fetch();
  await runMutation(hooks.useUpdateUserProfile, { username: 'Lin' });
  expect(await cards).toHaveLength(1);
  expect(user().isLogin).toBe(true);
});

// The order of the steps is the point. The profile is loaded while card 1 is in the store, and
// card 2 and the fresh token come after it. If the rename wrote back the user as he was at that
// load, card 1 and the former token would return with it.
test('a new name brings back nothing that was true when the profile was loaded', async () => {
  const cards = 'GET transaction-logs/get-card';
  const { answers } = fakeService({
    'GET accounts/get-user-profile': profile,
    'POST accounts/update-user-profile': { success: true },
    [cards]: [card(1)],
  });
  await useUserCreditCard.fetch();
  await useUserProfile.fetch(1);
  answers[cards] = [card(2)];
  await useUserCreditCard.fetch();
  transformUserInstance('auth')({ accountId: 1, accessToken: 'fresh' });
  await runMutation(hooks.useUpdateUserProfile, { username: 'Lin' });
  expect(user()).toMatchObject({ id: 1, username: 'Lin', userCards: [{ id: 2 }], auth: { accessToken: 'fresh' } });
});

// Nothing is written to the profile's entry here, unlike in the tests above. The GET answer is a
// function, so it sends whatever `answers.profile` holds when it is called, including the new name
// after the POST.
test('a change of what is not loaded yet has it loaded', async () => {
  const { answers } = fakeService({ 'GET accounts/get-user-profile': () => answers.profile, profile });
  answers['POST accounts/update-user-profile'] = (change: object) => {
    answers.profile = { ...profile, ...change };
    return { success: true };
  };
  await runMutation(hooks.useUpdateUserProfile, { username: 'Lin' });
  // The mutation may end before the profile has come, hence the wait. The id 1 proves that the
  // profile was loaded, as the change itself holds a name alone.
  await waitFor(() => expect(user()).toMatchObject({ id: 1, username: 'Lin' }));
});

// The upload's reply does not tell whether it worked, so the hook has to look at the profile. A
// profile with `frontIdCardFileId: 5` makes it a success, and one without that field makes it
// fail.
test.each([
  ['has arrived', { frontIdCardFileId: 5 }, true],
  ['has not', {}, false],
])('an upload that is answered with nothing: the profile shows that it %s', async (_, arrived, isDone) => {
  writeEntry(PROFILE, profile);
  fakeService({
    'POST accounts/frontIdCard/photos': '',
    'GET accounts/get-user-profile': { ...profile, ...arrived },
  });
  const { error } = await runMutation(hooks.useUploadVerifiedPhoto, {
    file: new FormData(),
    pictureType: 'frontIdCard',
  });
  expect(error === undefined).toBe(isDone);
});

describe('when the rider leaves while a request runs', () => {
  test.each<[keyof typeof hooks, unknown, string]>([
    ['useUpdateProfile', { username: 'Lin' }, 'POST accounts/update-user-profile'],
    ['useUpdateUserProfile', { username: 'Lin' }, 'POST accounts/update-user-profile'],
    ['useChangeDeviceBind', { username: 'Lin' }, 'POST accounts/update-user-profile'],
    ['useOAuthSignIn', { type: 'apple', payload: {} }, 'POST accounts/sign-in-with-apple'],
    ['useDeleteUser', undefined, 'POST accounts/soft-delete-self-account'],
    ['useDeleteUserCards', 1, 'POST accounts/delete-card'],
  ])('%s neither changes the phone nor goes on', async (name, variables, call) => {
    const nextRider = { username: 'next', userCards: [card(1)] };
    const service = fakeService({
      // The rider leaves inside the answer, that is after the request was sent and before its
      // reply is handled. The reply carries a token in both forms, `accessToken` and `token`, so
      // that one handler serves all rows.
      [call]: () => {
        StoreCleanerInvoker.clear();
        transformUserInstance()(nextRider);
        return { success: true, accessToken: { id: 'fresh' }, token: { id: 'fresh' } };
      },
    });
    await runMutation(hookCalled(name), variables);
    expect(user()).toMatchObject(nextRider);
    expect(await new AccessTokenManager().get()).toBe('old token');
    // The list holds the first call alone: no later step, such as reading the profile again or
    // saving a payment method, may run for the next rider.
    expect(service.requests.map((request) => request.call)).toEqual([call]);
  });

  // The 401 answers a request of the former rider. Signing out because of it would wipe the name
  // `next` from the store.
  test('a late refusal does not sign out who came next', async () => {
    fakeService({
      'POST accounts/update-user-profile': () => {
        StoreCleanerInvoker.clear();
        transformUserInstance()({ username: 'next' });
        return refusal('Unauthorized', 401);
      },
    });
    await runMutation(hooks.useUpdateProfile, { username: 'Lin' });
    expect(user().username).toBe('next');
  });
});

// The hook posts twice to one endpoint, first the time of the change and then the device.
// `replies.shift()` accepts the first and refuses the second, so the time has been sent but the
// device must not show up in the store.
test('a device is bound only after its change was counted, and loading ends when that fails', async () => {
  const replies = [{ success: true }, { success: false }];
  const service = fakeService({ 'POST accounts/update-user-profile': () => replies.shift() });
  const { error } = await runMutation(hooks.useChangeDeviceBind, { boundDeviceImei: 'imei' });
  expect(error).toBeDefined();
  // Requests without a body are left out, so that only the two posts are compared, in their order.
  const bodies = service.requests.map(({ body }) => body).filter(Boolean);
  expect(bodies).toEqual([{ requireChangeDeviceTime: expect.stringMatching(/Z$/) }, { boundDeviceImei: 'imei' }]);
  expect(user().boundDeviceImei).not.toBe('imei');
});

describe('deleting a card', () => {
  const DELETE = 'POST accounts/delete-card';
  const SAVE = 'POST user-meta/save-self';
  beforeEach(() => writeEntry(useUserCreditCard.key(), [card(1), card(2), card(3)]));

  // Deleting a card clears the saved payment method when that is `creditCard`, even though cards 1
  // and 3 remain. With `linePay` the delete is the only write.
  test.each([
    ['creditCard', [DELETE, SAVE]],
    ['linePay', [DELETE]],
  ])('with the payment method %s', async (metaValue, writes) => {
    const service = fakeService({ 'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue }] });
    const { value } = await runMutation(hooks.useDeleteUserCards, 2);
    expect(value?.userCards.map(({ id }) => id)).toEqual([1, 3]);
    expect(service.writes()).toEqual(writes);
    if (writes.includes(SAVE)) expect(service.bodyOf(SAVE)).toEqual({ metaKey: 'payment_method', metaValue: null });
  });

  // An old list that still contains card 2 is on its way while that card is deleted. It arrives
  // after the mutation has ended, and must not overwrite the shorter list.
  test('it does not come back with a list that was asked for before', async () => {
    const list = 'GET transaction-logs/get-card';
    let answer = (_cards: unknown) => {};
    const { answers } = fakeService({
      [list]: new Promise((resolve) => {
        answer = resolve;
      }),
    });
    // This must start before the answer is changed, as it has to hold the pending promise. The
    // catch allows for the read being given up, which is as good an end here as a late answer.
    const earlier = useUserCreditCard.fetch().catch(() => {});
    answers[list] = [card(1), card(3)];
    await runMutation(hooks.useDeleteUserCards, 2);
    answer([card(1), card(2), card(3)]);
    await earlier;
    await waitFor(() => expect(readEntry(['user', 'credit', 'card'])).toHaveLength(2));
    expect(user().userCards.map(({ id }) => id)).toEqual([1, 3]);
  });

  // The card is deleted at the service by the time the payment method is read. That read's failure
  // is reported, but the card must not stay visible because of it.
  test('it is gone from the phone also when a later request fails', async () => {
    fakeService({ 'GET user-meta/get-self': new Error('BROKEN') });
    const { error } = await runMutation(hooks.useDeleteUserCards, 2);
    expect(error?.message).toBe('BROKEN');
    expect(user().userCards.map(({ id }) => id)).toEqual([1, 3]);
  });
});

describe('paying what is open of the contracts', () => {
  const PAY = 'POST user-contracts/pay-unpaid-bill-by-user';
  beforeEach(() => {
    transformUserInstance('id')(1);
    writeEntry(RENTAL_LOGS, []);
  });
  // The id also serves as the start time in milliseconds, so the logs have different dates in the
  // order of their ids. `fields` comes last and can override the defaults.
  const log = (id: number, fields: object) => ({ id, lastRentalStartedAt: new Date(id), isPaid: false, ...fields });

  // Ride 1 is paid because the reply lists its id. Ride 2 costs 0 and its bill names a contract,
  // so it counts as covered. Ride 3 is neither and stays open. The empty object in the reply
  // stands for a result without a bill, which must not break the reading of the others.
  test('marks the paid rides, and those that the contract covered', async () => {
    writeEntry(RENTAL_LOGS, [
      log(1, { cost: 30 }),
      log(2, { cost: 0, bill: '{"userContractId":5}' }),
      log(3, { cost: 40 }),
    ]);
    fakeService({
      [PAY]: {
        payUnpaidActivateDataResult: null,
        payUnpaidRentalLogResult: [{}, { payUnpaidContractRentalBill: { rentalLogCheckoutSuccess: [1] } }],
      },
    });
    expect((await runMutation(hooks.usePayUnpaidUserContract, undefined)).error).toBeUndefined();
    expect(user().rentalLogs.map(({ isPaid }) => isPaid)).toEqual([true, true, false]);
  });

  test('two screens at once pay once, a later one pays again', async () => {
    const service = fakeService({
      // The reply takes 10 ms, so the second call starts while the first is still running.
      // `setTimeout` passes its third argument on to `resolve`.
      [PAY]: () => new Promise((resolve) => setTimeout(resolve, 10, { payUnpaidRentalLogResult: [] })),
    });
    const { result } = renderHook(() => [hooks.usePayUnpaidUserContract(), hooks.usePayUnpaidUserContract()]);
    await act(async () => {
      await Promise.all(result.current.map(({ mutateAsync }) => mutateAsync()));
    });
    expect(service.writes()).toEqual([PAY]);
    // The shared payment ends with its request: a call made afterwards sends a new one.
    await runMutation(hooks.usePayUnpaidUserContract, undefined);
    expect(service.writes()).toEqual([PAY, PAY]);
  });
});

// A payment method is written as it is, whereas the boolean setting becomes a number: false is
// saved as 0.
test.each([
  ['useUpdateUserPaymentMethod', hooks.useUpdateUserPaymentMethod, 'linePay', 'payment_method', 'linePay'],
  ['useUpdateUserAutoReturnSetting', hooks.useUpdateUserAutoReturnSetting, false, 'auto_return_if_forget', 0],
])('%s writes its row in the form that readers expect', async (_name, useHook, variables, metaKey, metaValue) => {
  const service = fakeService();
  await runMutation(useHook as () => MutationHandle<unknown, unknown>, variables);
  expect(service.bodyOf('POST user-meta/save-self')).toEqual({ metaKey, metaValue });
});

// The service first tells what kind of code it is, and that answer picks the endpoint. The slash
// in `A/B` is sent as `%2F`, since it would otherwise split the path in two.
test.each([
  [true, 'POST user-coupons/acquire-by-code/A%2FB'],
  [false, 'POST coupons/acquire-by-code/A%2FB'],
])('a code goes where its kind is redeemed (rider coupon: %s)', async (isUserCoupon, call) => {
  const service = fakeService({ 'GET coupons/detect-code-type/': { isUserCoupon }, [call]: { error: 'USED' } });
  const { error } = await runMutation(hooks.useAcquireCouponByCode, 'A/B');
  expect(service.writes()).toEqual([call]);
  expect(error?.message).toBe('USED');
});

// Notification 1 is already read, so marking it succeeds without a request. Marking all of them
// sends 2 and 3 only.
test('notifications already read are not sent again', async () => {
  const READ = 'PATCH account-notifications/read';
  const service = fakeService();
  const row = (notificationId: number, haveRead: boolean) => ({ id: 0, notificationId, haveRead, createdAt: '' });
  writeEntry(['personalPushNotifications'], [row(1, true), row(2, false), row(3, false)]);
  expect((await runMutation(hooks.useReadPersonalPushNotification, 1)).value).toBe(true);
  expect(service.writes()).toEqual([]);
  await runMutation(hooks.useReadAllPersonalPushNotifications, undefined);
  expect(service.bodyOf(READ)).toEqual({ notificationIds: [2, 3] });
});

// The subject gets a prefix in the `dev` environment and none in `staging`. Only the listed
// members are compared, so the ticket may hold more than these.
test.each([
  ['staging', '問題回報'],
  ['dev', '[工程測試工單] 問題回報'],
])('a ticket from %s', async (environment, subject) => {
  // The environment is set on a shared object and stays that way, so each row has to set its own.
  EnvConfig.ENV = environment;
  const service = fakeService();
  await runMutation(hooks.useCreateZendeskTicket, { description: 'd', appVersion: '1', engineLicenseNumber: 'A-1' });
  expect(service.bodyOf('POST tickets.json')).toMatchObject({
    ticket: { subject, comment: { uploads: [], body: 'd' } },
  });
});
