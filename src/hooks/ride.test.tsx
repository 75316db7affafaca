/** @jest-environment node */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { apiInstances } from '@/api/clients';
import { readEntry } from '@/api/queryClient';
import { EnvConfig } from '@/constants/environment';
import type { Machine } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { startLocalService } from '../../local-service/server';
import {
  useBookMachine,
  useCancelReservation,
  useCheckout,
  useLockMachine,
  useRentMachine,
  useReturnMachine,
  useUnlockMachine,
} from './mutations/machineContractMutationHooks';
import { useOAuthSignIn, useUploadRentalImage } from './mutations/mutationHooks';
import { useBill, useInitialMachines, useInitialStations, useRentingMachine } from './queries/queryHooks';
import { useCheckAuth, useRentalLogs, useUserBookingMachine, useUserProfile } from './queries/userQueryHooks';

let service: Awaited<ReturnType<typeof startLocalService>>;
beforeAll(async () => {
  service = await startLocalService();
  for (const instance of Object.values(apiInstances)) instance.defaults.adapter = 'http';
});
afterAll(() => service.close());

const control = async (path: string, method = 'GET', body?: unknown) =>
  (await fetch(`${world}control/${path}`, { method, body: body && JSON.stringify(body) } as RequestInit)).json();
let world = '';

/** The next call of this path is refused. */
const refuse = (path: string) => control('faults', 'POST', { kind: 'refusal', code: 'REFUSED', path, times: 1 });

function useSignIn() {
  useCheckAuth();
  return useOAuthSignIn();
}

/** What the screens of a ride hold between them. */
function useRide(type: MachineType) {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  useUserProfile(accountId);
  useRentalLogs(accountId);
  const { data: booked } = useUserBookingMachine();
  const { data: ridden } = useRentingMachine();
  return {
    booked,
    ridden,
    machines: useInitialMachines(),
    stations: useInitialStations(),
    bill: useBill(type, { disabled: true }),
    book: useBookMachine(),
    cancel: useCancelReservation(),
    rent: useRentMachine(),
    lock: useLockMachine(),
    unlock: useUnlockMachine(),
    giveBack: useReturnMachine(ridden),
    upload: useUploadRentalImage(),
    pay: useCheckout(),
  };
}

const user = () => useUserStore.getState().user;

test.each<[MachineType, string]>([
  ['SCOOTER', 'scooters'],
  ['VEHICLE', 'vehicles'],
])(
  'a whole ride on a %s, each step refused once',
  async (type, api) => {
    world = `${service.address}w/ride-${api}/`;
    Object.assign(EnvConfig, { NEST_API_HOST: `${world}api`, CACHE_NEST_API_HOST: `${world}cache` });
    await control('settings', 'POST', { isPaused: true });
    const { account } = await control('riders/verified');

    const signIn = renderHook(useSignIn);
    await act(() => signIn.result.current.mutateAsync({ type: 'google', payload: { user: { email: account.email } } }));
    await waitFor(() => expect(user().auth.accountId).toBe(account.id));

    const { result } = renderHook(() => useRide(type));
    const ride = () => result.current;
    await act(async () => {
      await ride().machines.refetch();
      await ride().stations.refetch();
    });
    await waitFor(() => expect(user().isLogin).toBe(true));
    const stations = ride().stations.data;
    console.log(stations?.scooterStations.length, useMachinesStore.getState().scooters.length);
  },
  30_000,
);
