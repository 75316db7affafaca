import { terminateContract } from '../contracts';
import { setMeta } from '../rider';
import { ago, contract, DAY_MS, MINUTE_MS, type Situations } from '../seeding';

/** On each kind of plan. */
export const plansRiders: Situations = {
  Plans: [
    {
      name: 'monthly',
      about: 'monthly minutes',
      prepare: (world, rider) => void contract(world, rider, 112, ago(10 * DAY_MS)),
    },
    {
      name: 'monthly-low',
      about: 'monthly minutes nearly used up',
      prepare: (world, rider) => {
        contract(world, rider, 111, ago(10 * DAY_MS));
        if (rider.plan) rider.plan.remainingMinutes = 12;
      },
    },
    {
      name: 'monthly-next',
      about: 'monthly minutes, the next month is paid',
      prepare: (world, rider) => {
        const running = contract(world, rider, 111, ago(28 * DAY_MS));
        contract(world, rider, 112, Date.parse(running.details.endTime ?? ''));
      },
    },
    {
      name: 'hourly',
      about: 'an hourly pass that runs',
      prepare: (world, rider) => void contract(world, rider, 121, ago(30 * MINUTE_MS)),
    },
    {
      name: 'old-plan',
      about: 'one of the old monthly rents',
      prepare: (world, rider) => void contract(world, rider, 131, ago(10 * DAY_MS)),
    },
    {
      name: 'paused',
      about: 'the plan is paused',
      prepare: (world, rider) => {
        terminateContract(rider, contract(world, rider, 112, ago(35 * DAY_MS)));
        setMeta(rider, 'resume_contract', { contractId: 112, ts: ago(-20 * DAY_MS) });
      },
    },
    {
      name: 'failed-renewal',
      about: 'the renewal could not be charged',
      prepare: (world, rider) => {
        const ended = contract(world, rider, 112, ago(35 * DAY_MS));
        ended.isActive = false;
        ended.activateLogs = [{ autoRenewed: { ts: ago(4 * DAY_MS) } }];
        rider.nextPlan = null;
      },
    },
  ],
};
