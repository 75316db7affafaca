/*
 * Sends one failure at a time through the rules and checks which dialog opens and which message is
 * reported, with recording openers and a mocked reporter in place of the real ones.
 */
import { captureMessageToSentry } from '@/utils/crashReport';
import { onQueryAndMutationError, setInternalErrorOpener, setNetworkTimeoutOpener } from './errorChain';

// Jest lifts this above the imports, so the chain already loads the mock.
jest.mock('@/utils/crashReport', () => ({ captureMessageToSentry: jest.fn() }));

const opened: string[] = [];
setNetworkTimeoutOpener(() => opened.push('timeout'));
setInternalErrorOpener(() => opened.push('internal'));

/**
 * The double slashes in the addresses below are what `describe` yields for a path with a leading
 * slash; the rules look for a part of the address, so they match either way.
 */
const request = (url: string) => ({ url, method: 'post', data: '{}' });
const timeout = { message: 'timeout of 15000ms exceeded', code: 'ECONNABORTED' };

// Several rows fit two rules and so pin their order: a timed-out return must meet the silent paths
// before the time-out rule, which would open a dialog.
test.each([
  ['a time-out', timeout, ['timeout'], 'Network Timeout'],
  ['a time-out of a return', { ...timeout, originalRequest: request('https://x//scooters-infos/return') }, [], null],
  [
    'a return photo',
    { statusCode: 500, message: 'x', originalRequest: request('https://x//account-rental-images/upload/?type=1') },
    [],
    null,
  ],
  [
    'a payment without an answer',
    { ...timeout, originalRequest: request('https://x//contracts/purchase-with-creditcard/112') },
    [],
    'Unanswered payment: timeout of 15000ms exceeded',
  ],
  [
    'old bills that may have been paid',
    { ...timeout, originalRequest: request('https://x//user-contracts/pay-unpaid-bill-by-user') },
    [],
    'Unanswered payment: timeout of 15000ms exceeded',
  ],
  ['a server fault that says Unauthorized', { statusCode: 500, message: 'Unauthorized' }, ['internal'], 'Unauthorized'],
  ['a plain refusal', { statusCode: 400, message: 'BOOKED' }, [], null],
  ['no connection', { message: 'Network Error', code: 'ERR_NETWORK' }, [], null],
  ['nothing', undefined, [], null],
])('%s', (_, error, shown, reported) => {
  // Emptied in place, because the openers hold this same array.
  opened.length = 0;
  jest.mocked(captureMessageToSentry).mockClear();
  onQueryAndMutationError({ error });
  expect(opened).toEqual(shown);
  expect(jest.mocked(captureMessageToSentry).mock.calls[0]?.[0] ?? null).toBe(reported);
});
