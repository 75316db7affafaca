/*
 * Compares three ways of building models with plainer ones: patching a user who has many rides,
 * reading the bills of new rides, and making scooters from two sets of rows. The sample rows are
 * made once while the module loads and are shared by both sides. `run` returns a label for each
 * case with the middle time of either way.
 */
import '../lib/withoutPhone';
import { renewFleet } from '@/hooks/queries/fleet';
import { Scooter } from '@/models/machine';
import type { RentalLogFields } from '@/models/records/rentalLog';
import type { RideBill } from '@/models/records/rideBill';
import { RentalLogsFactory } from '@/models/rentalLog';
import { User } from '@/models/user';

const RIDES = 500;
const FLEET = 10_000;

const bill = (id: number): RideBill => ({
  scooterRentalLogId: id,
  deviceType: 'c5',
  rentalCost: 30 + (id % 40),
  rentalDurationCeilMin: 12,
  costPerMinDurationsAndCosts: { normalMinutes: { duration: 700_000 }, stopMinutes: { duration: 20_000 } },
  ridePlan: { id: 1, minMinute: 5, minPrice: 12, normalRate: 2, stopRate: 0.5, details: '{}' },
  ridePlanStat: { isFromRentalStation: true },
  initialStation: { id: 3, name: '圖書館', stationNumber: 'A-1_03' },
  returnStation: { id: 4, name: '體育館', stationNumber: 'A-1_04' },
  checkoutParams: { useRavoCoin: true },
});

/**
 * The factor mixes up the order in time: ride 12 starts at minute 95028, ride 13 at minute 2947.
 * The latest ride is therefore not simply the last in the list. No two rides start in the same
 * minute, since 7919 shares no divisor with 100,000.
 */
const rides: RentalLogFields[] = Array.from({ length: RIDES }, (_, id) => ({
  id,
  scootersInfoId: id % 50,
  bill: JSON.stringify(bill(id)),
  onOffActionsRecord: '[]',
  lastRentalStartedAt: new Date(2024, 0, 1, 0, (id * 7919) % 100_000),
  lastRentalEndedAt: new Date(2024, 0, 1, 0, ((id * 7919) % 100_000) + 12),
}));

// As the service splits a scooter: the unit's row lacks what the other one tells.
const { id: _id, accountId: _holder, isActive: _state, scooterRentalStationId: _station, ...unit } = new Scooter();
const scooterStatuses = Array.from({ length: FLEET }, (_, id) => ({ ...unit, imei: `imei-${id}`, power: id % 100 }));
const scooters = Array.from({ length: FLEET }, (_, id) => ({
  id,
  imei: `imei-${id}`,
  VehicleModel: 'c5',
  accountId: null,
  isActive: true,
  scooterRentalStationId: id % 1000,
}));
/**
 * The map finds a status by its imei without a search through the list for each row. The row is
 * spread last, so its fields win, and a row without a status would just add nothing from there.
 */
const spreadRows = () => {
  const statusOf = new Map(scooterStatuses.map((status) => [status.imei, status]));
  return scooters.map((row) => new Scooter({ ...statusOf.get(row.imei), ...row }));
};

/** Milliseconds of one run, the middle one of many. */
function time(run: () => unknown, runs = 51) {
  const times = Array.from({ length: runs }, () => {
    const from = performance.now();
    run();
    return performance.now() - from;
  });
  // The comparison is needed because a plain sort orders numbers as text, 10 before 9. Of 51 runs
  // this takes index 25, of 9 runs index 4.
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] as number;
}

const freshLogs = () => RentalLogsFactory.createRentalLogs(rides);
const costs = (bills: (RideBill | null)[]) => bills.reduce((sum, read) => sum + (read?.rentalCost ?? 0), 0);

export function run() {
  // Built before any timer starts. Spreading it passes on the logs that it already holds, while
  // the naive way makes all of them again for each patch.
  const user = new User({ id: 12, rentalLogs: freshLogs() });

  return [
    {
      what: `patching a user with ${RIDES} rides and finding the latest`,
      ours: time(() => new User({ ...user, username: 'Mei' }).latestRentalLog),
      naive: time(() => new User({ ...user, username: 'Mei', rentalLogs: freshLogs() }).latestRentalLog),
    },
    {
      what: `reading the bills of ${RIDES} new rides twice`,
      ours: time(() => {
        // New logs in each run, so that nothing a log may keep from its first reading carries over
        // from the run before.
        const logs = freshLogs();
        return [1, 2].map(() => costs(logs.map(({ billObject }) => billObject)));
      }),
      naive: time(() => {
        // Both passes parse each bill again, which makes 1000 parses for 500 rides.
        const logs = freshLogs();
        return [1, 2].map(() => costs(logs.map((log) => JSON.parse(log.bill as string))));
      }),
    },
    {
      // In node's engine. On phones the naive way takes half as long again, no more.
      what: `building ${FLEET} scooters from their rows`,
      ours: time(() => renewFleet({ scooters: [], vehicles: [] }, { scooters, scooterStatuses }), 9),
      naive: time(spreadRows, 9),
    },
  ];
}
