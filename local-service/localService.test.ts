/** @jest-environment node */
import { startLocalService } from './server';
import { TestClient, until } from './testClient';

type Service = Awaited<ReturnType<typeof startLocalService>>;

let service: Service;
beforeAll(async () => {
  service = await startLocalService();
});
afterAll(() => service.close());

class Client extends TestClient {
  /**
   * The default address is read at each construction, so it exists only once `beforeAll` has set
   * `service`.
   */
  constructor(world: string, address = service.address) {
    super(world, address);
  }
}

test('an opened mail signs in whoever waits for it', async () => {
  const phone = new Client('mail');
  const email = 'someone@example.com';
  expect(await phone.post('accounts/require-email-verification-for-login', { email })).toEqual({
    error: 'ACCOUNT_NOT_FOUND',
  });
  // The address still has no account. Opening this mail creates the rider and signs them in
  // through the same `signIn` as a login mail.
  await phone.post('accounts/require-email-verification-for-create-account', { email });
  // The channel is joined before the mail is opened, so that the phone is already listening when
  // the login is published.
  await phone.listen(`subscribe=login__${email}`);
  // Until the mail is opened it carries no `published` login, so the answer is an empty object.
  // Afterwards it is the same data that the socket got.
  expect(await phone.get(`accounts/republish-login-data/${email}`)).toEqual({});

  await phone.control('mails/open', 'POST', { to: email });
  const { data } = await phone.frame(`login__${email}`);
  expect(await phone.get(`accounts/republish-login-data/${email}`)).toEqual({ publishedData: data });
  phone.token = (data.accessToken as { id: string }).id;
  expect(await phone.get('accounts/get-user-profile')).toMatchObject({
    id: (data.user as { userId: number }).userId,
    email,
  });
});

test('a ride, from the booking to the payment, and what other riders see of it', async () => {
  const rider = await new Client('ride').signInAs('verified');
  await rider.control('settings', 'POST', { isPaused: true });
  // The same world name puts both riders into one world, so each acts on the scooters that the
  // other sees.
  const other = await new Client('ride').signInAs('monthly');
  await other.listenAsRider(['data-changed__scootersInfo', 'scooterReserved__any', 'scooterReservationCanceled__any']);
  const { id: accountId } = await rider.get('accounts/get-user-profile');
  const scooters = await rider.get('scooters-infos');
  const {
    id,
    imei,
    EngineLicenseNumber: engineLicenseNumber,
  } = scooters.find((scooter: { accountId: number | null; id: number }) => !scooter.accountId && scooter.id > 50);

  const reservation = await rider.post('reservation/scooters-info', { engineLicenseNumber });
  expect(await other.frame('scooterReserved__any')).toMatchObject({ data: { imei, expired: reservation.expired } });
  expect(await other.send('api/scooters-infos/new-rent', 'POST', { imei })).toEqual({
    status: 400,
    data: { statusCode: 400, message: 'BOOKED_BY_OTHERS' },
  });

  // `send` gives back status and data together, which suits a call that is first refused and then
  // goes through with the same machine.
  const pickUp = (reservationId: number) =>
    rider.send('api/scooters-infos/new-rent', 'POST', { imei, engineLicenseNumber, reservationId });
  // The rider does hold a reservation, but 1 isn't its id, and the pick-up must name the right
  // one.
  expect((await pickUp(1)).data).toMatchObject({ message: 'NO_RESERVATION_TO_PICKUP' });
  const { scooter } = (await pickUp(reservation.id)).data;
  expect(scooter).toMatchObject({ id, accountId });
  await other.frame('scooterReservationCanceled__any');
  // The frame carries ids as text, while the HTTP answers give them as numbers; hence the `String`
  // here and the text `'null'` for no rider after the return.
  expect(await other.frame('data-changed__scootersInfo')).toMatchObject({
    data: { key: `machine-${id}`, data: { accountId: String(accountId) } },
  });

  // 9.5 minutes are billed as 10: the duration is rounded up to whole minutes.
  await rider.control('riders/verified/ride', 'PATCH', { minutes: 9.5 });
  const bill = await rider.get('scooters-infos/bill?latitude=0&longitude=0');
  expect(bill).toMatchObject({ rentalDurationCeilMin: 10, isSpecialReturnWithoutAnyPayment: false });
  expect(bill.rentalCost).toBeGreaterThan(0);

  // The pick-up has already sent a frame on this channel. Emptying the list keeps it from being
  // taken for the one that the return sends.
  other.frames.length = 0;
  const returned = await rider.post('scooters-infos/return', { imei });
  expect(await other.frame('data-changed__scootersInfo')).toMatchObject({
    data: { data: { accountId: 'null', scooterRentalStationId: String(returned.scooter.scooterRentalStationId) } },
  });
  // Returning ends the ride but doesn't pay for it: the debt stays until the checkout below.
  expect((await rider.get('accounts/has-unpaid-bills')).hasUnpaidScooterRideResult.hasUnpaidScooterRide).toBe(true);

  // A multipart body by hand: each part starts with two dashes and the boundary `cut`, an empty
  // line divides its headers from its content, and two more dashes close the last. The lines must
  // end in CRLF.
  const form = [
    '--cut',
    'Content-Disposition: form-data; name="file"; filename="return.jpg"',
    'Content-Type: image/jpeg',
    '',
    'picture',
    '--cut--',
    '',
  ].join('\r\n');
  const upload = 'api/account-rental-images/upload/?type=scooter&when=return';
  const { raw } = (await rider.send(upload, 'POST', form, 'multipart/form-data; boundary=cut')).data;
  const { selectedCreditCardId: selectedCard } = await rider.get('accounts/get-user-profile');
  // The checkout ties together three earlier answers: the rental log from the pick-up, the picture
  // from the upload and the card from the profile.
  const payment = { rentalLogId: scooter.scooterRentalLogId, firstImgId: raw.id, selectedCard, extraFee: 0 };
  expect(await rider.post('scooters-infos/checkout-with-creditcard', payment)).toEqual({
    success: true,
    result: { amount: bill.rentalCost, pointsToDeduct: 0 },
  });
  const refusal = (error: string) => ({ success: false, result: { error } });
  // The very same payment again: the first one has settled the log, so the second is refused
  // rather than charged.
  expect(await rider.post('scooters-infos/checkout-with-creditcard', payment)).toEqual(refusal('ALREADY_PAID'));
  expect(await rider.post('scooters-infos/checkout-with-creditcard', { ...payment, rentalLogId: 1 })).toEqual(
    refusal('NO_RENTAL_LOG'),
  );
  const { charges, meta } = await rider.control('riders/verified');
  // `toMatchObject` compares the length of arrays too, so this also proves that three checkouts
  // left a single charge.
  expect(charges).toMatchObject([{ what: 'ride', id: scooter.scooterRentalLogId, amount: bill.rentalCost }]);
  expect(meta).not.toHaveProperty('renting_machine');
  expect(await rider.get('rental-logs/get-last-rental-log-by-account')).toMatchObject([{ isPaid: true }]);
});

