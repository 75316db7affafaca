import { AppConstants } from '@/constants/app';
import { secureStorage } from '@/platform/secureStorage';
import { storage } from '@/platform/storage';
import { inTurn } from '@/utils/inTurn';
import { PlatformOS } from '@/utils/platformOS';

const KEY = AppConstants.ACCESS_TOKEN;
/** In ordinary storage, which goes with the app: its absence marks the first start after an install. */
const INSTALLED = 'SECURE_TOKEN_INSTALLED';

let readiness: Promise<void> | null = null;

/** Earlier versions kept the token in ordinary storage; and iOS keeps secure storage when the app is deleted. */
async function settleIn() {
  if (await storage.getItem(INSTALLED)) return;
  const earlier = await storage.getItem(KEY);
  if (earlier) {
    await secureStorage.setItem(KEY, earlier);
    await storage.removeItem(KEY);
  } else if (new PlatformOS().isIos) {
    await secureStorage.removeItem(KEY);
  }
  await storage.setItem(INSTALLED, 'true');
}

function ready() {
  readiness ??= settleIn().catch((error) => {
    // Before the first unlock the keychain can't be read: the next call tries again.
    readiness = null;
    throw error;
  });
  return readiness;
}

/** Changes wait for each other, so that one that looks before it writes finds what is really there. */
const takeTurn = inTurn();

const renewals = new Set<Promise<unknown>>();

/** For writes after which the service may replace the token: from then on it refuses the stored one. */
export async function whileTokenMayChange<Result>(write: () => Promise<Result>): Promise<Result> {
  const renewal = write();
  renewals.add(renewal);
  try {
    return await renewal;
  } finally {
    renewals.delete(renewal);
  }
}

/** Once nobody changes the token any more. */
export const tokenChanges = () => Promise.allSettled(renewals);

/** Whether another token has taken the place of this one. */
export async function isTokenReplaced(token: unknown) {
  const stored = await new AccessTokenManager().get().catch(() => null);
  return stored !== null && stored !== token;
}

/** The session itself: who holds this text is signed in. It is read afresh for every request. */
export class AccessTokenManager {
  set(token: string) {
    return takeTurn(async () => {
      await ready();
      await secureStorage.setItem(KEY, token);
    });
  }

  /** Throws when the device can't tell: that is not the same as having no token. */
  async get() {
    await ready();
    return secureStorage.getItem(KEY);
  }

  remove() {
    return takeTurn(async () => {
      await ready();
      await secureStorage.removeItem(KEY);
    });
  }

  /** Only while `known` is the stored token; null removes it. False: the rider has left, or another one has come. */
  replace(known: string, next: string | null) {
    return takeTurn(async () => {
      if ((await this.get()) !== known) return false;
      if (next === null) await secureStorage.removeItem(KEY);
      else await secureStorage.setItem(KEY, next);
      return true;
    });
  }
}
