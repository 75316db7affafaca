/*
 * Sells contracts and top-ups, ends contracts, collects unpaid sums and sets up renewals for the
 * signed-in rider. A purchase first looks for a refusal, then either charges the selected card at
 * once or opens a trade whose settle callback does that work later. Both ways to pay share the
 * same helpers, and estimates use the same pricing without a charge. The handlers change the
 * rider's contracts, coupons and plan in place. Unknown contracts and top-ups throw a Refusal,
 * while refused purchases and payments are replies with an error field.
 */
import type { ErrorReply } from '@/models/records/account';
import type {
  CanPurchaseReply,
  ContractRecord,
  EffectContractReply,
  EstimateContractReply,
  EstimateTopUpReply,
  LiquidatedDamagesReply,
  PayUnpaidContractReply,
  PurchaseByLinePayReply,
  PurchaseContractReply,
  PurchaseOptions,
  TerminationOptions,
  TerminationReply,
  TopUpByLinePayReply,
  TopUpOption,
  TopUpReply,
  UserContractRecord,
} from '@/models/records/contract';
import type { RidePlanRecord } from '@/models/records/plan';
import { coupons } from '../catalogue/coupons';
import { contractById, contractDetails, contracts, ridePlans } from '../catalogue/plans';
import { bodyOf, numberParam, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import {
  addContract,
  contractRow,
  draftContract,
  dueInstalments,
  effectOf,
  hasPlanThatStays,
  isUnpaid,
  noteCharge,
  type OwnedContract,
  purchaseLimit,
  runningAllowance,
  terminateContract,
  unpaidExtraRides,
} from '../riders/contracts';
import { usableCoupon } from '../riders/coupons';
import { charge, isRefusedCard, openTrade } from '../riders/payments';
import type { Rider } from '../riders/rider';
import { runningRide } from '../riders/rides';
import type { World } from '../world';

export const plans = subject();

/**
 * Gives undefined when no card is selected or the selected id is no longer among the cards.
 */
const selectedCard = ({ cards, account }: Rider) => cards.find(({ id }) => id === account.selectedCreditCardId);
const mayPayByCard = (rider: Rider) => {
  const card = selectedCard(rider);
  // Having no card counts the same as having one that is refused.
  return !!card && !isRefusedCard(card);
};
/**
 * The price is the amount of the first entry alone, or 0 when there are no entries.
 */
const priceOf = ({ details }: OwnedContract) => details.activateDatas?.[0]?.amount ?? 0;
const ALREADY_TERMINATED = 'USER_CONTRACT_ALREADY_TERMINATED';
const COUPON_GONE = 'COUPON_NOT_FOUND';
/** Named, but spent or run out by now: the rider has agreed to the price with it. */
const isCouponGone = (rider: Rider, userCouponId: number | null | undefined) =>
  !!userCouponId && !usableCoupon(rider, userCouponId);

type LinePayOptions = PurchaseOptions & { frontendRedirectUrl?: string };

function catalogueContract(c: ServiceContext): ContractRecord {
  const contract = contractById(numberParam(c, 'contractId'));
  if (!contract) throw new Refusal('CONTRACT_NOT_FOUND');
  return contract;
}

function ownedContract(rider: Rider, id: number | undefined): OwnedContract {
  // Searches the rider's own contracts only, so an id that belongs to another rider is refused
  // just like an unknown one.
  const owned = rider.contracts.find((candidate) => candidate.id === id);
  if (!owned) throw new Refusal('USER_CONTRACT_NOT_FOUND');
  return owned;
}

plans.get('/contracts', (c) => c.json(contracts satisfies ContractRecord[]));
plans.get('/ride-plans', (c) => c.json(ridePlans satisfies RidePlanRecord[]));
plans.get('/user-contracts/take-self-effect', (c) => c.json(effectOf(signedIn(c)) satisfies EffectContractReply));
plans.get('/user-contracts/self', (c) => c.json(signedIn(c).contracts.map(contractRow) satisfies UserContractRecord[]));

const OVER_LIMIT = 'OVER_PURCHASE_LIMIT';

/** Why the rider can't buy it, if so: also what a purchase is told that comes a second time. */
function refusalOfPurchase(world: World, rider: Rider, contract: ContractRecord, { userCouponId }: PurchaseOptions) {
  // The first reason that holds is the one told: a rider who is over the limit and also renting
  // hears of the limit.
  if (purchaseLimit(world, rider, contract).isReached) return OVER_LIMIT;
  if (runningRide(rider)) return 'IS_RENTING';
  if (hasPlanThatStays(rider)) return 'ALREADY_BUY_RIDE_PLAN';
  return isCouponGone(rider, userCouponId) ? COUPON_GONE : null;
}

plans.get('/contracts/can-purchase/:contractId', (c) => {
  // Only the limit is judged here. A running ride, an existing plan or a spent coupon comes up at
  // the purchase itself.
  const { isReached, purchaseRecords } = purchaseLimit(c.get('world'), signedIn(c), catalogueContract(c));
  return c.json({
    canPurchase: !isReached,
    reasons: isReached ? [OVER_LIMIT] : [],
    purchaseRecords,
  } satisfies CanPurchaseReply);
});

plans.post('/contracts/estimate-purchase/:contractId', async (c) => {
  const options = await bodyOf<PurchaseOptions>(c);
  if (isCouponGone(signedIn(c), options.userCouponId))
    return c.json({ error: COUPON_GONE } satisfies EstimateContractReply);
  // The draft is turned into a row and dropped. It is neither added to the rider's contracts nor
  // charged.
  const draft = draftContract(c.get('world'), signedIn(c), catalogueContract(c), options);
  return c.json({ result: contractRow(draft) } satisfies EstimateContractReply);
});

plans.post('/contracts/purchase-with-creditcard/:contractId', async (c) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const contract = catalogueContract(c);
  const options = await bodyOf<PurchaseOptions>(c);
  const refusal = refusalOfPurchase(world, rider, contract, options);
  if (refusal) return c.json({ error: refusal } satisfies PurchaseContractReply);
  // Tested before the draft is added, so a missing or refused card leaves no contract behind.
  if (!mayPayByCard(rider)) return c.json({ error: 'PAYMENT_FAILED' } satisfies PurchaseContractReply);
  const owned = draftContract(world, rider, contract, options);
  addContract(rider, owned);
  charge(rider, { what: 'contract', id: owned.id, amount: priceOf(owned), payType: 'creditCard' });
  return c.json({ success: true, createdUserContract: contractRow(owned) } satisfies PurchaseContractReply);
});

