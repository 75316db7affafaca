/*
 * Lets a caller look into a running world and change it over HTTP. Each handler takes the world
 * from the request context, finds its machine by plate or its rider by name, and answers with the
 * resulting state as JSON. Lookups that find nothing throw a `Refusal` with status 404. Most
 * changes go through the same helpers that the city and the riders use, while a few write to the
 * records directly.
 */
import type { AccountRecord } from '@/models/records/account';
import type { AccountApplyRecord } from '@/models/records/application';
import type { EFenceStatusRecord } from '@/models/records/eFence';
import type { EFenceStatusChange } from '@/models/records/socket';
import { changeMachine } from './city/changes';
import { type Machine, wholeRow } from './city/machines';
import { tick } from './city/motion';
import { cancelReservation, reservationOf, reserve } from './city/reservations';
import { bodyOf, Refusal, type ServiceContext, subject } from './context';
import { addFault, type FaultRequest } from './faults';
import { type Mail, openMail } from './mails';
import { addCoupons, addPastRides } from './riders/past';
import { type Rider, setMeta } from './riders/rider';
import { returnRide, rideRow, runningRide } from './riders/rides';

/** The world's control desk, for tests and the start page. README.md lists the calls. */
export const control = subject();

control.get('/faults', (c) => c.json(c.get('world').faults));
control.post('/faults', async (c) => {
  const fault = addFault(c.get('world'), await bodyOf<FaultRequest>(c));
  // Without a status of its own, this refusal is a 400.
  if (!fault) throw new Refusal('No such kind of fault.');
  return c.json(fault);
});
control.delete('/faults/:id?', (c) => {
  const { faults } = c.get('world');
  const id = c.req.param('id');
  // Without an id the list is emptied; an id that matches nothing leaves it as it was.
  const left = id ? faults.filter((fault) => fault.id !== Number(id)) : [];
  // Replaced in place, so whoever holds the world's array sees the change.
  faults.splice(0, faults.length, ...left);
  return c.json(faults);
});

/** Without the sign-in that an opened mail has brought. */
const mailRow = ({ published: _, ...mail }: Mail) => mail;
control.get('/mails', (c) => c.json(c.get('world').mails.map(mailRow)));
control.post('/mails/open', async (c) => {
  const { id, to } = await bodyOf<{ id: number; to: string }>(c);
  // Takes the latest unopened mail in the list. `id` and `to` narrow the search only when they are
  // given, so an empty body opens the last one waiting.
  const mail = c
    .get('world')
    .mails.findLast((candidate) => !candidate.isOpened && (!id || candidate.id === id) && (!to || candidate.to === to));
  if (!mail) throw new Refusal('No mail is waiting.', 404);
  openMail(c.get('world'), mail);
  return c.json(mailRow(mail));
});
control.get('/sms', (c) => c.json(c.get('world').sms));

type Settings = { isPaused: boolean; opensMailsAfterMs: number | null; seconds: number };
control.post('/settings', async (c) => {
  const world = c.get('world');
  const { isPaused, opensMailsAfterMs, seconds = 0 } = await bodyOf<Settings>(c);
  if (isPaused !== undefined) world.isPaused = isPaused;
  // Null is a value of its own here; only a missing field keeps the old setting.
  if (opensMailsAfterMs !== undefined) world.opensMailsAfterMs = opensMailsAfterMs;
  // These ticks run before the reply, even in a paused world, since `tick` does not look at
  // `isPaused`. A request for 5000 seconds runs 3600.
  for (let passed = 0; passed < Math.min(seconds, 3600); passed += 1) tick(world);
  return c.json({ isPaused: world.isPaused, opensMailsAfterMs: world.opensMailsAfterMs, ticks: world.ticks });
});

function machineByPlate(c: ServiceContext): Machine {
  const machine = c.get('world').machines.find(({ plate }) => plate === c.req.param('plate'));
  if (!machine) throw new Refusal('No machine has this plate.', 404);
  return machine;
}
const machineView = (machine: Machine) => ({ ...machine, row: wholeRow(machine) });

