/*
 * Checks who may take a mission, which missions are left out, and which windows of time the taken
 * ones get. A fixed `now` makes each result independent of the day of the run. The builder's
 * defaults describe a mission that a manager with nothing but `now` may take, so each case changes
 * just what it is about.
 */
import type { FlexibleMissionRecord } from './records/mission';
import { TakeMissionManager } from './takeMissionManager';

const now = new Date('2024-03-10T15:00:00');
/**
 * Without `earliestRegisterAt` the manager takes `now` as the time of registration, so the default
 * condition for new riders holds.
 */
const mission = (record: Partial<FlexibleMissionRecord> = {}): FlexibleMissionRecord => ({
  id: 1,
  availableConditions: [[{ registerType: 'new' }]],
  availableDuration: ['2024-03-01', '2024-04-01'],
  durationDays: 7,
  ...record,
});
/**
 * The argument is the id of the definition. The entry's own `id` stays 1, and the check for taken
 * missions doesn't look at it.
 */
const taken = (missionId: number) => [{ metaKey: 'missions', metaValue: JSON.stringify([{ id: 1, missionId }]) }];
const NEW = [{ registerType: 'new' }];
const OLD = [{ registerType: 'old' }];
const CAMPUS = [{ locations: ['lake', 'hill'] }];

// The outer list needs one group that holds, a group needs all of its conditions. [NEW, CAMPUS]
// therefore passes for a rider of 2022 from the school, while the same two in one group fail. At
// the turn itself a rider is neither new nor old, as both comparisons are strict.
test.each([
  ['an old rider, for old ones', true, '2023-07-31T23:59:00', [OLD]],
  ['an old rider, for new ones', false, '2023-07-31T23:59:00', [NEW]],
  ['at the very turn, for new ones', false, '2023-08-01T00:00:00', [NEW]],
  ['at the very turn, for old ones', false, '2023-08-01T00:00:00', [OLD]],
  ['of the school, though not new', true, '2022-01-01', [NEW, CAMPUS]],
  ['one condition of the group fails', false, '2022-01-01', [[...NEW, ...CAMPUS]]],
  ['registered on the bound', false, '2024-01-01', [[{ registerBetween: ['2024-01-01', '2024-02-01'] }]]],
  ['registered between', true, '2024-01-02', [[{ registerBetween: ['2024-01-01', '2024-02-01'] }]]],
  ['a condition of a later version', false, '2024-01-02', [[{ shoeSize: 42 }]]],
  ['for nobody', false, '2024-01-02', []],
])('who may take a mission: %s', (_, expected, earliestRegisterAt, availableConditions) => {
  const manager = new TakeMissionManager({ earliestRegisterAt, passportSchool: 'lake', now });
  expect(manager.getMissionIsTakeable(mission({ availableConditions }))).toBe(expected);
});

test.each([
  ['its time is over', mission({ availableDuration: ['2024-02-01', '2024-03-10'] }), [], 0],
  ['another account has taken it', mission(), taken(1), 0],
  ['it counts as one that was taken', mission({ sameAsMissionIds: [8, 9] }), taken(9), 0],
  ['nobody has taken it', mission(), taken(2), 1],
])('%s', (_, definition, allSameUsersMetas, count) => {
  expect(new TakeMissionManager({ allSameUsersMetas, now }).filterTakeableMissions([definition])).toHaveLength(count);
});

// The list of all accounts is left out here, so the taken id can come only from
// `currentUserMissions`.
test('what the rider has taken himself counts, also where the list of all accounts is older', () => {
  const currentUserMissions = [{ id: 1, missionId: 1, duration: [0, 1] as [number, number] }];
  expect(new TakeMissionManager({ currentUserMissions, now }).filterTakeableMissions([mission()])).toEqual([]);
});

test('null in a definition counts as absent, and leaves the others alone', () => {
  const manager = new TakeMissionManager({ now });
  const sparse = mission({ id: 2, sameAsMissionIds: null, repeatTimes: null, durationDays: null });
  const definitions = [
    mission({ id: 3, availableConditions: null }),
    mission({ id: 4, availableConditions: [null] }),
    mission({ id: 5, availableDuration: null }),
    sparse,
  ];
  // Missions 3, 4 and 5 drop out for lack of a group that holds or of a time on offer. The nulls
  // in `sparse` fall back to its own id alone and to one window.
  expect(manager.filterTakeableMissions(definitions)).toEqual([sparse]);
  expect(manager.missionToUserMetaFormatter([sparse])).toHaveLength(1);
});

test('windows follow one another from today on, after what the rider has', () => {
  const at = (text: string) => new Date(text).getTime();
  // The highest id comes first, so numbering has to go on from the maximum, 5, and not from the
  // last entry.
  const currentUserMissions = [5, 2].map((id) => ({ id, missionId: 7, duration: [0, 1] as [number, number] }));
  const manager = new TakeMissionManager({ currentUserMissions, now });
  const missions = [
    mission({ repeatTimes: 2 }),
    mission({ id: 3, durationDays: 1 }),
    mission({ id: 4, repeatTimes: 0 }),
  ];
  // Two windows of 7 days run from 10 to 16 and from 17 to 23 March, each ending a second before
  // the next midnight. Mission 3 starts from today again, and zero repeats add nothing.
  expect(manager.missionToUserMetaFormatter(missions)).toEqual([
    ...currentUserMissions,
    { id: 6, missionId: 1, duration: [at('2024-03-10T00:00:00'), at('2024-03-16T23:59:59')] },
    { id: 7, missionId: 1, duration: [at('2024-03-17T00:00:00'), at('2024-03-23T23:59:59')] },
    { id: 8, missionId: 3, duration: [at('2024-03-10T00:00:00'), at('2024-03-10T23:59:59')] },
  ]);
});