plans.post('/contracts/purchase-with-line-pay/:contractId', async (c) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const contract = catalogueContract(c);
  // The redirect address and prime are split off, so options holds just the choices of the
  // purchase, which the callbacks below use again.
  const { frontendRedirectUrl, prime: _, ...options } = await bodyOf<LinePayOptions & { prime?: string }>(c);
  const refusal = refusalOfPurchase(world, rider, contract, options);
  if (refusal) return c.json({ error: refusal } satisfies PurchaseByLinePayReply);
  // This draft only prices the trade. The contract that the rider gets is drafted in settle.
  const amount = priceOf(draftContract(world, rider, contract, options));
  const { tradeId } = openTrade(world, rider, {
    tradeType: 'Purchase',
    tradeCategory: 'CONTRACT',
    amount,
    redirectUrl: frontendRedirectUrl,
    // Looks at the rider's state again at each call, since a ride, another purchase or a used
    // coupon may have come in between. Without it a trade could be settled that would now be
    // refused.
    isOpen: () => !refusalOfPurchase(world, rider, contract, options),
    // Drafts the contract anew but charges the amount fixed when the trade was opened, so the
    // rider pays the sum first asked for.
    settle: () => {
      const owned = draftContract(world, rider, contract, options);
      // draftContract isn't told how the contract is paid, so the method is set here before the
      // contract is added.
      owned.details.paymentMethod = 'linePay';
      addContract(rider, owned);
      charge(rider, { what: 'contract', id: owned.id, amount, payType: 'linePay' });
      return { userContractId: owned.id };
    },
  });
  const payment_url = `${worldAddress(c)}web/line-pay/${tradeId}`;
  return c.json({ success: true, rec_trade_id: tradeId, payment_url } satisfies PurchaseByLinePayReply);
});

