/*
 * Gives ids that count up within one world, across faults, mails and texts.
 */
import type { World } from './world';

export function newId(world: World) {
  world.lastId += 1;
  return world.lastId;
}
