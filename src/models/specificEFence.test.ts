/*
 * Pins down how the rules about areas turn data into what riders are told. The first table reduces
 * the actions of one area to a single type. The second feeds a log of route entries through the
 * full path, from ids to types to an instruction, and compares only its title.
 */
import type { EFenceRecord, EnterAction } from './records/eFence';
import { SpecificEFenceSpecification as Rules } from './specificEFence';

/**
 * What counts is that the key `lock` is there; its value is never read.
 */
const NO_LOCK: EnterAction = { action: 'disableCommands', commandsToDisable: { user: { lock: true } } };
const NO_LIGHT: EnterAction = { action: 'disableCommands', commandsToDisable: { user: { light: true } } };

test.each<[string, EnterAction[] | undefined, string | null]>([
  ['the stronger of two', [{ action: 'slowdown' }, { action: 'noThrottle' }], 'NO_THROTTLE_E_FENCE'],
  ['no lock before normal speed', [{ action: 'toNormalSpeed' }, NO_LOCK], 'DISABLE_LOCK_E_FENCE'],
  ['another command than the lock', [NO_LIGHT, { action: 'slowdown' }], 'SLOW_DOWN_E_FENCE'],
  ['a command for nobody', [{ action: 'disableCommands' }], null],
  ['nothing that riders are told of', [{ action: 'ring' }], null],
  ['no actions', undefined, null],
])('the type of an area: %s', (_, actions, type) => {
  expect(Rules.getEFenceTypesByEFenceAction(actions)).toBe(type);
});

const eFence = (id: number, action: string, priority?: number): EFenceRecord => ({
  id,
  properties: { priority, enterActions: [action === 'noLock' ? NO_LOCK : { action }] },
});
/**
 * Areas 1 and 4 share rank 1, and area 5 has none. A missing priority turns the minimum into NaN,
 * which equals nothing, so the entry ['1', '5'] loses area 1 as well.
 */
const eFences = [
  eFence(1, 'slowdown', 1),
  eFence(2, 'noThrottle', 2),
  eFence(3, 'toNormalSpeed', 3),
  eFence(4, 'noLock', 1),
  eFence(5, 'slowdown'),
];

test.each<[string, string[][], string | undefined]>([
  ['nothing yet', [], undefined],
  ['slower, at the start of a ride', [['1']], '已進入減速區'],
  ['normal speed, at the start of a ride', [['3']], undefined],
  ['from no throttle to slow', [['2'], ['1']], '按「臨停/開機」，手動調整車速'],
  ['from slow to normal', [['1'], ['3']], '按「臨停/開機」，手動調整車速'],
  ['back from outside', [['2'], ['outside'], ['3']], '您剛剛騎出電子圍籬範圍'],
  ['outside, whatever else', [['1'], ['2', 'outside']], '您已超出電子圍籬範圍'],
  ['into no throttle', [['3'], ['2']], '已進入空檔區'],
  ['two areas: the first in rank', [['2', '1']], '已進入減速區'],
  ['where it may not be locked', [['1'], ['4']], undefined],
  ['an area without a rank', [['1', '5']], undefined],
  ['areas that are not known', [['9']], undefined],
])('what the rider is told: %s', (_, types, title) => {
  const logs = types.map((entry, ts) => ({ types: entry, ts }));
  // No instruction is null, which `?.title` turns into the undefined of the table.
  expect(Rules.getCurrentSpecificEFenceInstructionConfig(eFences, logs)?.title).toBe(title);
});
