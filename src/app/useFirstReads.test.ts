/*
 * Runs the hook for a signed-in account against a fake service, then reads the recorded requests
 * to check which comes first and which follow.
 */
import { renderHook } from '@testing-library/react-native';
import { fakeService } from '@/testing/fakeService';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useFirstReads } from './useFirstReads';

jest.useFakeTimers();

test('a start asks for the profile first, and has the machines and stations loaded, also where no socket ever opens', async () => {
  const { requests } = fakeService();
  await signIn();
  renderHook(() => useFirstReads(ACCOUNT_ID));
  await pass(100);
  const calls = requests.map(({ call }) => call);
  expect(calls[0]).toBe('GET accounts/get-user-profile');
  // Order and further calls are left open here; only the first request has a fixed place.
  expect(calls).toEqual(
    expect.arrayContaining(['GET scooters-infos', 'GET vehicles-infos', 'GET reservation/current']),
  );
  expect(calls.filter((call) => call.includes('stations')).length).toBeGreaterThan(0);
});
