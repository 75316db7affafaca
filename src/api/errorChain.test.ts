import { QueryClient } from '@tanstack/react-query';
import { User } from '@/models/user';
import { useUserStore } from '@/stores/userStore';
import { captureMessageToSentry } from '@/utils/crashReport';
import { onQueryAndMutationError, setInternalErrorOpener, setNetworkTimeoutOpener } from './errorChain';

jest.mock('@/utils/crashReport', () => ({ captureMessageToSentry: jest.fn() }));

const queryClient = new QueryClient();
// What it holds would keep a timer running, and jest from ending.
afterAll(() => queryClient.clear());
const opened: string[] = [];
setNetworkTimeoutOpener(() => opened.push('timeout'));
setInternalErrorOpener(() => opened.push('internal'));

const request = (url: string) => ({ url, method: 'post', data: '{}' });
const timeout = { message: 'timeout of 15000ms exceeded', code: 'ECONNABORTED' };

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
  opened.length = 0;
  jest.mocked(captureMessageToSentry).mockClear();
  onQueryAndMutationError({ error, queryClient });
  expect(opened).toEqual(shown);
  expect(jest.mocked(captureMessageToSentry).mock.calls[0]?.[0] ?? null).toBe(reported);
});

test('a session that is refused leaves a visitor behind', () => {
  useUserStore.setState({ user: new User({ id: 7, auth: { accountId: 7, accessToken: 't' } }) });
  onQueryAndMutationError({ error: { statusCode: 401, message: 'Unauthorized' }, queryClient });
  expect(useUserStore.getState().user.isLogin).toBe(false);
  expect(queryClient.getQueryData(['user', 'profile'])).toBeNull();
});
