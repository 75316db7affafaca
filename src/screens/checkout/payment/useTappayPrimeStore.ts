import { useState } from 'react';
import type { PrimeState } from '../kit/checkout';

/** The prime of one visit to a checkout. `enabled`: LINE Pay has something to charge, perhaps only since the press. */
export function useTappayPrimeStore({ enabled }: { enabled: boolean }): PrimeState {
  const [prime, setPrime] = useState<string | null>(null);
  return { prime, isWaitingPrime: enabled && !prime, setPrime };
}
