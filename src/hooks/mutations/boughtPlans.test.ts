import { subjectOf } from '@/models/checkout/subject';
import { fakeService } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { PLANS, useFinishBoughtPlans } from './boughtPlans';
import { paymentTries } from './paymentTries';

const END_PAUSE = 'DELETE user-meta/delete-self-by-key';
const HOUR_MS = 3_600_000;
const PAUSE = '[9,1]';

const BY_PURCHASE = { subject: subjectOf.contract(3), group: PLANS };
const BY_RENEWAL = { subject: subjectOf.renewal(3), group: subjectOf.renewal(3) };

/** A paused rider has pressed "buy" so long ago, got no answer, and opens the app again. */
async function startAfter(hours: number, isBought: boolean, by = BY_PURCHASE, pause = '{"contractId":9,"ts":1}') {
  await signIn({ id: 7 });
  const sentAt = Date.now() - hours * HOUR_MS;
  await paymentTries.keep({ ...by, id: 'a', visit: '', sentAt, bookedBefore: 1, ends: PAUSE });
  const running = { id: 1, details: JSON.stringify({ autoRenewContractId: 3, autoRenewCanceled: !isBought }) };
  const { writes } = fakeService({
    'GET user-contracts/self': [{ id: isBought ? 2 : 1, contractId: 3, isActive: true, details: '{}' }],
    'GET user-contracts/take-self-effect': { runningUserContract: [running] },
    'GET contracts': [],
    'GET user-meta/get-self': [{ metaKey: 'resume_contract', metaValue: pause }],
  });
  const look = () => runMutation(useFinishBoughtPlans, undefined);
  return { look, endings: () => writes().filter((call) => call === END_PAUSE).length };
}

test.each([
  ['purchase', 'at once', 0, BY_PURCHASE],
  ['purchase', 'three days later', 72, BY_PURCHASE],
  ['renewal', 'at once', 0, BY_RENEWAL],
])('the pause ends with the %s, once, found %s', async (_, _when, hours, by) => {
  const { look, endings } = await startAfter(hours, true, by);
  expect((await look()).value).toEqual({ isBought: true, isOpen: false });
  await look();
  expect(endings()).toBe(1);
  // Three days later it's no receipt any more.
  expect(await paymentTries.find()).toHaveLength(hours ? 0 : 1);
});

test('the pause ends though the rider has read his receipt, where that failed before', async () => {
  const { look, endings } = await startAfter(0, true);
  await paymentTries.endWith('a');
  expect(await paymentTries.find()).toEqual([]);
  await look();
  await look();
  expect(endings()).toBe(1);
});

test('a pause that was chosen since stays', async () => {
  const { look, endings } = await startAfter(72, true, BY_PURCHASE, '{"contractId":9,"ts":2}');
  await look();
  expect(endings()).toBe(0);
});

test.each([
  ['open', 0, true, BY_PURCHASE],
  ['over', 1, false, BY_PURCHASE],
  ['over', 1, false, BY_RENEWAL],
])('what was not bought is %s after %i hours, and the pause stands', async (_, hours, isOpen, by) => {
  const { look, endings } = await startAfter(hours, false, by);
  expect((await look()).value).toEqual({ isBought: false, isOpen });
  expect(endings()).toBe(0);
});
