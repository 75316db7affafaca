/** @jest-environment node */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import axios from 'axios';
import { apiInstances } from '@/api/clients';
import { queryClient, readEntry } from '@/api/queryClient';
import { EnvConfig } from '@/constants/environment';
import { type Machine, Scooter } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import '@/testing/cleanUp';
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
/**
 * Base address of the world that the running case rides in. It ends with a slash, because paths
 * are appended as they are.
 */
let world = '';
/**
 * Works on the service behind the app's back, with plain axios instead of the app's clients, so
 * none of the app's state is touched.
 */
const control = async (path: string, method = 'GET', data?: unknown) =>
  (await axios.request({ url: `${world}control/${path}`, method, data, adapter: 'http' })).data;

beforeAll(async () => {
  // Replies come when they come here, not inside an `act`.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  // The app's own clients then send real requests over Node's http, so a ride passes through the
  // whole way from hook to service.
  service = await startLocalService();
  for (const instance of Object.values(apiInstances)) instance.defaults.adapter = 'http';
});
afterAll(() => service.close());

/** Nothing loads any more, and everybody has rendered what came. */
async function settled() {
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  await act(async () => {});
}

/**
 * Reads the store at each call; a user kept in a variable would be outdated after the next step.
 */
const user = () => useUserStore.getState().user;

function useSignIn() {
  useCheckAuth();
  return useOAuthSignIn();
}

