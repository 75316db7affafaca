/*
 * Answers the account requests: checking and issuing tokens, signing in by mail, provider or SMS
 * code, changing the mobile number, logging out and deleting the account. Access tokens live in
 * the world's token map, and routes that need a rider get it from signedIn. Signing in by mail
 * takes several steps: one request sends the mail, and the login data published for that address
 * can be fetched later. Failures found in these handlers come back as an error body, not as a
 * throw.
 */
import type {
  AuthReply,
  ErrorReply,
  OnceTimeTokenReply,
  PublishedLoginReply,
  SuccessReply,
  TokenReply,
} from '@/models/records/account';
import { bodyOf, type ServiceContext, signedIn, subject } from '../context';
import { publishedLogin, sendMail, sendSms } from '../mails';
import { createRider, findRiderByEmail } from '../riders/rider';
import { issueOnceToken, issueToken, riderOfToken, signOutEverywhere } from '../tokens';

export const session = subject();

session.get('/accounts/auth/:token', (c) => {
  const rider = riderOfToken(c.get('world'), c.req.param('token'));
  return c.json((rider ? { userId: rider.account.id } : { error: 'INVALID_TOKEN' }) satisfies AuthReply);
});

session.post('/accounts/keep-login', (c) =>
  c.json({ token: { id: issueToken(c.get('world'), signedIn(c)) } } satisfies TokenReply),
);

session.get('/accounts/get-one-time-token', (c) =>
  c.json({ token: issueOnceToken(c.get('world'), signedIn(c)) } satisfies OnceTimeTokenReply),
);

session.post('/accounts/logout', (c) => {
  // Removes only the token that this request came with, so the rider's other tokens go on working.
  // The header is taken whole, with no prefix cut off, and comes before the query; an unknown
  // token gets the same empty answer.
  c.get('world').tokens.delete(c.req.header('Authorization') ?? c.req.query('access_token') ?? '');
  return c.json({});
});

session.post('/accounts/soft-delete-self-account', (c) => {
  const world = c.get('world');
  const rider = signedIn(c);
  signOutEverywhere(world, rider);
  // Removed in place, since the world's list of riders is shared and can't be replaced. From here
  // on riderOfToken finds no rider for this account.
  world.riders.splice(world.riders.indexOf(rider), 1);
  return c.json({});
});

type EmailRequest = { email: string };
const refuse = (c: ServiceContext, error: string) => c.json({ error } satisfies ErrorReply);

session.post('/accounts/require-email-verification-for-login', async (c) => {
  const { email = '' } = await bodyOf<EmailRequest>(c);
  // The mirror image of the check for a new account below: signing in needs a known address,
  // creating an account a free one.
  if (!findRiderByEmail(c.get('world'), email)) return refuse(c, 'ACCOUNT_NOT_FOUND');
  sendMail(c.get('world'), { purpose: 'login', to: email });
  return c.json({});
});

session.post('/accounts/require-email-verification-for-create-account', async (c) => {
  const { email = '' } = await bodyOf<EmailRequest>(c);
  if (findRiderByEmail(c.get('world'), email)) return refuse(c, 'EMAIL_EXISTS');
  sendMail(c.get('world'), { purpose: 'create-account', to: email });
  return c.json({});
});

session.post('/accounts/require-email-verification-for-update-email', async (c) => {
  const { email = '' } = await bodyOf<EmailRequest>(c);
  const accountId = signedIn(c).account.id;
  // The search isn't told who is asking, so the rider's own present address counts as taken too.
  if (findRiderByEmail(c.get('world'), email)) return refuse(c, 'EMAIL_EXISTS');
  // The mail carries the account's id because the new address doesn't lead to the account yet.
  sendMail(c.get('world'), { purpose: 'update-email', to: email, accountId });
  return c.json({});
});

session.get('/accounts/republish-login-data/:email', (c) => {
  const email = c.req.param('email');
  const publishedData = publishedLogin(c.get('world'), email);
  // Sent on the channel that a waiting app may follow without a token, and also in the reply, so
  // the app gets the data by whichever way works.
  if (publishedData) c.get('world').sockets.publish(`login__${email}`, publishedData);
  return c.json((publishedData ? { publishedData } : {}) satisfies PublishedLoginReply);
});

type ProviderResult = { email?: string; user?: { email?: string }; data?: { user?: { email?: string } } };

session.post('/accounts/sign-in-with-google', async (c) => {
  const world = c.get('world');
  const result = await bodyOf<ProviderResult>(c);
  // Two shapes of the provider's result are understood, the nested one first. An email at the top
  // level is not read here, only in the Apple route.
  const email = result.data?.user?.email ?? result.user?.email;
  if (!email) return refuse(c, 'INVALID_TOKEN');
  // The first sign-in creates the account and later ones find it by its address, so an account
  // made by mail with the same address is used as well.
  const rider =
    findRiderByEmail(world, email) ??
    createRider(world, { email, emailVerified: true, thirdPartySignInId: `google-email-${email}` });
  return c.json({ token: { id: issueToken(world, rider) } } satisfies TokenReply);
});

/** Apple names the address at the first sign-in only; an unknown account has to be made in another way. */
session.post('/accounts/sign-in-with-apple', async (c) => {
  const rider = findRiderByEmail(c.get('world'), (await bodyOf<ProviderResult>(c)).email ?? '');
  if (!rider) return refuse(c, 'ACCOUNT_NOT_FOUND');
  return c.json({ token: { id: issueToken(c.get('world'), rider) } } satisfies TokenReply);
});

type MobileRequest = { mobileNumber: string; verificationCode: string };

session.post('/accounts/require-mobile-verification-code-for-update', async (c) => {
  // Called for its check alone; the rider isn't used.
  signedIn(c);
  const { mobileNumber = '' } = await bodyOf<MobileRequest>(c);
  sendSms(c.get('world'), mobileNumber);
  return c.json({});
});

session.post('/accounts/verify-mobile-number-and-update', async (c) => {
  const { account } = signedIn(c);
  const { mobileNumber = '', verificationCode } = await bodyOf<MobileRequest>(c);
  // The latest message to the number counts: after codes were sent twice, only the second one
  // fits.
  const sent = c.get('world').sms.findLast((sms) => sms.mobileNumber === mobileNumber);
  if (!sent || sent.code !== verificationCode) return refuse(c, 'VALIDATION_FAILED');
  // Changes the rider's own account object, which is what the sign-in by SMS searches by number.
  Object.assign(account, { mobileNumber, mobileNumberVerified: true });
  return c.json({ success: true } satisfies SuccessReply);
});

session.get('/accounts/get-mobile-verification-code', (c) => {
  sendSms(c.get('world'), c.req.query('number') ?? '');
  return c.json({ success: true } satisfies SuccessReply);
});

session.post('/accounts/verify-mobile-verification-code', async (c) => {
  const world = c.get('world');
  const { accountMobileNumber, verificationCode } = await bodyOf<MobileRequest & { accountMobileNumber: string }>(c);
  const sent = world.sms.findLast((sms) => sms.mobileNumber === accountMobileNumber);
  const rider = world.riders.find(({ account }) => account.mobileNumber === accountMobileNumber);
  // One error for an unknown number, a code never sent and a wrong code, so the reply doesn't tell
  // which it was.
  if (!rider || !sent || sent.code !== verificationCode) return refuse(c, 'VALIDATION_FAILED');
  // The token is plain text here, not wrapped in an object with an id as in the other sign-in
  // replies.
  return c.json({ token: issueToken(world, rider) });
});
