import { setTimeout as wait } from 'node:timers/promises';
import type { LoginData } from '@/models/records/account';
import type { EmailUpdated } from '@/models/records/socket';
import { newId } from './ids';
import { createRider, findRiderByEmail, type Rider } from './riders/rider';
import { issueToken } from './tokens';
import type { World } from './world';

/** A mail with a link. Opening it is what the rider does in the mail app. */
export type Mail = {
  id: number;
  purpose: 'login' | 'create-account' | 'update-email';
  to: string;
  /** Whose address it will be: "update-email" only. */
  accountId?: number;
  sentAt: string;
  isOpened: boolean;
  /** The sign-in result, published again to an app that missed it. */
  published?: LoginData;
};
export type Sms = { id: number; mobileNumber: string; code: string; sentAt: string };

export function sendMail(world: World, mail: Pick<Mail, 'purpose' | 'to' | 'accountId'>) {
  const sent: Mail = { id: newId(world), sentAt: new Date().toISOString(), isOpened: false, ...mail };
  world.mails.push(sent);
  if (world.opensMailsAfterMs !== null) {
    wait(world.opensMailsAfterMs, undefined, { ref: false }).then(() => openMail(world, sent));
  }
}

function signIn(world: World, mail: Mail, rider: Rider) {
  mail.published = { accessToken: { id: issueToken(world, rider) }, user: { userId: rider.account.id } };
  world.sockets.publish(`login__${mail.to}`, mail.published);
}

function changeEmail(world: World, mail: Mail, rider: Rider) {
  rider.account.email = mail.to;
  rider.account.emailVerified = true;
  const token = issueToken(world, rider);
  // An app that was away finds the new token here.
  rider.meta.set('update_token', { metaKey: 'update_token', metaValue: token, createdAt: new Date().toISOString() });
  const data: EmailUpdated = { email: mail.to, accessToken: { id: token } };
  world.sockets.publish(`update-email__${rider.account.id}`, data);
}

export function openMail(world: World, mail: Mail) {
  if (mail.isOpened) return;
  mail.isOpened = true;
  if (mail.purpose === 'update-email') {
    const rider = world.riders.find(({ account }) => account.id === mail.accountId);
    if (rider) changeEmail(world, mail, rider);
    return;
  }
  signIn(world, mail, findRiderByEmail(world, mail.to) ?? createRider(world, { email: mail.to, emailVerified: true }));
}

/** The result of the newest link, as long as it is the newest: asking for another mail takes it back. */
export const publishedLogin = (world: World, email: string) =>
  world.mails.findLast(({ to, purpose }) => to === email && purpose !== 'update-email')?.published;

export function sendSms(world: World, mobileNumber: string) {
  const code = String(100_000 + Math.floor(world.random() * 900_000));
  const sms: Sms = { id: newId(world), mobileNumber, code, sentAt: new Date().toISOString() };
  world.sms.push(sms);
  return sms;
}