/** What the screens of a ride hold between them. */
function useRide(type: MachineType) {
  const accountId = useUserStore(({ user: { auth } }) => auth.accountId);
  useUserProfile(accountId);
  useRentalLogs(accountId);
  const { data: ridden } = useRentingMachine();
  // The bill is disabled and so comes only when the test refetches it. The return is given the
  // machine that is ridden in this render.
  return {
    ridden,
    booked: useUserBookingMachine().data,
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

async function signIn() {
  const { account } = await control('riders/verified');
  const { result, unmount } = renderHook(useSignIn);
  await act(() => result.current.mutateAsync({ type: 'google', payload: { user: { email: account.email } } }));
  // The end of the sign-in call is not enough: what follows needs the account id in the store.
  await waitFor(() => expect(user().auth.accountId).toBe(account.id));
  unmount();
}

test.each<[MachineType, string]>([
  ['SCOOTER', 'scooter'],
  ['VEHICLE', 'vehicle'],
])(
  'a whole ride on a %s, each step refused once before it is taken',
  async (type, api) => {
    // Each type rides in a world of its own. The hosts are changed before the sign-in, so that the
    // app's first request already goes there.
    world = `${service.address}w/ride-${api}/`;
    Object.assign(EnvConfig, { NEST_API_HOST: `${world}api`, CACHE_NEST_API_HOST: `${world}cache` });
    await control('settings', 'POST', { isPaused: true });
    await signIn();

    const { result, unmount } = renderHook(() => useRide(type));
    // `result.current` is replaced with each render, so steps have to fetch their hooks through
    // this and not hold on to them.
    const ride = () => result.current;
    // Machines first: the load of the stations joins in the fleet that the machines store holds at
    // that moment.
    await act(async () => {
      await ride().machines.refetch();
      await ride().stations.refetch();
    });
    await waitFor(() => expect(user().isLogin).toBe(true));

    const { scooters, vehicles } = useMachinesStore.getState();
    const machine = [...scooters, ...vehicles].find(
      (candidate) => candidate.type === type && candidate.isOnService && Number(candidate.id) > 50,
    ) as Machine;
    const { id } = machine;
    // A scooter is addressed by its imei, a vehicle by its modemID; the commands and the payment
    // below depend on which of the two is there.
    const ids = machine instanceof Scooter ? { imei: machine.imei } : { modemID: machine.ModemID as string };
    const engineLicenseNumber = machine.EngineLicenseNumber as string;
    const command = { type, ...ids, accountId: user().auth.accountId as number };

    // Looks through the machines of all stations of this type, so it also shows whether the
    // stations follow the fleet.
    const isForRent = () => {
      const { scooterStations = [], vehicleStations = [] } = ride().stations.data ?? {};
      const listed =
        type === 'SCOOTER'
          ? scooterStations.flatMap(({ scootersInfo }) => scootersInfo)
          : vehicleStations.flatMap(({ vehiclesInfo }) => vehiclesInfo);
      return listed.some((candidate) => candidate.id === id);
    };
    /** What the rider sees of the ride. */
    const shown = () => ({
      isForRent: isForRent(),
      booked: ride().booked?.id ?? null,
      reserved: user().reservation.id ?? null,
      ridden: ride().ridden?.id ?? null,
      returning: readEntry<Machine | null>(['machine', 'return'])?.id ?? null,
      isRiding: user().isLatestRentalRenting,
      isPaid: user().latestRentalLog?.isPaid,
      switched: user().isLatestRentalRenting ? user().latestRentalLogOnOffRecord.map((action) => action.type) : [],
    });
    type Shown = ReturnType<typeof shown>;
    // The state outside a ride. `isPaid` is missing, since it depends on the rider's last rental;
    // `step` accepts any value there except null and undefined, unless the step names one.
    const idle = {
      isForRent: true,
      booked: null,
      reserved: null,
      ridden: null,
      returning: null,
      isRiding: false,
      switched: [],
    };

    // Runs one action twice. The first time the service refuses the given path: the action has to
    // reject, and what the rider sees has to stay as it was. The second time it is taken, and the
    // view has to equal `idle` with `expected` laid over it. So a step names only what differs
    // from idle, not from the step before.
    async function step<Result>(path: string, action: () => Promise<Result>, expected: Partial<Shown>) {
      await settled();
      const before = shown();
      // The refusal holds for one request, so the second try gets through.
      await control('faults', 'POST', { kind: 'refusal', code: 'REFUSED', path, times: 1 });
      await act(() => expect(action()).rejects.toBeDefined());
      await settled();
      // The path is compared along with the state only so that a failure tells which step it was.
      expect([path, shown()]).toEqual([path, before]);

      const taken = await act(action);
      await settled();
      // After a return the fleet comes once nobody waits for anything else.
      await waitFor(
        () => expect([path, shown()]).toEqual([path, { ...idle, isPaid: expect.anything(), ...expected }]),
        { timeout: 5000 },
      );
      return taken;
    }

    await waitFor(() => expect(shown()).toMatchObject(idle));
    const book = () => ride().book.mutateAsync({ type, engineLicenseNumber });
    // The service gives out the number, so any will do.
    const reserved = expect.any(Number);
    // `isForRent` is not named, so it stays true: a booked machine remains in its station's list.
    await step(`reservation/${api}s-info`, book, { booked: id, reserved });
    // Nothing expected means back to idle: booking and reservation are both gone.
    await step('reservation/cancel', () => ride().cancel.mutateAsync(user().reservation.id as number), {});
    await step(`reservation/${api}s-info`, book, { booked: id, reserved });

    // Taken now, because the reservation leaves the store once the rent succeeds, as `riding`
    // expects it to be null.
    const reservationId = user().reservation.id as number;
    const rent = () => ride().rent.mutateAsync({ type, ...ids, engineLicenseNumber, reservationId });
    const riding = { isForRent: false, ridden: id, isRiding: true, isPaid: false };
    // A fresh rent begins with one 'off'. Each later command adds its own entry at the end: 'on'
    // for the unlock, then 'off' for the lock.
    await step(`${api}s-infos/new-rent`, rent, { ...riding, switched: ['off'] });
    const commands = `${api}-statuses/update-status`;
    await step(commands, () => ride().unlock.mutateAsync(command), { ...riding, switched: ['off', 'on'] });
    await step(commands, () => ride().lock.mutateAsync(command), { ...riding, switched: ['off', 'on', 'off'] });

    // The service is told that the ride has lasted 9.5 minutes, so nobody waits for it. The bill
    // rounds up to 10.
    await control('riders/verified/ride', 'PATCH', { minutes: 9.5 });
    await act(() => ride().bill.refetch());
    expect(readEntry(['bill'])).toMatchObject({ rentalDurationCeilMin: 10 });

    // After the return the machine is for rent again and nothing is ridden, but it stays in the
    // 'return' entry, and the rental is unpaid.
    const returned = { returning: id, isPaid: false };
    await step(`${api}s-infos/return`, () => ride().giveBack.mutateAsync({ type, ...ids }), returned);

    const file = new FormData();
    file.append('file', new Blob(['picture'], { type: 'image/jpeg' }), 'return.jpg');
    const upload = () => ride().upload.mutateAsync({ file, type: api, when: 'return' });
    // The upload changes nothing the rider sees, so the same state is expected again. The id of
    // the stored picture goes into the payment.
    const { raw } = await step('account-rental-images/upload', upload, returned);

    // The payment wants `modemId`, while the machine commands take `modemID`; a scooter's imei
    // goes in unchanged.
    const payload = {
      rentalLogId: user().latestRentalLog?.id,
      ...('imei' in ids ? ids : { modemId: ids.modemID }),
      firstImgId: raw.id,
      selectedCard: user().selectedCreditCardId as number,
      extraFee: 0,
      useRavoCoin: false,
    };
    // Paying changes `isPaid` only; the machine remains in the 'return' entry.
    await step(`${api}s-infos/checkout*`, () => ride().pay.mutateAsync({ type, payload }), {
      returning: id,
      isPaid: true,
    });
    unmount();
  },
  60_000,
);
