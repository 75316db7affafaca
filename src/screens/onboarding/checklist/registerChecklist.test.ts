/*
 * Each row starts from a member with an account, no scooter ride and nothing open, changes a few
 * facts and expects one state. Since the base alone gives NOT_NEEDED, a row shows just the effect
 * of what it overrides. Rows with competing facts pin the order of the checks, for instance that
 * LOADING wins over FAILED.
 */
import { type ChecklistFacts, checklistStateOf } from './registerChecklist';

const READY: ChecklistFacts = {
  hasAccount: true,
  hasRiddenScooter: false,
  isPaymentOpen: false,
  areLessonsOpen: false,
  isPassportOpen: false,
};

// The expected state is typed as a plain string, so a misspelt one shows up as a failing test, not
// as a type error.
test.each<[string, Partial<ChecklistFacts>, string]>([
  [
    'a scooter ride settles all',
    { hasRiddenScooter: true, isPaymentOpen: 'FAILED', areLessonsOpen: 'LOADING' },
    'NOT_NEEDED',
  ],
  ['a visitor', { hasAccount: false, isPaymentOpen: 'LOADING' }, 'NOT_NEEDED'],
  ['an account that is still being looked for', { hasAccount: 'LOADING' }, 'LOADING'],
  ['rides on their way, though something is open', { hasRiddenScooter: 'LOADING', areLessonsOpen: true }, 'LOADING'],
  ['one on its way, one failed', { isPaymentOpen: 'FAILED', areLessonsOpen: 'LOADING' }, 'LOADING'],
  ['all done', {}, 'NOT_NEEDED'],
  ['all done, only the rides can’t be read', { hasRiddenScooter: 'FAILED' }, 'NOT_NEEDED'],
  ['something open, and nobody knows of rides', { hasRiddenScooter: 'FAILED', areLessonsOpen: true }, 'FAILED'],
  ['lessons that can’t be read', { areLessonsOpen: 'FAILED' }, 'FAILED'],
  ['no way to pay', { isPaymentOpen: true }, 'NEEDED'],
  ['only the campus pass is open', { isPassportOpen: true }, 'NEEDED'],
  ['a campus pass that can’t be read is only an offer', { isPassportOpen: 'FAILED' }, 'NOT_NEEDED'],
])('%s', (_, facts, state) => expect(checklistStateOf({ ...READY, ...facts })).toBe(state));
