/** @jest-environment node */
import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';
import { text } from 'node:stream/consumers';
import type { InternalAxiosRequestConfig } from 'axios';
import { accountApi } from '@/api/accountApi';
import { apiInstances } from '@/api/clients';
import { nestApi } from '@/api/nestApi';
import { scooterApi } from '@/api/scooterApi';
import { startLocalService } from './server';

/**
 * Which part of the service's path stands for the host of each client.
 */
const HOSTS = { nestInstance: 'api', nestFormInstance: 'api', cacheNestInstance: 'cache' } as const;
/** They go to other hosts, past the clients. */
const ELSEWHERE = [
  'getAppLatestVersionFromAppStore',
  'createTicketToZendesk',
  'uploadAttachmentToZendesk',
  'getZendeskArticlesByLabel',
];

// First records what the API functions would request, then sends the same methods and paths to a
// real local service.
test('the service knows every address that the app asks for', async () => {
  const calls: { method: string; path: string }[] = [];
  for (const [client, host] of Object.entries(HOSTS)) {
    // The adapter is where axios would send the request, so replacing it keeps the calls from
    // leaving the process.
    apiInstances[client as keyof typeof HOSTS].defaults.adapter = async (config: InternalAxiosRequestConfig) => {
      calls.push({ method: config.method?.toUpperCase() ?? 'GET', path: `${host}/${config.url?.replace(/^\//, '')}` });
      return { data: {}, status: 200, statusText: 'OK', headers: {}, config };
    };
  }
  const endpoints = Object.entries({ ...accountApi, ...nestApi, ...scooterApi });
  for (const [name, call] of endpoints) {
    // Empty objects stand in for the arguments, as only the method and the shape of the path
    // matter.
    if (!ELSEWHERE.includes(name)) await (call as (...values: unknown[]) => Promise<unknown>)({}, {}, {});
  }
  // Without this, an empty list of calls would pass the test.
  expect(calls.length).toBeGreaterThan(100);

  const service = await startLocalService();
  const unknown: string[] = [];
  for (const { method, path } of calls) {
    const call = request(`${service.address}w/endpoints/${path}`, { method });
    call.end();
    const [reply] = (await once(call, 'response')) as [IncomingMessage];
    // Only a body with this text counts as an unknown address. A refusal, such as one for a
    // missing sign-in, still shows that the route exists.
    if ((await text(reply)).includes('Cannot ')) unknown.push(`${method} ${path}`);
  }
  await service.close();
  // Comparing the list makes a failure name the addresses.
  expect(unknown).toEqual([]);
});
