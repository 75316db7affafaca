/** What has not been read yet must count neither as done nor as open. */
export type Unread = 'LOADING' | 'FAILED';

export type ChecklistFacts = {
  hasAccount: boolean | 'LOADING';
  hasRiddenScooter: boolean | Unread;
  isPaymentOpen: boolean | Unread;
  areLessonsOpen: boolean | Unread;
  /** Of the campus pass, which is only an offer. */
  isPassportOpen: boolean | Unread;
};

export type ChecklistState = 'NOT_NEEDED' | 'LOADING' | 'FAILED' | 'NEEDED';

/** Whether a new member still has to get ready for the first ride. */
export function checklistStateOf({ hasAccount, hasRiddenScooter, ...tasks }: ChecklistFacts): ChecklistState {
  if (!hasAccount || hasRiddenScooter === true) return 'NOT_NEEDED';
  // An offer that can't be read holds nobody up.
  const isPassportOpen = tasks.isPassportOpen === 'FAILED' ? false : tasks.isPassportOpen;
  const open = [tasks.isPaymentOpen, tasks.areLessonsOpen, isPassportOpen];
  const facts = [hasAccount, hasRiddenScooter, ...open];
  if (facts.includes('LOADING')) return 'LOADING';
  if (open.every((isOpen) => isOpen === false)) return 'NOT_NEEDED';
  return facts.includes('FAILED') ? 'FAILED' : 'NEEDED';
}
