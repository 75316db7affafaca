import { getSessionNumber } from '@/stores/userStore';

/** The scanner's code may still have to load. */
const LASTS_MS = 10_000;

let pass: { session: number; until: number } | null = null;

/** The map has asked whether the rider may rent: the scanner, which it opens next, need not ask again. */
export function grantRentPass() {
  pass = { session: getSessionNumber(), until: Date.now() + LASTS_MS };
}

/** It opens one scanner. */
export function claimRentPass() {
  const isValid = pass !== null && pass.session === getSessionNumber() && Date.now() < pass.until;
  pass = null;
  return isValid;
}
