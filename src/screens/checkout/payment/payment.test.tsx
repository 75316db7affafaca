/*
 * Checks the payment settings and the LINE Pay prime page against a faked service. The rule for
 * LINE Pay is tested as a plain function; the rest opens real screens, presses their buttons by
 * text and looks at what is shown and which writes were sent. Answers can be swapped while a page
 * is open, which is how a failed load recovers or a card vanishes from the list. Time moves only
 * through `pass`, so its steps must be long enough for the loads and timers they wait for.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { EnvConfig } from '@/constants/environment';
import { ScreenNames as S } from '@/constants/screenNames';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { WebPage } from '@/platform/webPage';
import { PersonalProfileScreen } from '@/screens/account/memberHome/PersonalProfileScreen';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useLoadingStore } from '@/stores/loadingStore';
import { type Answers, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { LinePayPrimePage } from './LinePayPrimePage';
import { isLinePayDisabled } from './linePayRule';
import { PaySettingScreen } from './PaySettingScreen';

beforeAll(() => {
  // The prime page tests send their messages from this host by default; it has to be set before
  // they render.
  EnvConfig.WEB_HOST = 'https://web.example';
});
beforeEach(() => jest.spyOn(console, 'info').mockImplementation(() => {}));

/**
 * `details` goes in as JSON text, the same form that the faked answers below use.
 */
const planOf = (details: object) => new UserRidePlan({ id: 1, ridePlan: { id: 1, details: JSON.stringify(details) } });
const contractOf = (details: object) => new UserContract({ id: 1, details: JSON.stringify(details) });
/**
 * Without a cancellation in its details a contract counts as renewing.
 */
const renewing = contractOf({});
/**
 * Still a contract, but one that `isRenewing` turns down.
 */
const ended = contractOf({ autoRenewCanceled: true });
const monthly = planOf({});

// The columns are the checkout, the plan, the contract and whether LINE Pay is off. The second and
// fifth rows share plan and contract and differ only in the checkout, which shows that a checkout
// overrules the plan. The two ride rows share a screen and differ only in the subject.
test.each([
  ['without a plan', null, null, null, false],
  ['on a plan that renews', null, monthly, renewing, true],
  ['on a plan that won’t', null, monthly, ended, false],
  ['on an old rent, whatever its renewal', null, planOf({ deprecated: true }), ended, true],
  [
    'paying a ride on a plan that renews',
    { screen: S.RAVO_CHECKOUT_SCREEN, subject: 'ride/SCOOTER/1' },
    monthly,
    renewing,
    false,
  ],
  ['paying an e-motorbike ride', { screen: S.RAVO_CHECKOUT_SCREEN, subject: 'ride/VEHICLE/1' }, null, null, true],
  ['paying a fine', { screen: S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, subject: 'fine/9' }, null, null, true],
])('whether LINE Pay is off %s', (_, checkout, activatedUserRidePlan, runningUserContract, isOff) => {
  expect(isLinePayDisabled(checkout, { activatedUserRidePlan, runningUserContract })).toBe(isOff);
});

/**
 * Its id is the one that `openSetting` gives the rider as the selected card.
 */