test('owed coins are paid with the ride, by a page that leads back where the app said', async () => {
  const rider = await new Client('coins').signInAs('returned-owes-coins');
  const { rentalCost } = await rider.get('scooters-infos/bill?latitude=0&longitude=0');
  const { result } = await rider.post('scooters-infos/checkout-with-line-pay', {
    useRavoCoin: true,
    frontendRedirectUrl: 'https://web.example/appLink',
  });
  // The rider's points stand at -30, and that debt is added to the fare: a ride of 50 would come
  // to 80. `pointsToDeduct` is negative for the same reason.
  const amount = rentalCost + 30;
  expect(result).toMatchObject({ amount, pointsToDeduct: -30 });
  const page = `web/line-pay/${result.rec_trade_id}`;
  expect((await rider.send(page)).data).toContain('href="https://web.example/appLink"');
  // Pressed twice.
  for (const _ of [1, 2]) expect((await rider.send(page, 'POST')).status).toBe(303);

  // One charge for two presses: the second is answered with the same redirect but takes no money.
  expect((await rider.control('riders/returned-owes-coins')).charges).toMatchObject([{ amount, payType: 'linePay' }]);
  expect(await rider.get('rental-logs/get-last-rental-log-by-account')).toMatchObject([{ cost: amount }]);
  // From -30 to 0: the payment has cleared the debt.
  expect((await rider.get('accounts/get-user-profile')).points).toBe(0);
});

test('a fault hits the calls that it names, as often as it says', async () => {
  const phone = await new Client('faults').signInAs('verified');
  await phone.control('faults', 'POST', { kind: 'status', status: 500, path: 'scooter*', times: 1 });
  const statuses = [];
  for (const path of ['terms', 'scooter-statuses', 'scooter-statuses']) {
    statuses.push((await phone.send(`api/${path}`)).status);
  }
  expect(statuses).toEqual([200, 500, 200]);

  await phone.listenAsRider(['scooterReserved__any']);
  // This fault works twice: `addFault` drops the open sockets at once, and the entry then stays in
  // the list for one more hit.
  await phone.control('faults', 'POST', { kind: 'sockets', times: 1 });
  await until(async () => (await phone.control('sockets')).length === 0);
  // `failOnDemand` passes over faults of the kind `sockets`, so this HTTP call doesn't use up the
  // hit meant for the next socket.
  const { token } = await phone.get('accounts/get-one-time-token');
  // The refused attempt takes the fault but not the token, which still opens a socket on the
  // second try.
  expect(await phone.listen(`token=${token}`)).toBe(false);
  expect(await phone.listen(`token=${token}`)).toBe(true);
});

