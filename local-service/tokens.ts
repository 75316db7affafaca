import { randomUUID } from 'node:crypto';
import type { Rider } from './riders/rider';
import type { World } from './world';

/** The three sockets that an app opens share one token. */
const USES_OF_A_ONCE_TOKEN = 3;

/** Older tokens of the rider stay good: requests may be on their way with them. */
export function issueToken(world: World, rider: Rider) {
  const token = randomUUID();
  world.tokens.set(token, rider.account.id);
  return token;
}

export function riderOfToken(world: World, token: string | null | undefined): Rider | undefined {
  const accountId = token ? world.tokens.get(token) : undefined;
  return accountId === undefined ? undefined : world.riders.find(({ account }) => account.id === accountId);
}

export function signOutEverywhere(world: World, rider: Rider) {
  for (const [token, accountId] of world.tokens) if (accountId === rider.account.id) world.tokens.delete(token);
}

export function issueOnceToken(world: World, rider: Rider) {
  const token = randomUUID();
  world.onceTokens.set(token, { accountId: rider.account.id, usesLeft: USES_OF_A_ONCE_TOKEN });
  return token;
}

/** The account that may open a socket with this token. */
export function spendOnceToken(world: World, token: string | null): number | null {
  const grant = token ? world.onceTokens.get(token) : undefined;
  if (!token || !grant) return null;
  grant.usesLeft -= 1;
  if (grant.usesLeft === 0) world.onceTokens.delete(token);
  return grant.accountId;
}
