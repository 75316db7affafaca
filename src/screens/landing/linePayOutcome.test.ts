/*
 * Feeds payment records to linePayOutcome and checks which screen or notice comes out. A hand-made
 * reader takes the place of the service, and its reads note their order in a list that the whole
 * file shares. The last test looks at what the table's plan case wrote there, so it must run after
 * the table and can't run alone.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { PaymentRecordRecord } from '@/models/records/payment';
import { RentalLog } from '@/models/rentalLog';
import { linePayOutcome } from './linePayOutcome';
import { screen } from './outcomes';

const now = new Date(2026, 11, 22);
const ride = (fields: object) => new RentalLog({ id: 0, lastRentalStartedAt: now, ...fields });
const calls: string[] = [];
const read = {
  // Both rides bear the number 7, and the e-motorbike ride comes first on purpose: taking the
  // first match would show the wrong bill.
  rides: async () => [
    ride({ id: 7, ModemID: 'm' }),
    ride({ id: 7, scootersInfoId: 2, cost: 45, bill: '{"imei":"x"}' }),
  ],
  userContracts: async () => {
    calls.push('contracts');
    return [{ id: 3 }];
  },
  activatedUserRidePlan: async () => ({ id: 9 }),
  // The note is written before the throw, and the async function turns the throw into a rejection,
  // which linePayOutcome must swallow.
  endPause: async () => {
    calls.push('end pause');
    throw new Error('offline');
  },
  endReturn: async () => {
    throw new Error('offline');
  },
};
const record = (fields: Partial<PaymentRecordRecord>): PaymentRecordRecord => ({
  id: 1,
  tradeType: 'Ride',
  details: '{}',
  isSuccess: true,
  ...fields,
});

test.each([
  ['a trade that can’t be read, or isn’t booked yet', null, { kind: 'unpaid' }],
  ['an unpaid trade', record({ isSuccess: false }), { kind: 'unpaid' }],
  ['a ride', record({ details: '{"scooterRentalLogId":7}' }), { kind: 'screen', name: S.SUCCESSFUL_CHECKOUT_SCREEN }],
  [
    'a ride that is gone',
    record({ details: '{"scooterRentalLogId":8}' }),
    { kind: 'screen', name: S.DASHBOARD_SCREEN },
  ],
  [
    'a plan',
    record({ tradeType: 'Purchase', tradeCategory: 'CONTRACT', details: '{"userContractId":3}' }),
    { kind: 'screen', name: S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN },
  ],
  ['another purchase', record({ tradeType: 'Purchase' }), { kind: 'screen', name: S.DASHBOARD_SCREEN }],
  [
    'minutes',
    record({ tradeType: 'TopUp', details: '{"minutes":60,"price":99}' }),
    { kind: 'screen', name: S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN },
  ],
  ['anything else', record({ tradeType: 'Acquire' }), { kind: 'screen', name: S.DASHBOARD_SCREEN }],
])('%s', async (_, paid, expected) => {
  const outcome = await linePayOutcome(paid, read, now);
  // Compares the kind, and for screens the name. Spreading false adds no key, so an unpaid outcome
  // is just { kind: 'unpaid' }.
  expect({ kind: outcome.kind, ...(outcome.kind === 'screen' && { name: outcome.route.name }) }).toEqual(expected);
});

test('the receipt shows the bill of the scooter ride, not of an e-motorbike ride with its number', async () => {
  // The scooter ride's cost of 45 becomes the amount, and its bill text comes back as an object.
  const outcome = await linePayOutcome(record({ details: '{"scooterRentalLogId":7}' }), read, now);
  const ride = { rentalLogId: 7, machineType: 'SCOOTER' } as const;
  expect(outcome).toEqual(
    screen(S.SUCCESSFUL_CHECKOUT_SCREEN, { ...ride, bill: { imei: 'x' }, checkoutBill: { amount: 45 } }),
  );
});

test('a pause ends before the plan is read, and its failure keeps nobody from the receipt', () => {
  expect(calls.slice(0, 2)).toEqual(['end pause', 'contracts']);
});
