const claimed = new Set<string>();

/**
 * Coming back from LINE Pay sets off two things at once: the link, and the checkout that watches its trade. Whoever
 * claims the trade first opens the landing, which gives back one that is still unpaid.
 */
export function claimLinePayTrade(tradeId: string) {
  if (claimed.has(tradeId)) return false;
  claimed.add(tradeId);
  return true;
}

export const giveBackLinePayTrade = (tradeId: string) => claimed.delete(tradeId);
