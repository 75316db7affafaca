/*
 * Runs the real endpoint rows and clients, interceptors included, against adapters that stand in
 * for the network. `answer` sets the next reply and keeps the last request in `sent`, so a test
 * calls it before the endpoint and then reads either the request or the failure. The upload to the
 * help desk goes through the global axios instead, and gets an adapter of its own.
 */
import axios, { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios';
import { EnvConfig } from '@/constants/environment';
import { secureStorage } from '@/platform/secureStorage';
import { AccessTokenManager } from './accessToken';
import { accountApi } from './accountApi';
import { apiInstances, zendeskInstance } from './clients';
import type { RequestError } from './errorRecord';
import { nestApi } from './nestApi';

const { nestInstance } = apiInstances;
const HOST = 'https://service.example';
// The clients look up their host at each request, so a value set after the import still counts.
EnvConfig.NEST_API_HOST = HOST;
EnvConfig.ZENDESK_API_HOST = 'https://desk.example';

let sent: InternalAxiosRequestConfig;

function answer({ status = 200, data = {} as unknown } = {}) {
  const adapter = async (config: InternalAxiosRequestConfig): Promise<AxiosResponse> => {
    sent = config;
    const response = { status, data, statusText: '', headers: {}, config };
    if (status < 300) return response;
    // Axios leaves the status check to the adapter, so a refusal has to be thrown here, with its
    // response attached for `rejectWithRecord` to read.
    throw new AxiosError(`Request failed with status code ${status}`, 'ERR_BAD_REQUEST', config, null, response);
  };
  nestInstance.defaults.adapter = adapter;
  zendeskInstance.defaults.adapter = adapter;
}

/**
 * A call that succeeds gives undefined, so a missing failure breaks the expectation instead of
 * passing unnoticed.
 */
const failureOf = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error: RequestError) => error,
  );

// The plus sign shows whether the token is escaped: bare in a query it could be read as a space.
beforeEach(() => new AccessTokenManager().set('t+1'));

test('every request carries the token twice, beside what its address already asks for', async () => {
  answer();
  await nestApi.uploadAccountRentalImage(new FormData(), 'SCOOTER', 'after');
  expect(sent.headers.get('Authorization')).toBe('t+1');
  expect(nestInstance.getUri(sent)).toBe(
    `${HOST}/account-rental-images/upload/?type=SCOOTER&when=after&access_token=t%2B1`,
  );
});

test('a token that can not be read holds up no request', async () => {
  answer();
  // Fails one read only, the one in `addToken`; the token was stored before the spy was set.
  jest.spyOn(secureStorage, 'getItem').mockRejectedValueOnce(new Error('locked'));
  await accountApi.getTerms();
  expect(sent.headers.get('Authorization')).toBeUndefined();
});

// A 401 or 403 without a `statusCode` in its body becomes 502; with one, the status stays. The
// rows with status 200 are rejected by `refuseUnreadable`, which gives 500.
test.each([
  ['a refusal keeps its fields', 400, { statusCode: 400, message: 'BUSY' }, { statusCode: 400, message: 'BUSY' }],
  ['an error page still tells its status', 502, '<html>Bad gateway</html>', { statusCode: 502 }],
  ["a firewall's page says nothing of the rider", 403, '<html>Forbidden</html>', { statusCode: 502 }],
  ['nor does its record', 401, { message: 'Forbidden' }, { statusCode: 502, message: 'Forbidden' }],
  ['the service does', 403, { statusCode: 403, message: 'Forbidden' }, { statusCode: 403, message: 'Forbidden' }],
  ['a page in place of data is a failure', 200, '\n<script>location = "/wifi"</script>', { statusCode: 500 }],
  ['so is half a record', 200, '{"success":tr', { statusCode: 500 }],
  ['and half a list', 200, '[{"id":1},{"i', { statusCode: 500 }],
])('%s', async (_, status, data, expected) => {
  answer({ status, data });
  const error = await failureOf(accountApi.requireEmailForLogin({ email: 'a@b.tw' }));
  expect(error).toMatchObject({
    ...expected,
    originalRequest: {
      url: `${HOST}/accounts/require-email-verification-for-login`,
      method: 'post',
      data: '{"email":"a@b.tw"}',
    },
  });
});

test.each(['OK', ''])('the reply %j is one', async (data) => {
  answer({ data });
  expect((await accountApi.getTerms()).data).toBe(data);
});

// `at` has already written the space as %20, and no `access_token` follows it.
test('the help desk sees no token of the rider, and its failures stay as they are', async () => {
  answer({ status: 500 });
  const error = await failureOf(accountApi.getZendeskArticlesByLabel('a b'));
  expect(error).toBeInstanceOf(AxiosError);
  expect(error?.originalRequest).toBeUndefined();
  expect(zendeskInstance.getUri(sent)).toBe('https://desk.example/help_center/articles/search.json?label_names=a%20b');
});

test('an upload to the help desk may take long, but not stand still for a minute', async () => {
  jest.useFakeTimers();
  let upload: InternalAxiosRequestConfig | undefined;
  axios.defaults.adapter = (config) => {
    upload = config;
    // Never answers, so only the abort signal can end the upload.
    return new Promise((_, reject) => config.signal?.addEventListener?.('abort', () => reject(new Error('stalled'))));
  };
  const end = jest.fn();
  accountApi.uploadAttachmentToZendesk({ filename: 'a.jpg', file: new ArrayBuffer(1) }).catch(end);
  await jest.advanceTimersByTimeAsync(50_000);
  // Progress at 50 s starts the minute anew: at 100 s only 50 s were silent, at 110 s the full 60.
  upload?.onUploadProgress?.({ loaded: 1 } as never);
  await jest.advanceTimersByTimeAsync(50_000);
  expect(end).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(10_000);
  expect(end).toHaveBeenCalled();
  jest.useRealTimers();
});