/**
 * Gathers what a top-up needs from the path and the coupon: the rider, the contract, the coupon
 * held and the option at its final price. It changes nothing, so estimates and purchases can both
 * call it.
 */
function topUpOf(c: ServiceContext, userCouponId?: number | null) {
  const rider = signedIn(c);
  const owned = ownedContract(rider, numberParam(c, 'userContractId'));
  const contract = contractById(owned.contractId);
  // Options come from the catalogue's contract. If that contract is gone or offers no top-ups, the
  // result is the same refusal as for an unknown option.
  const option = (contract && contractDetails(contract).topUp)?.find(({ id }) => id === numberParam(c, 'topUpId'));
  if (!option) throw new Refusal('TOP_UP_NOT_FOUND');
  // A coupon that can't be used leaves the full price here. The callers turn that case away
  // through isCouponGone.
  const held = usableCoupon(rider, userCouponId);
  const discount = JSON.parse(String(coupons.find(({ id }) => id === held?.couponId)?.discount ?? '{}'));
  // The factor applies before the fixed reduction, and rounding comes last. A price of 100 with a
  // factor of 0.9 and a reduction of 10 gives 80; without a coupon it stays 100.
  const price = Math.round(option.price * (discount.totalPriceDiscount ?? 1) - (discount.reducedPrice ?? 0));
  // The option is copied with its new price, so the catalogue keeps the original one for the next
  // rider.
  return { rider, owned, held, option: { ...option, price } as TopUpOption };
}

/** Minutes go to the plan that runs. */
function refusalOfTopUp({ rider, owned }: ReturnType<typeof topUpOf>, userCouponId?: number | null) {
  // This also holds when no allowance runs at all, because undefined differs from the contract's
  // id.
  if (runningAllowance(rider)?.userContractId !== owned.id) return ALREADY_TERMINATED;
  return isCouponGone(rider, userCouponId) ? COUPON_GONE : null;
}

/**
 * Logs the payment and the added minutes under one time, uses up the coupon, raises the plan's
 * minutes and charges. It tests nothing itself, so callers must rule out a refusal and a bad card
 * first.
 */
function topUp({ rider, owned, held, option }: ReturnType<typeof topUpOf>, payType: 'creditCard' | 'linePay') {
  const { minutes, price } = option;
  const date = new Date().toISOString();
  const payForTopUp = { minutes, price, date, paymentSuccess: true };
  const addRemainingMinutes = { addedDate: date, minutesAdded: minutes, description: 'topUp' };
  owned.activateLogs.push({ payForTopUp }, { addRemainingMinutes });
  if (held) held.isApplied = true;
  // The plan is replaced by a copy instead of being changed. An unknown remainder counts as 0, so
  // adding 30 minutes to it gives 30.
  if (rider.plan) rider.plan = { ...rider.plan, remainingMinutes: (rider.plan.remainingMinutes ?? 0) + minutes };
  charge(rider, { what: 'topUp', id: owned.id, amount: price, payType });
  return payForTopUp;
}

