let isGiven = false;

/** The rider has agreed to move the account to this phone. */
export function giveTransferConsent() {
  isGiven = true;
}

/** Good for one transfer: the screen that makes it may be opened in other ways, and each transfer costs one of two. */
export function takeTransferConsent() {
  const wasGiven = isGiven;
  isGiven = false;
  return wasGiven;
}
