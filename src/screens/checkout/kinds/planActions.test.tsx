/*
 * Presses a confirm button wired to one of the plan hooks and checks which requests follow. Action
 * is the smallest page that can do this: a button, and the state of the checkout as text. The
 * confirm helper opens it against a fake service, presses once, lets time pass and returns the
 * calls that are not reads, each with its body. A case steers the outcome through its own answers,
 * which replace the defaults of the same name.
 */
import { screen } from '@testing-library/react-native';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { useOldPlanEnd } from '@/hooks/plan/useOldPlanEnd';
import { RidePlan, UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { type Answers, lostConnection } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import type { CheckoutAction } from '../kit/checkout';
import {
  useApplyCouponToNextAutoRenewContractAction,
  usePurchaseContractCheckoutAction,
  useUpgradeContractAction,
} from './planActions';

const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
const CONTRACT = { id: 112, itemId: 2 };
const created = { success: true, createdUserContract: { id: 5, contractId: 112, details: '{}' } };
/**
 * Sent whole as the body where an upgrade buys at once. Where only a coupon is set for the
 * renewal, just its id is used.
 */
const opt = { userCouponId: 4, billCost: 399 };

type Use = () => CheckoutAction<{ createdUserContract?: object }>;

/**
 * The text is the data after a success and the error after a failure. While neither has come it
 * reads 'false', which a case can look for to see that the checkout is still undecided.
 */
function Action({ useAction }: { useAction: Use }) {
  const { onConfirm, checkoutStatus: status } = useAction();
  return (
    <>
      <PrimaryButton title="付款" onPress={onConfirm} />
      <Text>{JSON.stringify(status.isSuccess ? status.data : status.isError && status.error)}</Text>
    </>
  );
}

/** What the press has sent, without reads and records. */
async function confirm(useAction: Use, answers: Answers = {}) {
  const { requests } = await openScreen(<Action useAction={useAction} />, {
    rider: { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: [CARD] },
    answers: {
      'GET transaction-logs/get-card': [CARD],
      'GET contracts': [CONTRACT],
      'GET user-contracts/self': [],
      'GET contracts/can-purchase/112': { canPurchase: true },
      'POST contracts/purchase-with-creditcard/112': created,
      ...answers,
    },
  });
  await pass(1000);
  await press('付款');
  await pass(6000);
  // A snapshot of the first six seconds after the press. Calls that go out later are not in it and
  // have to be caught by a mock.
  return requests.filter(({ call }) => !call.startsWith('GET ')).map(({ call, body }) => [call, body]);
}

/**
 * Replaces the whole answer for the rider's stored notes, so this key is the only one there.
 */
const meta = (metaKey: string, metaValue: unknown) => ({
  'GET user-meta/get-self': [{ metaKey, metaValue, createdAt: '2026-01-01' }],
});

const usePurchase = () => usePurchaseContractCheckoutAction({ contractId: 112, opt: { userCouponId: 4 } });
const useCoupon = () =>
  useApplyCouponToNextAutoRenewContractAction({ plans: [], contract: CONTRACT, paymentInfo: { opt } });

test('a plan is bought by the method chosen, and renews by the one stored', async () => {
  // The method chosen and the one stored differ on purpose: the path below shows that the card is
  // charged and not the stored method.
  useCheckoutContextStore.getState().setCheckoutPaymentMethod('creditCard');
  expect(await confirm(usePurchase, meta('payment_method', 'linePay'))).toEqual([
    ['POST contracts/purchase-with-creditcard/112', { userCouponId: 4, autoRenewCanceled: true }],
  ]);
});

test('a purchase ends the pause', async () => {
  // The pause is for contract 9 while 112 is bought, so a purchase ends the pause of another
  // contract too.
  const calls = await confirm(usePurchase, meta('resume_contract', '{"contractId":9,"ts":1}'));
  expect(calls.map(([call]) => call)).toContain('DELETE user-meta/delete-self-by-key');
});

describe('the next period', () => {
  const currentUserContract = new UserContract({ id: 3, isActive: true });
  const paymentInfo = { currentUserContract, upcomingContract: CONTRACT, opt };
  const planOf = (details: object) => new UserRidePlan({ ridePlan: new RidePlan({ details }) });
  // Takes the plan first and returns a hook, because Action has to call it while rendering;
  // useOldPlanEnd is a hook as well and can't run out here.
  const upgrade =
    (activatedUserRidePlan: UserRidePlan | null, info = paymentInfo) =>
    () => {
      return useUpgradeContractAction({
        activatedUserRidePlan,
        plans: [],
        paymentInfo: info,
        oldPlan: useOldPlanEnd(),
      });
    };
  const buy = ['POST contracts/purchase-with-creditcard/112', opt];
  // Contract 3 is also the currentUserContract above, so the service and the page speak of the
  // same one. With false it has already ended.
  const owning = (isActive: boolean) => ({
    'GET user-contracts/self': [{ id: 3, contractId: 1, isActive, details: '{}', activateLogs: '[]' }],
    'GET user-contracts/take-self-effect': { runningUserContract: [] },
  });

  test('is noted with the running plan, in place of a pause', async () => {
    let rows = [{ metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1}', createdAt: '' }];
    const calls = await confirm(upgrade(planOf({})), {
      ...owning(true),
      'GET user-meta/get-self': () => rows,
      'DELETE user-meta/delete-self-by-key': () => {
        // Reads after the deletion must find no pause, as they would with the real service.
        rows = [];
        return {};
      },
    });
    // The order counts: the next contract is set, then the pause goes, and the coupon comes last.
    // No purchase is among them, since the running plan goes on.
    expect(calls.map(([call]) => call)).toEqual([
      'POST user-contracts/specify-auto-renew-contract-id',
      'DELETE user-meta/delete-self-by-key',
      'POST user-contracts/set-user-coupon-id-for-auto-renew',
    ]);
  });

  test('gets its coupon by itself where its contract was set after the press had given up', async () => {
    let details = {};
    const setCoupon = jest.fn(() => ({}));
    const calls = await confirm(upgrade(planOf({})), {
      'POST user-contracts/set-user-coupon-id-for-auto-renew': setCoupon,
      'GET user-contracts/self': () => [{ id: 3, contractId: 1, isActive: true, details: JSON.stringify(details) }],
      'POST user-contracts/specify-auto-renew-contract-id': () => {
        // The connection is lost at once, but the service sets the contract 14 seconds later. Six
        // seconds pass in confirm and six more below: at 12 nothing is set and the text still
        // reads 'false'. Eight more make 20, and by then a read shows contract 112.
        setTimeout(() => {
          details = { autoRenewContractId: 112 };
        }, 14_000);
        return lostConnection();
      },
    });
    // Only the lost request so far: the coupon must wait until the contract is known to be set.
    expect(calls).toHaveLength(1);
    await pass(6000);
    expect(screen.getByText('false')).toBeOnTheScreen();
    await pass(8000);
    await pass(1000);
    expect(screen.getByText(/"createdUserContract"/)).toBeOnTheScreen();
    // Once, and for contract 3. The mock shows it, as the snapshot in calls was taken long before.
    expect(setCoupon.mock.calls).toEqual([[{ userContractId: 3, userCouponIdForAutoRenew: 4 }]]);
  });

  test('is bought at once after an old rent, also when that was ended by an earlier try', async () => {
    const ending = { ...owning(true), 'POST user-contracts/terminate/3': { terminatedUserContract: {} } };
    const calls = await confirm(upgrade(planOf({ deprecated: true })), ending);
    // The old contract ends first and the new one is bought after it.
    expect(calls).toEqual([['POST user-contracts/terminate/3', { ignoreLiquidatedDamages: true }], buy]);
    screen.unmount();
    // The state after a try that ended the old rent but bought nothing: no current contract, no
    // running plan, and contract 3 inactive. What remains is the purchase, without a second
    // termination.
    const laterInfo = { ...paymentInfo, currentUserContract: null as never };
    expect(await confirm(upgrade(null, laterInfo), owning(false))).toEqual([buy]);
  });

  test('an old rent that could not be ended is not put down to the card', async () => {
    const calls = await confirm(upgrade(planOf({ deprecated: true })), {
      ...owning(true),
      'POST user-contracts/terminate/3': { error: 'NOT_ALLOWED' },
    });
    // The termination is the only call: its refusal stops the run before the purchase. The error
    // carries isContractKept, which tells this apart from a card that was refused.
    expect(calls).toHaveLength(1);
    expect(screen.getByText(/"isContractKept":true/)).toBeOnTheScreen();
  });

  test('while an old rent may still be ending, no plan is sold', async () => {
    // The termination gets no answer, so it may still take effect. The first page stops after that
    // one call, and a new page with the ordinary purchase sends nothing either: the wait outlasts
    // the page it began on.
    const answers = { ...owning(true), 'POST user-contracts/terminate/3': lostConnection() };
    expect(await confirm(upgrade(planOf({ deprecated: true })), answers)).toHaveLength(1);
    screen.unmount();
    expect(await confirm(usePurchase, answers)).toEqual([]);
  });

  // With {} the next contract would be noted, with deprecated the old rent would be ended. Neither
  // may happen before the service has allowed the purchase.
  test.each([{}, { deprecated: true }])('is not touched where the rider may not buy the plan: %j', async (old) => {
    const refused = { 'GET contracts/can-purchase/112': { canPurchase: false, reasons: ['OVER_PURCHASE_LIMIT'] } };
    expect(await confirm(upgrade(planOf(old)), { ...owning(true), ...refused })).toEqual([]);
    expect(screen.getByText(/OVER_PURCHASE_LIMIT/)).toBeOnTheScreen();
  });

  test('a check that is refused is not taken for a refused card', async () => {
    // Here the check itself fails instead of answering canPurchase: false. The error shown has
    // that flag added, which marks it as coming from the check.
    const answers = { 'GET contracts/can-purchase/112': { error: 'CONTRACT_NOT_FOUND' } };
    expect(await confirm(upgrade(planOf({ deprecated: true })), answers)).toEqual([]);
    expect(screen.getByText('{"error":"CONTRACT_NOT_FOUND","canPurchase":false}')).toBeOnTheScreen();
  });
});

test('during a pause the coupon is noted with it, and no renewal begins', async () => {
  // The moment in ts must survive: the note is written again with the coupon added and the rest
  // unchanged. The comparison is of strings, so the order of the keys counts as well.
  const pause = { contractId: 112, ts: 1_800_000_000_000 };
  expect(await confirm(useCoupon, meta('resume_contract', JSON.stringify(pause)))).toEqual([
    [
      'POST user-meta/save-self',
      { metaKey: 'resume_contract', metaValue: JSON.stringify({ contractId: 112, userCouponId: 4, ts: pause.ts }) },
    ],
  ]);
  // The checkout ends in a success that names contract 112, although nothing was bought.
  expect(screen.getByText(/"contractId":112,"details"/)).toBeOnTheScreen();
});

test('the coupon for a renewal names the contract that renews, which the rider must be allowed to buy', async () => {
  // Its details name no contract for the renewal, so 112 is to renew as itself. That has to be
  // specified before the coupon can be set, which is why two calls are expected below.
  const running = { id: 3, contractId: 112, isActive: true, details: '{}', activateLogs: '[]' };
  const activatedUserRidePlan = { id: 7, userContractId: 3, endDate: '2999-01-01', ridePlan: { id: 2, details: '{}' } };
  const effect = { activeUserContract: [running], runningUserContract: [running], activatedUserRidePlan };
  const answers = {
    'GET user-contracts/self': [running],
    'GET user-contracts/take-self-effect': effect,
    'GET ride-plans': [{ id: 2, details: '{}' }],
  };
  const refused = { 'GET contracts/can-purchase/112': { canPurchase: false, reasons: ['OVER_PURCHASE_LIMIT'] } };
  // Refused first: neither the renewal nor the coupon may be written. The same press with the
  // default permission then sends both.
  expect(await confirm(useCoupon, { ...answers, ...refused })).toEqual([]);
  screen.unmount();
  expect(await confirm(useCoupon, answers)).toEqual([
    ['POST user-contracts/specify-auto-renew-contract-id', { userContractId: 3, autoRenewContractId: 112 }],
    ['POST user-contracts/set-user-coupon-id-for-auto-renew', { userContractId: 3, userCouponIdForAutoRenew: 4 }],
  ]);
});