plans.post('/user-contracts/estimate-top-up/:userContractId/:topUpId', async (c) => {
  const { userCouponId } = await bodyOf<PurchaseOptions>(c);
  if (isCouponGone(signedIn(c), userCouponId)) return c.json({ error: COUPON_GONE } satisfies EstimateTopUpReply);
  return c.json({ estimatedResult: topUpOf(c, userCouponId).option } satisfies EstimateTopUpReply);
});
plans.post('/user-contracts/top-up-with-creditcard/:userContractId/:topUpId', async (c) => {
  const { userCouponId } = await bodyOf<PurchaseOptions>(c);
  const chosen = topUpOf(c, userCouponId);
  const refusal = refusalOfTopUp(chosen, userCouponId);
  if (refusal) return c.json({ error: refusal } satisfies TopUpReply);
  if (!mayPayByCard(chosen.rider)) return c.json({ error: 'PAYMENT_FAILED' } satisfies TopUpReply);
  const payForTopUp = topUp(chosen, 'creditCard');
  // The plan is read after topUp has replaced it, so the reply carries the new minutes.
  return c.json({
    payForTopUp: { payForTopUp },
    updatedUserRidePlan: chosen.rider.plan ?? undefined,
  } satisfies TopUpReply);
});
plans.post('/user-contracts/top-up-with-line-pay/:userContractId/:topUpId', async (c) => {
  const { userCouponId, frontendRedirectUrl } = await bodyOf<LinePayOptions>(c);
  const chosen = topUpOf(c, userCouponId);
  const refusal = refusalOfTopUp(chosen, userCouponId);
  if (refusal) return c.json({ error: refusal } satisfies TopUpByLinePayReply);
  const { price, minutes } = chosen.option;
  const { tradeId } = openTrade(c.get('world'), chosen.rider, {
    tradeType: 'TopUp',
    amount: price,
    redirectUrl: frontendRedirectUrl,
    details: { minutes, price },
    // The price in chosen stays as it was when the trade opened, while the running allowance and
    // the coupon are looked up again.
    isOpen: () => !refusalOfTopUp(chosen, userCouponId),
    // The result of topUp is dropped, so settle returns nothing, unlike a contract purchase, which
    // returns the new id.
    settle: () => void topUp(chosen, 'linePay'),
  });
  const paymentUrl = { rec_trade_id: tradeId, payment_url: `${worldAddress(c)}web/line-pay/${tradeId}` };
  return c.json({ success: true, paymentUrl } satisfies TopUpByLinePayReply);
});

/**
 * Counts 100 for each entry that is neither paid nor a gift. One paid entry, two unpaid ones and
 * an unpaid gift give 200.
 */
const damagesOf = ({ details }: OwnedContract) =>
  100 * (details.activateDatas?.filter(({ isPaid, isGift }) => !isPaid && !isGift) ?? []).length;

/** Charges the damages first. Without them paid the contract stands. */
plans.post('/user-contracts/terminate/:userContractId', async (c) => {
  const rider = signedIn(c);
  const owned = ownedContract(rider, numberParam(c, 'userContractId'));
  const { ignoreLiquidatedDamages, terminateUserRidePlan } = await bodyOf<TerminationOptions>(c);
  // An inactive contract is turned away before the damages are worked out, so asking again charges
  // nothing more.
  if (!owned.isActive) return c.json({ error: ALREADY_TERMINATED } satisfies TerminationReply);
  const damages = ignoreLiquidatedDamages ? 0 : damagesOf(owned);
  // The card matters only if there is something to pay: with damages of 0 a rider without a card
  // can still terminate.
  if (damages && !mayPayByCard(rider)) return c.json({ error: 'PAYMENT_FAILED' } satisfies TerminationReply);
  charge(rider, { what: 'damages', id: owned.id, amount: damages, payType: 'creditCard' });
  terminateContract(rider, owned, { terminateUserRidePlan });
  return c.json({ terminatedUserContract: contractRow(owned) } satisfies TerminationReply);
});
// Uses the same sum as the termination, so the rider is shown what would be charged, and changes
// nothing.
plans.get('/user-contracts/breach/:userContractId', (c) =>
  c.json({
    liquidatedDamages: damagesOf(ownedContract(signedIn(c), numberParam(c, 'userContractId'))),
  } satisfies LiquidatedDamagesReply),
);
// The rider is looked up for the sign-in alone. The expression yields the empty object, so no
// rider data is sent.
plans.post('/user-contracts/survey', (c) => c.json(signedIn(c) && {}));
plans.post('/user-contracts/notify-refund', (c) => c.json(signedIn(c) && {}));

/**
 * Shared by three addresses, each of which reads only its own part of it.
 */
