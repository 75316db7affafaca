/*
 * Feeds nestApi two unusable replies, then an empty list, and expects the fourth call to repeat
 * that list from the cache.
 */
import { fakeService } from '@/testing/fakeService';
import { nestApi } from './nestApi';

test('the list of plans is asked for until one has come, even an empty one', async () => {
  const replies = ['', {}, [], [{ id: 1 }]];
  fakeService({ 'GET ride-plans': () => replies.shift() });
  for (const expected of ['', {}, [], []]) expect((await nestApi.getRidePlans()).data).toEqual(expected);
});
