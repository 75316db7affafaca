/*
 * Checks that a rent or a return whose reply is lost or empty is judged by the rider's last ride,
 * while a plain refusal stands whatever that ride says. The same cases run for both kinds of
 * machine. The set-up fills the machine store and the bill before each test, because the code
 * under test matches the ride against them.
 */
import { writeEntry } from '@/api/queryClient';
import { Scooter, Vehicle } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { fakeService, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { runMutationToEnd as run } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { useRentMachine, useReturnMachine } from './ride';

const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';
/**
 * A scooter is rented by its `imei`, but a ride names it by number, so the store has to link
 * `imei-7` to 7. A vehicle's modem id stands in both.
 */
const IDS = { SCOOTER: { type: 'SCOOTER', imei: 'imei-7' }, VEHICLE: { type: 'VEHICLE', modemID: 'modem-7' } } as const;
const PATHS = { SCOOTER: 'scooters-infos', VEHICLE: 'vehicles-infos' };
const ofMachine = { SCOOTER: { scootersInfoId: 7 }, VEHICLE: { ModemID: 'modem-7' } };
const startedAt = '2024-05-01T08:00:00Z';
const running = (type: MachineType) => ({ id: 55, accountId: 7, lastRentalStartedAt: startedAt, ...ofMachine[type] });
const ofOther = (type: MachineType) => ({
  ...running(type),
  ...(type === 'SCOOTER' ? { scootersInfoId: 8 } : { ModemID: 'modem-8' }),
});
const ended = (type: MachineType) => ({ ...running(type), lastRentalEndedAt: '2024-05-01T08:20:00Z', endStationId: 4 });

jest.useFakeTimers();

beforeEach(async () => {
  await signIn();
  const scooters = [new Scooter({ id: 7, imei: 'imei-7' }), new Scooter({ id: 8, imei: 'imei-8' })];
  useMachinesStore.setState({ scooters, vehicles: [new Vehicle({ id: 7, ModemID: 'modem-7' })] });
  // A scooter's return is checked against the first id, a vehicle's against the second. Both are
  // 55 like the rides above, so the end of ride 54 below confirms nothing.
  writeEntry(['bill'], { scooterRentalLogId: 55, rentalLogId: 55 });
});

/** The service shows its work only when asked again. */
const late = (rides: unknown[]) => {
  // The first four looks find nothing and the fifth finds the ride, so a single look after a
  // broken connection would not pass.
  let looks = 0;
  return () => (looks++ < 4 ? [] : rides);
};

type Case = [what: string, answer: unknown, lastRides: unknown, isDone: boolean];

describe.each(['SCOOTER', 'VEHICLE'] as const)('%s', (type) => {
  const other = type === 'SCOOTER' ? 'VEHICLE' : 'SCOOTER';

  // The ride settles it only where no clear answer came: a broken line, silence or a 502. After a
  // refusal, even one with status 200, a running ride changes nothing. If the look fails too, the
  // rent counts as failed.
  test.each<Case>([
    ['carried out without an answer', noAnswer(), [running(type)], true],
    ['carried out some seconds after the connection broke', lostConnection(), late([running(type)]), true],
    ['carried out behind a broken gateway', refusal('Bad Gateway', 502), [running(type)], true],
    ['refused with status 200', { error: 'RENTED_BY_OTHERS' }, [running(type)], false],
    ['not carried out', noAnswer(), [ended(type)], false],
    ['not carried out, while another machine of the kind is ridden', noAnswer(), [ofOther(type)], false],
    ['not carried out, while another kind of machine is ridden', noAnswer(), [running(other)], false],
    ['lost like the line', lostConnection(), lostConnection(), false],
    ['refused', refusal('RENTED_BY_OTHERS'), [running(type)], false],
  ])('a rent that was %s', async (_case, answer, lastRides, isDone) => {
    fakeService({ [`POST ${PATHS[type]}/new-rent`]: answer, [LAST_RIDE]: lastRides });
    const { value, error } = await run(useRentMachine, IDS[type]);
    expect([Boolean(value), Boolean(error)]).toEqual([isDone, !isDone]);
    if (isDone && type === 'SCOOTER') expect(useMachinesStore.getState().rentingScooterId).toBe(7);
  });

  // `NO_RENTAL_LOG` is the one refusal here that the ride may overrule: a repeated return gets it
  // once the first has gone through.
  test.each<Case>([
    ['carried out without an answer', noAnswer(), [ended(type)], true],
    ['carried out some seconds after the connection broke', lostConnection(), late([ended(type)]), true],
    ['repeated after it had been carried out', refusal('NO_RENTAL_LOG'), [ended(type)], true],
    ['refused with status 200', { error: 'OUT_OF_STATION' }, [ended(type)], false],
    ['not carried out', noAnswer(), [running(type)], false],
    ['not carried out, after an earlier ride', noAnswer(), [{ ...ended(type), id: 54 }], false],
    ['lost like the line', lostConnection(), lostConnection(), false],
    ['refused', refusal('Can not return, because of no position'), [ended(type)], false],
  ])('a return that was %s', async (_case, answer, lastRides, isDone) => {
    fakeService({ [`POST ${PATHS[type]}/return`]: answer, [LAST_RIDE]: lastRides });
    const { value, error } = await run(() => useReturnMachine(null), IDS[type]);
    expect([Boolean(value), Boolean(error)]).toEqual([isDone, !isDone]);
    // No done case has a reply that names the scooter, so number 7 and station 4 come from the
    // ended ride.
    if (isDone && type === 'SCOOTER') expect(value).toEqual({ scooter: { id: 7, scooterRentalStationId: 4 } });
  });
});

// The replies stay empty throughout; only the listed ride changes from running to ended. That
// turns the return from failed to done, and the rent from done to failed.
test.each([null, {}])('a scooter’s reply %j says nothing: its ride tells', async (empty) => {
  const { answers } = fakeService({
    'POST scooters-infos/new-rent': empty,
    'POST scooters-infos/return': empty,
    [LAST_RIDE]: [running('SCOOTER')],
  });
  const returnIt = () => run(() => useReturnMachine(null), IDS.SCOOTER);
  expect((await run(useRentMachine, IDS.SCOOTER)).error).toBeUndefined();
  expect((await returnIt()).error).toBeDefined();
  answers[LAST_RIDE] = [ended('SCOOTER')];
  expect((await returnIt()).error).toBeUndefined();
  expect((await run(useRentMachine, IDS.SCOOTER)).error).toBeDefined();
});
