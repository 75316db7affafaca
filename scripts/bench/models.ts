import '../lib/withoutPhone';
import type { RentalLogFields } from '@/models/records/rentalLog';
import type { RideBill } from '@/models/records/rideBill';
import { RentalLogsFactory } from '@/models/rentalLog';
import { User } from '@/models/user';

const RIDES = 500;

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

const rides: RentalLogFields[] = Array.from({ length: RIDES }, (_, id) => ({
  id,
  scootersInfoId: id % 50,
  bill: JSON.stringify(bill(id)),
  onOffActionsRecord: '[]',
  lastRentalStartedAt: new Date(2024, 0, 1, 0, (id * 7919) % 100_000),
  lastRentalEndedAt: new Date(2024, 0, 1, 0, ((id * 7919) % 100_000) + 12),
}));

/** Milliseconds of one run, the middle one of many. */
function time(run: () => unknown) {
  const times = Array.from({ length: 51 }, () => {
    const from = performance.now();
    run();
    return performance.now() - from;
  });
  return times.sort((a, b) => a - b)[25] as number;
}

const freshLogs = () => RentalLogsFactory.createRentalLogs(rides);
const costs = (bills: (RideBill | null)[]) => bills.reduce((sum, read) => sum + (read?.rentalCost ?? 0), 0);

export function run() {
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
        const logs = freshLogs();
        return [1, 2].map(() => costs(logs.map(({ billObject }) => billObject)));
      }),
      naive: time(() => {
        const logs = freshLogs();
        return [1, 2].map(() => costs(logs.map((log) => JSON.parse(log.bill as string))));
      }),
    },
  ];
}