control.get('/machines', (c) => {
  const { world, rider } = c.var;
  // Without a signed-in rider this is undefined, which equals no machine, so `isBookedByMe` is
  // false throughout.
  const booked = rider && reservationOf(world, rider.account.id)?.machine;
  return c.json(world.machines.map((machine) => ({ ...machineView(machine), isBookedByMe: machine === booked })));
});
control.get('/machines/:plate', (c) => c.json(machineView(machineByPlate(c))));
control.patch('/machines/:plate', async (c) => {
  const machine = machineByPlate(c);
  // What identifies a machine is taken out of the patch, so a caller can send back a whole view
  // without changing it.
  const { id: _id, type: _type, unit: _unit, plate: _plate, ...patch } = await bodyOf<Machine>(c);
  changeMachine(c.get('world'), machine, patch);
  return c.json(machineView(machine));
});
control.post('/machines/:plate/reservation', (c) => {
  const machine = machineByPlate(c);
  // An account id above `PASSERS_BY`, so the city treats this booking as a passer-by's and `tick`
  // may cancel it.
  const { expired } = reserve(c.get('world'), machine, 999_999);
  return c.json({ imei: machine.unit, expired });
});
control.delete('/machines/:plate/reservation', (c) => {
  // A machine without a booking gets the same empty reply.
  cancelReservation(c.get('world'), machineByPlate(c));
  return c.json({});
});
control.put('/machines/:plate/e-fence', async (c) => {
  const machine = machineByPlate(c);
  // The status is kept as a JSON string, and the frame below carries that same string. An empty
  // body stores "{}".
  machine.eFenceStatus = JSON.stringify(await bodyOf<EFenceStatusRecord>(c));
  const change: EFenceStatusChange = {
    scooterId: machine.id,
    metaKey: 'efence_status',
    metaValue: machine.eFenceStatus,
  };
  c.get('world').sockets.publish(`scooter-efence-status__${machine.id}`, change);
  return c.json(change);
});

function riderByName(c: ServiceContext): Rider {
  const rider = c.get('world').riders.find(({ name }) => name === c.req.param('name'));
  if (!rider) throw new Refusal('Nobody has this name.', 404);
  return rider;
}
const riderView = (rider: Rider) => ({
  name: rider.name,
  about: rider.about,
  group: rider.group,
  account: rider.account,
  meta: Object.fromEntries(rider.meta),
  cards: rider.cards,
  latestRide: rider.rides.slice(-1).map((ride) => rideRow(rider, ride))[0] ?? null,
  rides: rider.rides.length,
  coupons: rider.coupons.length,
  application: rider.applications.at(-1) ?? null,
  plan: rider.plan,
  charges: rider.charges,
});

control.get('/riders', (c) => c.json(c.get('world').riders.map(({ name, about, group }) => ({ name, about, group }))));
control.get('/riders/:name', (c) => c.json(riderView(riderByName(c))));

type RiderPatch = {
  account: Partial<AccountRecord>;
  meta: Record<string, unknown>;
  rides: number;
  coupons: number;
  /** Of the newest one. */
  application: Partial<AccountApplyRecord>;
};
control.patch('/riders/:name', async (c) => {
  const rider = riderByName(c);
  const { account, meta = {}, rides = 0, coupons = 0, application } = await bodyOf<RiderPatch>(c);
  // The id is written last, so an id in the body has no effect.
  Object.assign(rider.account, account, { id: rider.account.id });
  // Null removes a key; keys that are not mentioned keep their values.
  for (const [key, value] of Object.entries(meta)) {
    if (value === null) rider.meta.delete(key);
    else setMeta(rider, key, value);
  }
  // For a rider without applications the patch lands on a throwaway object.
  Object.assign(rider.applications.at(-1) ?? {}, application);
  addPastRides(c.get('world'), rider, rides);
  addCoupons(c.get('world'), rider, coupons);
  return c.json(riderView(rider));
});

/** A ride as if it had begun earlier: a test need not wait for a bill. */
control.patch('/riders/:name/ride', async (c) => {
  const rider = riderByName(c);
  const ride = runningRide(rider);
  const { minutes = 0 } = await bodyOf<{ minutes: number }>(c);
  if (!ride) throw new Refusal('The rider rides nothing.', 404);
  // The shift that puts the start `minutes` before now. For a ride begun 2 minutes ago and
  // `minutes` of 30, it is minus 28 minutes, or -1680000 ms.
  const earlier = Date.now() - minutes * 60_000 - ride.startedAt;
  ride.startedAt += earlier;
  ride.billedAt = undefined;
  // The actions move by the same amount, which keeps the gaps between them and the start.
  ride.actions = ride.actions.map(({ type, createdAt }) => ({
    type,
    createdAt: new Date(Date.parse(createdAt) + earlier).toISOString(),
  }));
  return c.json(rideRow(rider, ride));
});
/** Customer service ends the ride. */
control.delete('/riders/:name/ride', (c) => {
  const rider = riderByName(c);
  const ride = runningRide(rider);
  // With no running ride this compares with undefined, so the one check below also covers a rider
  // who rides nothing.
  const machine = c.get('world').machines.find(({ unit }) => unit === ride?.unit);
  if (!machine) throw new Refusal('The rider rides nothing.', 404);
  const ended = returnRide(c.get('world'), rider, machine);
  if (ended.bill) ended.bill.isAdminReturn = true;
  return c.json(rideRow(rider, ended));
});

control.get('/sockets', (c) => c.json(c.get('world').sockets.channels()));
control.get('/log', (c) => c.json(c.get('world').log));
control.delete('/log', (c) => {
  // Empties the existing array rather than putting a new one in its place.
  c.get('world').log.length = 0;
  return c.json([]);
});
