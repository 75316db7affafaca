/*
 * Sends each kind of failure first through the error chain and then to `tellRider`, and checks
 * what the rider gets to see. Both dialogs and the toast write into one list, so a failure told by
 * both sides would appear twice, and one told by neither would leave it empty.
 */
import { onQueryAndMutationError, setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { ErrorRecord, RiderLeft, UNHANDLED } from '@/api/errorRecord';
import { Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { useToastStore } from '@/stores/toastStore';
import { tellRider } from './tellRider';

jest.mock('@/utils/crashReport', () => ({ captureMessageToSentry: jest.fn() }));

const told: string[] = [];
setNetworkTimeoutOpener(() => told.push('time-out dialog'));
setInternalErrorOpener(() => told.push('failure dialog'));
useToastStore.setState({ toastInstance: { current: { show: (text) => told.push(text) } } });
// Emptied in place, because the openers and the toast hold on to this very array.
beforeEach(() => {
  told.length = 0;
});

/**
 * Makes a new error for each row: `hasChainTold` is asked about the object itself, so a shared one
 * could count as told already.
 */
const timeout = () => ({ message: 'timeout of 15000ms exceeded', code: 'ECONNABORTED' });
const UNKNOWN = '未知錯誤，請聯繫客服';

// Each failure passes the error chain first, as it does in the app.
test.each<[string, object, string[]]>([
  ['a refusal', { statusCode: 400, message: 'VALIDATION_FAILED' }, ['手機驗證碼輸入錯誤，請重新輸入驗證碼。']],
  ['a refusal without a text', new ErrorRecord({ error: 'SOLD_OUT' }), [UNKNOWN]],
  ['a fault that the service tells of', new ErrorRecord({ error: UNHANDLED }), ['failure dialog']],
  ['an error of the app', new TypeError('x is not a function'), [UNKNOWN]],
  ['a lost connection', { message: 'Network Error' }, ['唉呀，網路好像不太穩定\n請您檢查網路是否正常']],
  ['a time-out', timeout(), ['time-out dialog']],
  ['a time-out behind a general error', new ErrorRecord({}, { cause: timeout() }), ['time-out dialog']],
  ['a write that was looked for in vain', new Unconfirmed(timeout()), ['time-out dialog']],
  ['a write that may still be done', new Unconfirmed(), ['尚未確認結果，請稍後再查詢，請勿重複操作。']],
  ['a broken service', { statusCode: 500, message: 'x' }, ['failure dialog']],
  ['a service out of reach', { statusCode: 502, message: 'x' }, ['failure dialog']],
  [
    'a return that the chain leaves to its screen',
    {
      statusCode: 500,
      message: 'x',
      originalRequest: { url: 'https://x/scooters-infos/return', method: '', data: '' },
    },
    ['failure dialog'],
  ],
  ['a write that was given up', new RiderLeft(), []],
])('%s is told once', (_, error, words) => {
  // The order matters: `tellRider` stays silent about what the chain has told, so it must come
  // second.
  onQueryAndMutationError({ error });
  tellRider(error);
  expect(told).toEqual(words);
});
