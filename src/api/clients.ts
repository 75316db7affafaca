import axios, { type AxiosError, type AxiosInstance, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios';
import { EnvConfig, type SettingKey } from '@/constants/environment';
import { resolveHost } from '@/platform/hosts';
import { parseJsonText } from '@/utils/jsonText';
import { AccessTokenManager, isTokenReplaced, tokenChanges } from './accessToken';
import type { FailedRequest } from './errorRecord';

const TIMEOUT_MS = 15_000;

function client(host: SettingKey, headers: () => Record<string, string> = () => ({})) {
  const instance = axios.create({ timeout: TIMEOUT_MS });
  instance.interceptors.request.use((config) => {
    config.baseURL = resolveHost(EnvConfig[host] ?? '');
    for (const [name, value] of Object.entries(headers()))
      if (!config.headers.has(name)) config.headers.set(name, value);
    return config;
  });
  return instance;
}

async function addToken(config: InternalAxiosRequestConfig) {
  let token: string | null;
  try {
    token = await new AccessTokenManager().get();
  } catch {
    // The request goes out without a token, and the service decides what a visitor may have.
    return config;
  }
  if (token) {
    config.headers.set('Authorization', token);
    config.params = { ...config.params, access_token: token };
  }
  return config;
}

function describe({ baseURL, url, method, data }: InternalAxiosRequestConfig): FailedRequest {
  // The client has already written a JSON body as text.
  const body = typeof data === 'string' ? data : JSON.stringify(data ?? '{}');
  return { url: `${baseURL}/${url}`, method: method ?? 'get', data: body };
}

const isRecord = (body: unknown): body is Record<string, unknown> =>
  typeof body === 'object' && body !== null && !Array.isArray(body);

const BAD_GATEWAY = 502;
/** What the service says of the rider; in its own words the status stands once more. */
const REFUSING_RIDERS = [401, 403];

async function rejectWithRecord(failure: AxiosError) {
  const { config, response, message, code } = failure;
  const originalRequest = config && describe(config);
  if (!response) return Promise.reject({ message, code, originalRequest });
  const refusal = isRecord(response.data) ? response.data : {};
  // A firewall or a hotel's network has answered in the service's place, and knows nothing of riders.
  const isForeign = REFUSING_RIDERS.includes(response.status) && refusal.statusCode === undefined;
  // A proxy's error page has no fields of its own: its status must not pass unseen.
  const status = isForeign ? BAD_GATEWAY : response.status;
  const record = { statusCode: status, message, ...refusal, originalRequest };
  if (status !== 401 || !config) return Promise.reject(record);
  // A write doesn't wait: it may be the one that changes the token.
  if (config.method === 'get') await tokenChanges();
  const isLate = await isTokenReplaced(config.headers.get('Authorization'));
  return Promise.reject(isLate ? { ...record, isTokenReplaced: true } : record);
}

/**
 * What begins like a page, a record or a list and can't be read as data: a hotel's network or a proxy answered in the
 * service's place, or the line broke half-way. A plain word may be the service's own.
 */
const isUnreadable = (body: unknown) =>
  typeof body === 'string' && /^\s*[<{[]/.test(body) && parseJsonText<unknown>(body, undefined) === undefined;

/** Such a reply is a failure whatever its status says. */
function refuseUnreadable(response: AxiosResponse) {
  if (!isUnreadable(response.data)) return response;
  const originalRequest = describe(response.config);
  return Promise.reject({ statusCode: 500, message: 'The answer can not be read.', originalRequest });
}

function serviceClient(host: SettingKey, headers?: () => Record<string, string>): AxiosInstance {
  const instance = client(host, headers);
  instance.interceptors.request.use(addToken);
  instance.interceptors.response.use(refuseUnreadable, rejectWithRecord);
  return instance;
}

const JSON_TYPE = { 'Content-Type': 'application/json' };

const nestInstance = serviceClient('NEST_API_HOST');
const nestFormInstance = serviceClient('NEST_API_HOST', () => ({ 'Content-Type': 'multipart/form-data' }));
const cacheNestInstance = serviceClient('CACHE_NEST_API_HOST');

export const helpDeskCredentials = () => `Basic ${EnvConfig.ZENDESK_API_TOKEN ?? ''}`;

// These three never see the rider's token, and reject with the plain failure.
export const zendeskInstance = client('ZENDESK_API_HOST', () => ({
  ...JSON_TYPE,
  Authorization: helpDeskCredentials(),
}));
export const jobAuthInstance = client('JOB_AUTH_API_HOST', () => ({
  'Content-Type': 'application/x-www-form-urlencoded',
}));
export const jobInstance = client('JOB_API_HOST', () => JSON_TYPE);

export const apiInstances = { nestInstance, cacheNestInstance, nestFormInstance };
