/*
 * Works out what a ride costs and takes the payment, by card or by LINE Pay. The app first asks
 * for the bill, which notes the coupon and the time of billing on the ride; the checkout then
 * prices that same ride and settles it. A card settles at once, while LINE Pay opens a trade that
 * settles later through a callback, unless there is nothing to pay.
 */
import type { MachineType } from '@/models/records/machine';
import type { CheckoutReply, CheckoutRequest, PaymentRecordRecord } from '@/models/records/payment';
import type { EstimatedBillReply, RideBill } from '@/models/records/rideBill';
import { bodyOf, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { billOf, NO_COUPON } from '../riders/billing';
import { isRefusedCard, openTrade, priceOfRide, refused, rideToPay, settleRide, tradeRow } from '../riders/payments';
import { billedRide, isSettled } from '../riders/rides';

/** Bills of rides, and paying them. */
export const checkout = subject();

/**
 * A missing or unreadable number becomes NaN, and NaN and 0 both fall back to NO_COUPON.
 */
const couponIn = (c: ServiceContext) => Number(c.req.query('userCouponId')) || NO_COUPON;

const bill = (c: ServiceContext) => {
  const rider = signedIn(c);
  const ride = billedRide(rider);
  if (!ride) throw new Refusal('NO_RENTAL_LOG');
  // A settled ride keeps the bill it was paid by, and later requests can't change its coupon.
  if (ride.bill && isSettled(ride)) return c.json(ride.bill);
  // The payment names no coupon: it takes the one of the last bill.
  ride.userCouponId = couponIn(c);
  // While the ride runs, each request moves the time of billing to now; once it has ended, the
  // time stays put.
  if (!ride.endedAt) ride.billedAt = Date.now();
  const current = billOf(c.get('world'), rider, ride, { endedAt: ride.billedAt });
  // The bill of a running ride is still growing, so it is answered but not kept.
  if (ride.endedAt) ride.bill = current;
  return c.json(current satisfies RideBill);
};
checkout.get('/scooters-infos/bill', bill);
checkout.get('/vehicles-infos/bill', bill);
// Unlike the bill above, this writes nothing on the ride: the coupon and the end time are passed
// along for one calculation.
checkout.get('/scooters-infos/estimate-bill', (c) => {
  const rider = signedIn(c);
  const ride = billedRide(rider);
  const reply: EstimatedBillReply = ride
    ? billOf(c.get('world'), rider, ride, {
        endedAt: Number(c.req.query('lastRentalEndedAtForCalculationMillis')) || undefined,
        userCouponId: couponIn(c),
      })
    : { error: 'NO_RENTAL_LOG' };
  return c.json(reply);
});

/**
 * Takes the type of machine first, so that both routes share one handler.
 */
const payByCard = (type: MachineType) => async (c: ServiceContext) => {
  const rider = signedIn(c);
  const request = await bodyOf<CheckoutRequest>(c);
  const ride = rideToPay(rider, type, request);
  // rideToPay gives either a ride or a ready answer that says why not; the member isPaid tells
  // them apart.
  if (!('isPaid' in ride)) return c.json(ride);
  const card = rider.cards.find(({ id }) => id === request.selectedCard);
  const price = priceOfRide(c.get('world'), rider, ride, request);
  // A ride that costs nothing needs no card, so both checks apply only above 0. They come before
  // settling, so a refusal leaves the ride unpaid.
  if (price.amount > 0 && !card) return c.json(refused('CARD_NOT_FOUND'));
  if (price.amount > 0 && isRefusedCard(card)) return c.json(refused('PAYMENT_FAILED', '交易失敗，請洽發卡銀行'));
  const result = settleRide(c.get('world'), rider, ride, request, price, 'creditCard');
  return c.json({ success: true, result } satisfies CheckoutReply);
};
checkout.post('/scooters-infos/checkout-with-creditcard', payByCard('SCOOTER'));
checkout.post('/vehicles-infos/checkout', payByCard('VEHICLE'));

checkout.post('/scooters-infos/checkout-with-line-pay', async (c) => {
  const world = c.get('world');
  const rider = signedIn(c);
  const request = await bodyOf<CheckoutRequest>(c);
  const ride = rideToPay(rider, 'SCOOTER', request);
  if (!('isPaid' in ride)) return c.json(ride);
  const price = priceOfRide(world, rider, ride, request);
  const { amount, pointsToDeduct } = price;
  // With nothing to pay there is no trade to open, and the ride is settled straight away.
  if (amount === 0) {
    const result = settleRide(world, rider, ride, request, price, 'linePay');
    return c.json({ success: true, result } satisfies CheckoutReply);
  }
  const { tradeId } = openTrade(world, rider, {
    tradeType: 'Ride',
    amount,
    redirectUrl: request.frontendRedirectUrl,
    details: { scooterRentalLogId: ride.id },
    // Asked anew whenever it is called, so a ride settled by card in the meantime closes the trade
    // too.
    isOpen: () => !isSettled(ride),
    // Uses the price worked out above, so the rider pays the amount the trade was opened with.
    settle: () => void settleRide(world, rider, ride, request, price, 'linePay'),
  });
  const payment_url = `${worldAddress(c)}web/line-pay/${tradeId}`;
  return c.json({
    success: true,
    result: { amount, pointsToDeduct, rec_trade_id: tradeId, payment_url },
  } satisfies CheckoutReply);
});
checkout.get('/payment-records/self/:tradeId', (c) => {
  const trade = signedIn(c).trades.find(({ tradeId }) => tradeId === c.req.param('tradeId'));
  // An unknown trade, or one of another rider, gets an empty body rather than an error.
  return trade ? c.json(tradeRow(trade) satisfies PaymentRecordRecord) : c.body('');
});