type RenewalRequest = {
  id: number;
  userContractId: number;
  autoRenewContractId: number;
  userCouponIdForAutoRenew: number | null;
};
plans.post('/user-contracts/cancel-auto-renew', async (c) => {
  // This request names the contract in id, whereas the other two renewal requests use
  // userContractId.
  ownedContract(signedIn(c), (await bodyOf<RenewalRequest>(c)).id).details.autoRenewCanceled = true;
  return c.json({ success: true });
});
plans.post('/user-contracts/specify-auto-renew-contract-id', async (c) => {
  const { userContractId, autoRenewContractId } = await bodyOf<RenewalRequest>(c);
  const { isActive, details } = ownedContract(signedIn(c), userContractId);
  if (!isActive) return c.json({ error: ALREADY_TERMINATED } satisfies ErrorReply);
  // Whoever chooses what comes next wants it to renew: this alone takes a cancellation back.
  Object.assign(details, { autoRenewContractId, autoRenewCanceled: false });
  return c.json({} satisfies ErrorReply);
});
plans.post('/user-contracts/set-user-coupon-id-for-auto-renew', async (c) => {
  const { userContractId, userCouponIdForAutoRenew = null } = await bodyOf<RenewalRequest>(c);
  const rider = signedIn(c);
  const { isActive, details } = ownedContract(rider, userContractId);
  if (!isActive) return c.json({ error: ALREADY_TERMINATED } satisfies ErrorReply);
  // A null id passes this test, which lets the rider remove a coupon chosen earlier.
  if (isCouponGone(rider, userCouponIdForAutoRenew)) return c.json({ error: COUPON_GONE } satisfies ErrorReply);
  // Without an id the renewal has no coupon.
  details.userCouponIdForAutoRenew = userCouponIdForAutoRenew;
  return c.json({} satisfies ErrorReply);
});

plans.post('/user-contracts/do-self-contract-tasks', (c) => c.json(signedIn(c) && {}));

/** Charges what is due. A card that the bank refuses leaves it open, unless there is nothing to take from it. */
plans.post('/user-contracts/pay-unpaid-bill-by-user', (c) => {
  const rider = signedIn(c);
  // Without a selected card both values are undefined, and the bills below are then written
  // without card data.
  const { cardType, lastFour } = selectedCard(rider) ?? {};
  // Tells whether the sum counts as paid, and charges only in that case. A missing amount is
  // treated as 0.
  const pay = (what: 'instalment' | 'extraRides', id: number, amount = 0) => {
    const isPaid = amount === 0 || mayPayByCard(rider);
    if (isPaid) charge(rider, { what, id, amount, payType: 'creditCard' });
    return isPaid;
  };

  // The outcome is noted for each due instalment, refused ones included. Instalments are handled
  // before the extra rides, so their charges come first.
  const instalments = rider.contracts
    .filter(isUnpaid)
    .flatMap((owned) =>
      dueInstalments(owned).map((instalment) =>
        noteCharge(owned, instalment, { paymentSuccess: pay('instalment', owned.id, instalment.amount) }),
      ),
    );
  // Each contract gets one charge for all its unpaid rides. Costs of 10 and 15 and a ride without
  // a bill make 25.
  const extraRides = rider.contracts.flatMap((owned) => {
    const rides = unpaidExtraRides(rider, owned);
    // A contract with nothing open is left out of the reply.
    if (rides.length === 0) return [];
    const amount = rides.reduce((sum, { bill }) => sum + (bill?.rentalCost ?? 0), 0);
    // All rides of the contract are paid together or none is, as they share one charge.
    const paid = pay('extraRides', owned.id, amount) ? rides : [];
    const ids = paid.map(({ id }) => id);
    const payUnpaidContractRentalBill = { paidRentalLogs: ids, rentalLogCheckoutSuccess: ids, lastFour };
    // Only a successful payment is logged.
    if (paid.length) owned.activateLogs.push({ payUnpaidContractRentalBill });
    for (const ride of paid) {
      ride.isPaid = true;
      // Coins pay for rides that have a checkout of their own.
      ride.bill = { ...ride.bill, points: 0, payType: 'creditCard', cardType, lastFour };
    }
    // A refused payment is reported too, with empty id lists, so the caller can tell it from
    // having nothing to pay.
    return [{ payUnpaidContractRentalBill }];
  });
  return c.json({
    payUnpaidActivateDataResult: instalments,
    payUnpaidRentalLogResult: extraRides,
  } satisfies PayUnpaidContractReply);
});
