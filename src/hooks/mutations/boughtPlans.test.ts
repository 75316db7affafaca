import { subjectOf } from '@/models/checkout/subject';
import { fakeService } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { PLANS, useFinishBoughtPlans } from './boughtPlans';
import { paymentTries } from './paymentTries';

const END_PAUSE = 'DELETE user-meta/delete-self-by-key';
const HOUR_MS = 3_600_000;
const PAUSE = '[9,1]';

/** A paused rider has pressed "buy" so long ago, got no answer, and opens the app again. */
async function startAfter(hours: number, isBought: boolean, pause = '{"contractId":9,"ts":1}') {
  await signIn({ id: 7 });
  const sentAt = Date.now() - hours * HOUR_MS;
  const note = { group: PLANS, visit: '', bookedBefore: 1, ends: PAUSE };
  await paymentTries.keep({ ...note, id: 'a', subject: subjectOf.contract(3), sentAt });
  const { writes } = fakeService({
    'GET user-contracts/self': [{ id: isBought ? 2 : 1, contractId: 3, isActive: true, details: '{}' }],
    'GET contracts': [],
    'GET user-meta/get-self': [{ metaKey: 'resume_contract', metaValue: pause }],
  });
  const look = () => runMutation(useFinishBoughtPlans, undefined);
  return { look, endings: () => writes().filter((call) => call === END_PAUSE).length };
}

test.each([
  ['at once', 0],
  ['three days later', 72],
])('the pause ends with the purchase, once, found %s', async (_, hours) => {
  const { look, endings } = await startAfter(hours, true);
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
  const { look, endings } = await startAfter(72, true, '{"contractId":9,"ts":2}');
  await look();
  expect(endings()).toBe(0);
});

test.each([
  ['open', 0, true],
  ['over', 1, false],
])('what was not bought is %s after %i hours, and the pause stands', async (_, hours, isOpen) => {
  const { look, endings } = await startAfter(hours, false);
  expect((await look()).value).toEqual({ isBought: false, isOpen });
  expect(endings()).toBe(0);
});
