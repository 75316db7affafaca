/*
 * Serves the city as the app sees it: machines, stations, areas, map tiles and pictures, and the
 * commands that switch a machine on or off. Most routes turn rows of the world or the catalogue
 * into the shape the app expects, and change nothing. Three routers share this work, since the app
 * reaches them below different paths. Station rows carry addresses that lead back to the pictures
 * router.
 */
import type { EFenceRecord, ScooterMetaRecord } from '@/models/records/eFence';
import type {
  MachineCommand,
  ScooterRecord,
  ScooterStatusRecord,
  VehicleRecord,
  VehicleStatusRecord,
} from '@/models/records/machine';
import type { StationRidePlanReply } from '@/models/records/plan';
import type { LocationMetaRecord, LocationRecord, MapRegionRecord, StationRecord } from '@/models/records/station';
import { picture } from '../catalogue/pictures';
import { eFences, locationMetaAt, locations, regions } from '../catalogue/places';
import { BASIC_PLAN, MODEL_PLANS, planOfStation } from '../catalogue/plans';
import { type Machine, scooterRow, scooterStatusRow, vehicleRow, vehicleStatusRow } from '../city/machines';
import { tile } from '../city/tiles';
import { bodyOf, numberParam, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { runningAllowance } from '../riders/contracts';
import { switchMachine } from '../riders/rides';

export const city = subject();

const scooters = (c: ServiceContext) => c.get('world').machines.filter(({ type }) => type === 'SCOOTER');
const vehicles = (c: ServiceContext) => c.get('world').machines.filter(({ type }) => type === 'VEHICLE');

city.get('/scooters-infos', (c) => c.json(scooters(c).map(scooterRow) satisfies ScooterRecord[]));
city.get('/scooter-statuses', (c) => c.json(scooters(c).map(scooterStatusRow) satisfies ScooterStatusRecord[]));
city.get('/vehicles-infos', (c) => c.json(vehicles(c).map(vehicleRow) satisfies VehicleRecord[]));
city.get('/vehicle-statuses', (c) => c.json(vehicles(c).map(vehicleStatusRow) satisfies VehicleStatusRecord[]));

/** Every fourth station has no picture, the others one to three. */
function withPictures(c: ServiceContext, stations: StationRecord[], kind: string): StationRecord[] {
  // The world's address ends in a slash, and the rest matches the route for kind, title and detail
  // at the end.
  const pictures = `${worldAddress(c)}pictures/${kind}/`;
  return stations.map((station) => {
    // The remainder decides: station 8 leaves 0 and gets no picture, 6 leaves 2 and gets the first
    // two, 7 leaves 3 and gets all three. The name is encoded, since a slash in it would add a
    // part to the path.
    const [coverResource, coverResourceTwo, coverResourceThree] = [1, 2, 3].map((view) =>
      station.id % 4 >= view ? { link: `${pictures}${encodeURIComponent(station.name)}/${view}` } : null,
    );
    // A copy, so the world's own stations stay free of addresses that depend on the request.
    return { ...station, coverResource, coverResourceTwo, coverResourceThree };
  });
}

city.get('/scooter-rental-stations/active-stations', (c) =>
  c.json(withPictures(c, c.get('world').scooterStations, 'street')),
);
city.get('/scooter-rental-station-meta/for-users', (c) => c.json([]));

/** The cache API has this one address. */
export const cache = subject();
cache.get('/rental-stations/cache/info', (c) => c.json(withPictures(c, c.get('world').vehicleStations, 'motorbikes')));

/**
 * Scooters and motorbikes use different words for the same two actions, and both end up here.
 */
const SWITCHES: Record<string, 'on' | 'off'> = { lock: 'off', unlock: 'on', Off: 'off', IGNOn: 'on' };

/**
 * Looks through machines of both types and throws when none matches, so callers can use the result
 * without a check.
 */
export function machineByUnit(c: ServiceContext, unit: string | undefined): Machine {
  const machine = c.get('world').machines.find((candidate) => candidate.unit === unit);
  if (!machine) throw new Refusal('SCOOTER_NOT_FOUND');
  return machine;
}

/** "location" only makes the machine tell where it is; every machine does so anyway. */
async function command(c: ServiceContext) {
  const rider = signedIn(c);
  const { commandType = '', imei, modemID } = await bodyOf<MachineCommand>(c);
  // The unit comes under one of two names, depending on the kind of machine; imei wins if both are
  // sent.
  const machine = machineByUnit(c, imei ?? modemID);
  // Checked before the type of command, so an offline machine refuses "location" as well.
  if (machine.isOffline) throw new Refusal('SCOOTER_CONNECTION_DROPPED');
  const type = SWITCHES[commandType];
  // A command without a switch, such as "location", changes nothing and still succeeds.
  if (type) switchMachine(c.get('world'), rider, machine, type);
  return c.json({});
}
city.post('/scooter-statuses/update-status', command);
city.post('/vehicle-statuses/update-status', command);

city.get('/scooters-infos/get-possible-ride-plan/:stationId', (c) => {
  const ofStation = planOfStation(numberParam(c, 'stationId'));
  // Read without signedIn, because guests may look at prices too; for them the station's plan or
  // the basic one applies.
  const rider = c.get('rider');
  const ofRider = rider && runningAllowance(rider)?.ridePlan;
  return c.json({
    possibleRidePlan: {
      ridePlan: ofRider ?? ofStation ?? BASIC_PLAN,
      ridePlanStat: { isFromContract: !!ofRider, isFromRentalStation: !ofRider && !!ofStation },
      userCoupon: null,
    },
    basicRidePlan: BASIC_PLAN,
    scooterModelRidePlan: MODEL_PLANS,
  } satisfies StationRidePlanReply);
});

city.get('/location-meta/multi-feature-efences', (c) => c.json(eFences satisfies EFenceRecord[]));
city.get('/location-meta/cache/efence-display-ranges', (c) => c.json(regions satisfies MapRegionRecord[]));

city.get('/location/custom-nest-query', (c) => {
  // Without a query this parses an empty object, so no name is asked for and every location is
  // answered.
  const { where } = JSON.parse(c.req.query('query') || '{}') as { where?: { name?: string } };
  return c.json(locations.filter(({ name }) => !where?.name || name === where.name) satisfies LocationRecord[]);
});
city.get('/location-meta/find-by-location-id-and-key-for-user/:locationId/:metaKey', (c) => {
  const metaKey = c.req.param('metaKey');
  const rows = locationMetaAt(worldAddress(c), numberParam(c, 'locationId'));
  // Looks at own keys only, so a name that every object inherits, such as "toString", counts as
  // not found.
  const metaValue = Object.hasOwn(rows, metaKey) ? rows[metaKey] : undefined;
  // The app gets a list in either case, with one row or none.
  return c.json((metaValue === undefined ? [] : [{ metaKey, metaValue }]) satisfies LocationMetaRecord[]);
});

/**
 * Callers filter out scooters without a status first, so metaValue has something to say.
 */
const eFenceRow = ({ id, eFenceStatus }: Machine): ScooterMetaRecord => ({
  scooterId: id,
  metaKey: 'efence_status',
  metaValue: eFenceStatus,
});
city.get('/scooter-meta/for-users', (c) =>
  c.json(
    scooters(c)
      .filter(({ eFenceStatus }) => eFenceStatus)
      .map(eFenceRow),
  ),
);
// A list here too: empty when the id is unknown or the scooter has no status.
city.get('/scooter-meta/get-by-scooter-id-for-users/:id', (c) =>
  c.json(
    scooters(c)
      .filter((scooter) => scooter.id === numberParam(c, 'id') && scooter.eFenceStatus)
      .map(eFenceRow),
  ),
);

/** What operators have uploaded, at addresses of its own. */
export const pictures = subject();
/** Browsers draw the tiles, so that they cost this service next to nothing. */
pictures.get('/map/:zoom/:x/:y', (c) => {
  const [zoom, x, y] = [numberParam(c, 'zoom'), numberParam(c, 'x'), numberParam(c, 'y')];
  // Tiles may be kept for 600 seconds, ten minutes, as they are drawn from the world; the pictures
  // below may be kept for a day.
  const headers = { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=600' };
  return c.body(tile(c.get('world'), zoom, x, y), 200, headers);
});
// For a station's picture, the title is its name and the detail the number of the view, 1 to 3.
pictures.get('/:kind/:title/:detail', (c) => {
  const { kind, title, detail } = c.req.param();
  const png = picture(kind, title, detail);
  // Gives its status explicitly, so that an image that doesn't exist is answered with 404.
  if (!png) throw new Refusal('No such picture.', 404);
  return c.body(png, 200, { 'Content-Type': 'image/png', 'Cache-Control': 'max-age=86400' });
});
