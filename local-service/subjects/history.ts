/*
 * Lists the signed-in rider's rides and stores the ratings given to them. Rows are built from the
 * ride objects at each request, and a rating is written into those same objects.
 */
import type { MachineType } from '@/models/records/machine';
import type { RentalLogRecord } from '@/models/records/rentalLog';
import { numberParam, type ServiceContext, signedIn, subject } from '../context';
import { rideRow } from '../riders/rides';

/** Past rides. */
export const history = subject();

history.get('/rental-logs/get-rental-logs-by-account', (c) => {
  const rider = signedIn(c);
  return c.json(rider.rides.map((ride) => rideRow(rider, ride)) satisfies RentalLogRecord[]);
});
history.get('/rental-logs/get-last-rental-log-by-account', (c) => {
  const rider = signedIn(c);
  // The slice gives one ride or none, so a rider without rides gets an empty list.
  return c.json(rider.rides.slice(-1).map((ride) => rideRow(rider, ride)) satisfies RentalLogRecord[]);
});

const rate = (rated: MachineType) => (c: ServiceContext) => {
  // Type and id must both match.
  const ride = signedIn(c).rides.find(({ type, id }) => type === rated && id === numberParam(c, 'id'));
  if (ride) ride.satisfaction = numberParam(c, 'rate');
  return c.json({});
};
history.patch('/scooter-rental-log/satisfaction/:id/:rate', rate('SCOOTER'));
history.patch('/rental-logs/satisfaction/:id/:rate', rate('VEHICLE'));