test('a dropped call is done after its connection broke, once', async () => {
  const phone = await new Client('dropped').signInAs('verified');
  // `until` waits for a truthy value, and the status of the newest entry is one as soon as that
  // call has been answered inside the service.
  const isSent = () => phone.control('log').then((log) => log.at(-1).status);
  const username = async () => (await phone.control('riders/verified')).account.username;
  // The connection breaks after 20 ms with an answer begun but its two promised bytes missing, so
  // the client's call fails whether or not the work was done. Only the username tells the cases
  // apart.
  const drop = async (fault: object, name: string) => {
    await phone.control('faults', 'POST', { kind: 'timeout', breaksAfterMs: 20, times: 1, ...fault });
    await expect(phone.post('accounts/update-user-profile', { username: name })).rejects.toThrow();
    return username();
  };
  // With `isDone` the handler runs before the connection breaks, so the new name is there although
  // the caller saw a failure.
  expect(await drop({ isDone: true }, 'before')).toBe('before');
  // Neither `isDone` nor `doneAfterMs`: the handler never runs, and the name from the step before
  // stays.
  expect(await drop({}, 'never')).toBe('before');
  // The work starts 200 ms after the break. Read right after the failure, the name is still the
  // old one; it changes once the log has a status.
  expect(await drop({ doneAfterMs: 200 }, 'later')).toBe('before');
  await until(isSent);
  expect(await username()).toBe('later');
});

// None of these faults sets a status, so each is answered with 200. Whoever looks at the status
// alone would take them for a success.
test.each([
  [{ kind: 'error', code: 'BUSY' }, { error: 'BUSY' }],
  [{ kind: 'reply' }, ''],
  [{ kind: 'html' }, expect.stringContaining('<!doctype html>')],
])('a successful answer without data: %j', async (fault, data) => {
  const phone = await new Client('no-data').signInAs('verified');
  await phone.control('faults', 'POST', { ...fault, times: 1 });
  expect(await phone.send('api/user-contracts/self')).toEqual({ status: 200, data });
});

test('worlds share nothing', async () => {
  const [here, there] = [await new Client('here').signInAs('verified'), await new Client('there').signInAs('verified')];
  await there.listenAsRider(['data-changed__scootersInfo']);
  await there.control('settings', 'POST', { isPaused: true });
  await here.control('machines/RS-0200', 'PATCH', { power: 7 });
  there.frames.length = 0;
  // Both worlds have a machine with this plate, so a shared one would show the 7 set in the other.
  expect((await there.control('machines/RS-0200')).power).not.toBe(7);
  expect(there.frames).toEqual([]);
  // Tokens belong to a world as well: one issued in `here` is unknown in `there`, hence the 401.
  there.token = here.token;
  expect((await there.send('api/accounts/get-user-profile')).status).toBe(401);
});

test('a token opens three sockets, and only its own e-mail change is heard', async () => {
  const phone = await new Client('tokens').signInAs('verified');
  const stranger = await phone.control('riders/monthly');
  // One token serves all four attempts, so the fourth is refused for the number of sockets and not
  // for a bad token.
  const query = `token=${(await phone.get('accounts/get-one-time-token')).token}`;
  const opened = [];
  for (let index = 0; index < 4; index += 1) {
    opened.push(await phone.listen(query, [`update-email__${stranger.account.id}`, 'scooterReserved__any']));
  }
  expect(opened).toEqual([true, true, true, false]);
  // The channels can show up later than the socket itself, so the test waits until each open
  // socket has at least one.
  await until(async () =>
    (await phone.control('sockets')).every(({ channels }: { channels: string[] }) => channels.length),
  );
  // Asking for a stranger's e-mail channel leaves the socket open but drops that channel, while
  // the public one is kept.
  expect((await phone.control('sockets'))[0].channels).toEqual(['scooterReserved__any']);
  // Named in the address instead, the same channel keeps the socket from opening at all.
  expect(await phone.listen(`subscribe=update-email__${stranger.account.id}`)).toBe(false);
});

test('the log tells every call and no token', async () => {
  const phone = await new Client('log').signInAs('verified');
  await phone.get(`accounts/auth/${phone.token}`);
  await phone.get(`terms?access_token=${phone.token}&page=2`);
  const log = await phone.control('log');
  // A token in the path gives way to an ellipsis, one in the query goes with its parameter while
  // `page=2` stays. The exact list also shows that signing in and the control calls aren't logged.
  expect(log.map(({ path }: { path: string }) => path)).toEqual(['api/accounts/auth/…', 'api/terms?page=2']);
  expect(JSON.stringify(log)).not.toContain(phone.token);
});

test('a city of one name always moves alike', async () => {
  const second = await startLocalService();
  const cities = [];
  // Two services under one world name: whatever chance decides must follow from the name and not
  // from the running service.
  for (const address of [service.address, second.address]) {
    const client = new Client('alike', address);
    await client.control('settings', 'POST', { seconds: 300 });
    const machines: { plate: string; power: number; stationId: number }[] = await client.control('machines');
    cities.push(machines.map(({ plate, power, stationId }) => [plate, power, stationId]));
  }
  // Closed before the comparison, so that a failed expectation doesn't leave the second service
  // running.
  await second.close();
  expect(cities[0]).toEqual(cities[1]);
});
