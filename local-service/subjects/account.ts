/*
 * Answers what the app asks about the signed-in rider's account: profile, suspensions, unpaid
 * bills, fines, cards, transactions and stored meta. Handlers find the rider through signedIn,
 * read or change that object directly, and answer in JSON; there is no separate step to save. The
 * state is shared between them: deleting a card also clears the selected one, on which paying a
 * fine depends.
 */
import type {
  AccountRecord,
  AllAccountSuspendStatus,
  PenaltyRecord,
  ProfileUpdate,
  ProfileUpdateReply,
  SuccessReply,
  UnpaidBillsReply,
} from '@/models/records/account';
import type { SaveUserMetaRequest, UserMetaRecord } from '@/models/records/meta';
import type { SameMobileAccountsReply } from '@/models/records/mission';
import type { CardRecord, TransactionLogRecord } from '@/models/records/payment';
import { bodyOf, numberParam, Refusal, signedIn, subject } from '../context';
import { runningAllowance } from '../riders/contracts';
import { suspensionsOf, unpaidBillsOf } from '../riders/debts';
import { charge, isRefusedCard } from '../riders/payments';
import { accountsOf, setMeta } from '../riders/rider';

export const account = subject();

account.get('/accounts/get-user-profile', (c) => {
  const rider = signedIn(c);
  // A rider has at most one running plan here, but the app expects a list, which is empty without
  // one.
  const plan = runningAllowance(rider);
  return c.json({ ...rider.account, userRidePlans: plan ? [plan] : [] } satisfies AccountRecord);
});

/** What only the service itself may change. */
const FIXED_FIELDS = [
  'id',
  'points',
  'email',
  'emailVerified',
  'mobileNumber',
  'mobileNumberVerified',
  'createdAt',
] as const;

account.post('/accounts/update-user-profile', async (c) => {
  const rider = signedIn(c);
  // The flag is a request to use up a device change, not a field of the profile, so it is kept out
  // of what gets stored.
  const { requireChangeDeviceTime, ...changes } = await bodyOf<ProfileUpdate>(c);
  // Has to happen before the merge below, which copies whatever is left in the changes.
  for (const field of FIXED_FIELDS) delete changes[field];
  if (requireChangeDeviceTime) {
    // Returns before the merge, so a refused device change also drops the other changes of the
    // request.
    if (rider.account.remainingDeviceChangeCount < 1) return c.json({ error: 'OVER_CHANGE_DEVICE_LIMIT' });
    rider.account.remainingDeviceChangeCount -= 1;
    // Follows the count just lowered: going from 1 to 0 sets it, going from 2 to 1 does not.
    rider.account.isDeviceChangedCountOverLimit = rider.account.remainingDeviceChangeCount < 1;
  }
  Object.assign(rider.account, changes);
  return c.json({ success: true } satisfies ProfileUpdateReply);
});

account.get('/accounts/same-mobile-accounts-info', (c) => {
  const accounts = accountsOf(c.get('world'), signedIn(c));
  // One flat list over all the accounts, so the same key can occur more than once.
  const userMetas = accounts.flatMap(({ meta }) => [...meta.values()]);
  // The default sort compares text, which puts ISO dates in order of time, so the first is the
  // earliest.
  const earlistCreatedAt = accounts.map((rider) => rider.account.createdAt).sort()[0];
  return c.json({ userMetas, earlistCreatedAt } satisfies SameMobileAccountsReply);
});

account.get('/accounts/is-suspended', (c) =>
  c.json(suspensionsOf(c.get('world'), signedIn(c)) satisfies AllAccountSuspendStatus),
);
account.get('/accounts/has-unpaid-bills', (c) =>
  c.json(unpaidBillsOf(c.get('world'), signedIn(c)) satisfies UnpaidBillsReply),
);
account.get('/account-penalty/self', (c) => c.json(signedIn(c).penalties satisfies PenaltyRecord[]));
// The order of the checks matters: an unknown fine is refused, a settled one is reported as paid
// before any card is looked at, and the charge comes last, so a fine is charged only once.
account.post('/account-penalty/impose-fine/:id', (c) => {
  const rider = signedIn(c);
  const penalty = rider.penalties.find(({ id }) => id === numberParam(c, 'id'));
  if (!penalty) throw new Refusal('PENALTY_NOT_FOUND');
  if (penalty.isSatisfied) return c.json({ success: false, error: 'ALREADY_PAID' });
  const card = rider.cards.find(({ id }) => id === rider.account.selectedCreditCardId);
  // A missing card and a refused one get the same answer, and the fine stays open.
  if (!card || isRefusedCard(card)) return c.json({ success: false } satisfies SuccessReply);
  charge(rider, { what: 'fine', id: penalty.id, amount: penalty.fine, payType: 'creditCard' });
  penalty.isSatisfied = true;
  // Keeps the card that paid, as JSON text inside the remark.
  penalty.remark = JSON.stringify({ imposed: card });
  return c.json({ success: true } satisfies SuccessReply);
});

account.get('/transaction-logs/get-card', (c) => c.json(signedIn(c).cards satisfies CardRecord[]));
account.post('/accounts/delete-card', async (c) => {
  const rider = signedIn(c);
  const { cardId } = await bodyOf<{ cardId: number }>(c);
  // An unknown id leaves the list as it was, and the answer is the same.
  rider.cards = rider.cards.filter(({ id }) => id !== cardId);
  // Otherwise the account would point to a card that is gone. With null, paying a fine fails until
  // another card is selected.
  if (rider.account.selectedCreditCardId === cardId) rider.account.selectedCreditCardId = null;
  return c.json({});
});
account.get('/transaction-logs/get-transaction-logs-by-account', (c) =>
  c.json(signedIn(c).transactions satisfies TransactionLogRecord[]),
);

account.get('/user-meta/get-self', (c) => c.json([...signedIn(c).meta.values()] satisfies UserMetaRecord[]));
account.post('/user-meta/save-self', async (c) => {
  // A value left out is stored as null; a key left out is refused.
  const { metaKey, metaValue = null } = await bodyOf<SaveUserMetaRequest>(c);
  if (!metaKey) throw new Refusal('metaKey is missing');
  setMeta(signedIn(c), metaKey, metaValue);
  return c.json({ success: true });
});
account.delete('/user-meta/delete-self-by-key', async (c) => {
  const { metaKey = '' } = await bodyOf<SaveUserMetaRequest>(c);
  // Deleting a key that was never stored succeeds as well.
  signedIn(c).meta.delete(metaKey);
  return c.json({ success: true });
});

// Records that nobody reads back.
account.post('/user-action/record-user-action-with-auth', (c) => c.json(signedIn(c) && {}));
// Guests have no account, so this one does without the sign-in that its neighbours ask for.
account.post('/user-action/record-guest-action', (c) => c.json({}));
account.post('/user-status-log/self/location', (c) => c.json(signedIn(c) && {}));
account.post('/commons/self-send-email-with-template-and-data', (c) => c.json(signedIn(c) && {}));