const CARD = { id: 12, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
const CARDS = 'GET transaction-logs/get-card';
const DELETE = 'POST accounts/delete-card';
const SAVE = 'POST accounts/update-user-profile';
const META = 'POST user-meta/save-self';
const EFFECT = 'GET user-contracts/take-self-effect';
const userContract = { id: 1, contractId: 112, isActive: true, details: '{}', activateLogs: '[]' };
/**
 * The contract's empty details make it renew, so this plan blocks both deleting the card and,
 * outside a checkout, LINE Pay.
 */
const onPlan = {
  activeUserContract: [userContract],
  runningUserContract: [userContract],
  activatedUserRidePlan: { id: 1, userContractId: 1, ridePlan: { id: 11, details: '{}' } },
};
const noPlan = { activeUserContract: [], runningUserContract: [], activatedUserRidePlan: null };

/**
 * Opens the page for a rider with one card and no plan. Answers passed in are spread last and so
 * replace these.
 */
async function openSetting(answers: Answers = {}) {
  const rider = { id: ACCOUNT_ID, selectedCreditCardId: 12 as number | null };
  const page = await openScreen(<PaySettingScreen />, {
    rider,
    answers: {
      'GET accounts/get-user-profile': () => rider,
      [CARDS]: [CARD],
      'GET contracts': [],
      [EFFECT]: noPlan,
      // Keeps what was saved in `rider`, so the next profile read returns it, as a real service
      // would.
      [SAVE]: (body: object) => {
        Object.assign(rider, body);
        return { success: true };
      },
      ...answers,
    },
  });
  // Gives the first requests time to be answered before a test looks at the page.
  await pass(100);
  return page;
}
/**
 * Narrows the writes to the three that change cards, profile or stored choice; others don't
 * disturb the comparisons.
 */
const sent = ({ writes }: Awaited<ReturnType<typeof openSetting>>) =>
  writes().filter((call) => [DELETE, SAVE, META].includes(call));

test('the card that a plan renews with stays', async () => {
  const page = await openSetting({ [EFFECT]: onPlan });
  await press('刪除');
  expect(screen.getByText(/您目前的方案正在使用它/)).toBeTruthy();
  // This is the only button of the refusal, so confirming it must send nothing.
  await press('確認');
  expect(sent(page)).toEqual([]);
});

test('before the plan is known no card goes and no LINE Pay is chosen; a failed load offers another try', async () => {
  const page = await openSetting({ [EFFECT]: new Error('BUSY') });
  // Leaves time for the plan to count as failed; only then is there a button to try again.
  await pass(10_000);
  expect(screen.queryByRole('button', { name: '刪除' })).toBeNull();
  expect(screen.queryByText('LINE Pay')).toBeNull();
  // The retry sends the request anew and meets this answer.
  page.answers[EFFECT] = noPlan;
  await press('再試一次');
  expect(screen.getByRole('button', { name: '刪除' })).toBeTruthy();
  expect(screen.getByText('LINE Pay')).toBeTruthy();
});

test.each([
  ['pay settings', PaySettingScreen, '無法讀取支付設定'],
  ['the member home', PersonalProfileScreen, '無法讀取方案資訊'],
])('without the account’s record %s can be loaded again, and nothing lies over them', async (_, Screen, text) => {
  const PROFILE = 'GET accounts/get-user-profile';
  // With no account id and a failed plan, `PaySettingScreen` returns nothing but its load failure.
  const { answers } = await openScreen(<Screen />, { rider: { id: null }, answers: { [PROFILE]: new Error('BUSY') } });
  await pass(10_000);
  expect(screen.getByText(text)).toBeTruthy();
  // An empty list means that nobody asks for the loading cover, which would otherwise lie over the
  // retry button.
  expect(useLoadingStore.getState().loadingState).toEqual([]);
  answers[PROFILE] = { id: 7 };
  answers['GET user-contracts/take-self-effect'] = noPlan;
  answers['GET contracts'] = [];
  await press('再試一次');
  await pass(1000);
  expect(screen.queryByText(text)).toBeNull();
  expect(useLoadingStore.getState().loadingState).toEqual([]);
});

test('cards that can’t be read are not taken for none', async () => {
  // The rider still has a selected id, but without the list there is no card to show for it.
  const page = await openSetting({ [CARDS]: new Error('BUSY') });
  await pass(10_000);
  expect(screen.getByText('無法讀取信用卡')).toBeTruthy();
  expect(screen.queryByText('新增信用卡/金融卡')).toBeNull();
  page.answers[CARDS] = [CARD];
  await press('再試一次');
  expect(screen.getByText('4242')).toBeTruthy();
});

describe('a card is deleted', () => {
  const deleteCard = async () => {
    await press('刪除');
    await press('刪除支付方式');
    await pass(100);
  };

  test.each([
    ['with an answer', {}],
    ['though the answer is lost', noAnswer()],
  ])('%s', async (_, answer) => {
    const page = await openSetting();
    // The service drops the card in both cases and only the answer differs. After a lost one, the
    // page reads the list again, finds the card missing and reports success.
    page.answers[DELETE] = () => {
      page.answers[CARDS] = [];
      return answer;
    };
    await deleteCard();
    // With no selected card left, the profile must stop pointing to the deleted one.
    expect(page.bodyOf(SAVE)).toEqual({ selectedCreditCardId: null });
    // The notice about the profile follows within two seconds and is dropped, so this one still
    // stands.
    expect(screen.getByText('刪除成功')).toBeTruthy();
    expect(screen.getByText('新增信用卡/金融卡')).toBeTruthy();
  });

  test('or stays, and the page says so', async () => {
    // Here the list keeps the card, so the same lost answer means failure.
    const page = await openSetting({ [DELETE]: noAnswer() });
    await deleteCard();
    expect(screen.getByText('刪除失敗')).toBeTruthy();
    // The failure ends the deletion early, before the profile is touched.
    expect(sent(page)).toEqual([DELETE]);
    expect(screen.getByText('4242')).toBeTruthy();
  });
});

test('within a checkout the choice is for that checkout alone', async () => {
  const context = useCheckoutContextStore.getState();
  // The checkout must be noted before the page opens, because the page reads it at its first
  // render only.
  context.enterCheckout('ride/SCOOTER/1');
  context.setCurrentCheckoutRouteContext({ name: S.RAVO_CHECKOUT_SCREEN, params: { uploadImageId: 3 } });
  // This plan would turn LINE Pay off outside a checkout. The stored choice matters too: without
  // one, the press would also be saved for good.
  const page = await openSetting({
    [EFFECT]: onPlan,
    'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'creditCard' }],
  });
  fireEvent.press(screen.getByText('LINE Pay'));
  await pass(1000);
  expect(useCheckoutContextStore.getState().checkoutPaymentMethod).toBe('linePay');
  expect(sent(page)).toEqual([]);
});

/**
 * Carries the prime out of `Page`, so that the tests can read it after each render.
 */
let latest: string | null;
/**
 * Plays the part of the checkout around the prime page: it holds the prime and waits as long as
 * one is enabled and missing.
 */
function Page({ isEnabled = true, isPaying = false }) {
  const [prime, setPrime] = useState<string | null>(null);
  latest = prime;
  return (
    <LinePayPrimePage
      {...{ prime, setPrime, isPaying }}
      isWaitingPrime={isEnabled && !prime}
      mayPay
      onNavigate={() => {}}
    />
  );
}

describe('the prime page', () => {
  // Hands a message straight to the web view's handler, in the shape of its native event; `act`
  // lets the resulting state settle.
  const say = (message: object, url = 'https://web.example/getLinePayPrime') =>
    act(() =>
      screen.UNSAFE_getByType(WebPage).props.onMessage({ nativeEvent: { data: JSON.stringify(message), url } }),
    );
  const result = (prime: string | null) => ({ messageType: 'PRIME_RESULT', data: { prime } });
  const isWaiting = () => useLoadingStore.getState().loadingState.length > 0;
  const HINT = /支付方連線問題/;

  test('the wait ends with a prime of the service’s own page', async () => {
    await openScreen(<Page />);
    say(result('foreign'), 'https://evil.example');
    say(result(null));
    // Neither the prime from another host nor the empty one ends the wait.
    expect([latest, isWaiting()]).toEqual([null, true]);
    say(result('P1'));
    expect([latest, isWaiting()]).toEqual(['P1', false]);
    // Well past the ten seconds, so a timer left running would have opened the hint.
    await pass(20_000);
    expect(screen.queryByText(HINT)).toBeNull();
  });

  test('after ten seconds a hint opens, once, and a late prime still counts', async () => {
    await openScreen(<Page />);
    await pass(10_000);
    expect(isWaiting()).toBe(false);
    expect(screen.getByText(HINT)).toBeTruthy();
    await press('稍後再試');
    // Long enough for a second hint, which must not come although the prime is still missing.
    await pass(20_000);
    expect(screen.queryByText(HINT)).toBeNull();
    say(result('P2'));
    expect(latest).toBe('P2');
  });

  test('whoever pays by card doesn’t wait', async () => {
    await openScreen(<Page isEnabled={false} />);
    expect(isWaiting()).toBe(false);
    await pass(20_000);
    expect(screen.queryByText(HINT)).toBeNull();
  });
});
