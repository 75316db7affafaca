/*
 * Checks progress, claiming, levels and day counts of single missions, then the list that the
 * rider gets. The current time is passed in as NOW, so no timers are faked. Logs and targets go in
 * as JSON text, the form in which the model takes them.
 */
import {
  currentUserMissions,
  FlexibleMission,
  UserFlexibleMission,
  type UserMissionInput,
} from './userFlexibleMission';

/**
 * Without a zone this is local time, like the other dates here, so the days match in any time
 * zone.
 */
const NOW = new Date('2024-05-10T15:00:00');
const mission = (record: UserMissionInput) => new UserFlexibleMission(record, NOW);
const combo = { status: 'combostat', current: 4, max: 7, rentalDays: 2 };
const achieved = (day: string) => ({ status: 'achieved', dateTime: `${day}T08:00:00` });
const claimed = { status: 'claimed' };

// Two rental days of 5 make 0.4, and without a target number 1 is assumed, which makes 2. For the
// combo the first entry counts, 4 of 8, not the later one with 8. The highest combo has to beat 7,
// so 4 of 8 again.
test.each([
  ['scooterRentalDays', [combo], { times: 5 }, 0.4],
  ['scooterRentalDays', [combo], {}, 2],
  ['scooterRentalCombo', [combo, { ...combo, current: 8 }], { times: 8 }, 0.5],
  ['highestScooterRentalCombo', [combo], {}, 0.5],
  ['scooterRentalDays', [], { times: 5 }, 0],
  ['unheardOf', [combo], { times: 5 }, 0],
])('progress of %s by %j towards %j', (type, logs, target, expected) => {
  const record = { type, eventLogs: JSON.stringify(logs), target: JSON.stringify(target) };
  expect(mission(record as UserMissionInput).missionProgress).toBe(expected);
});

// The last achieved or claimed entry decides, and other statuses after it change nothing. A
// claimed record stays claimed only on the day it was achieved.
test.each([
  ['scooterRentalDays', [], false, false],
  ['scooterRentalDays', [achieved('2024-05-10'), claimed, combo], false, true],
  ['scooterRentalDays', [achieved('2024-05-09'), claimed, achieved('2024-05-10')], true, false],
  ['scooterRentalDays', [achieved('2024-05-10'), { status: 'ofLaterVersion' }], true, false],
  ['highestScooterRentalCombo', [achieved('2024-05-10'), claimed], false, true],
  ['highestScooterRentalCombo', [achieved('2024-05-09'), claimed], false, false],
  ['highestScooterRentalCombo', [claimed], false, false],
  ['unheardOf', [claimed], false, null],
])('%s after %j', (type, logs, isAchieved, isClaimed) => {
  const record = mission({ type, eventLogs: JSON.stringify(logs) } as UserMissionInput);
  expect([record.isAchieved, record.isClaimed]).toEqual([isAchieved, isClaimed]);
});

// Sorted by number the ids are 3, 7, 12, so 7 is second. A single mission has no level.
test.each([
  [[12, 3, 7], 7, 2],
  [[5], 5, null],
])('among the missions %j, number %i has the level %s', (sameMissionUserMissionIds, userMissionId, expected) => {
  expect(mission({ sameMissionUserMissionIds, userMissionId }).missionLevel).toBe(expected);
});

// From 15:00 on 10 May to the end of 12 May are two whole days and a part that is dropped. The
// week has six whole days between its ends, plus one.
test.each([
  ['2024-05-10T00:00:00', '2024-05-10T23:59:59', 0, 1],
  ['2024-05-06T00:00:00', '2024-05-12T23:59:59', 2, 7],
])('from %s to %s', (startDate, endDate, leftDays, durationDays) => {
  expect(mission({ startDate, endDate })).toMatchObject({ leftDays, durationDays });
});

test('a mission without its definition has empty texts', () => {
  const { descAttrs, durationDays } = new FlexibleMission({});
  expect([descAttrs.iconUrl, descAttrs.title, durationDays]).toEqual([null, '', 0]);
});

test('the rider sees what runs today, and what waits from yesterday', () => {
  const window = (id: number, startDate: string, endDate: string, eventLogs: object[] = []) => ({
    id,
    missionId: 1,
    userMissionId: id,
    type: 'scooterRentalDays' as const,
    target: '{}',
    startDate: `${startDate}T00:00:00`,
    endDate: `${endDate}T23:59:59`,
    eventLogs: JSON.stringify(eventLogs),
  });
  // Number 1 ends today and 4 was achieved and ended yesterday. Number 2 starts tomorrow, 3 ended
  // unachieved and 5 ended a day too early. Number 6 runs today but has no definition.
  const records = [
    window(1, '2024-05-04', '2024-05-10'),
    window(2, '2024-05-11', '2024-05-17'),
    window(3, '2024-05-03', '2024-05-09'),
    window(4, '2024-05-03', '2024-05-09', [achieved('2024-05-08')]),
    window(5, '2024-05-02', '2024-05-08', [achieved('2024-05-08')]),
    { ...window(6, '2024-05-10', '2024-05-10'), missionId: 9 },
  ];
  // Number 4 keeps level 4 although 2 and 3 aren't listed, because levels count all five records.
  const listed = currentUserMissions(records, [{ id: 1, descAttrs: { title: '每週騎乘' } }], NOW);
  expect(
    listed.map(({ id, missionLevel, flexibleMission }) => [id, missionLevel, flexibleMission.descAttrs.title]),
  ).toEqual([
    [1, 1, '每週騎乘'],
    [4, 4, '每週騎乘'],
    [6, null, ''],
  ]);
});
