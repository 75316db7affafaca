import './cleanUp';
import { AccessTokenManager } from '@/api/accessToken';
import type { UserInput } from '@/models/user';
import { transformUserInstance } from '@/stores/userStore';

export const TOKEN = 'token';

export const ACCOUNT_ID = 7;

/** The phone as it is once the rider has been recognised. With `{}` it hasn't read the profile yet. */
export async function signIn(rider: UserInput = { id: ACCOUNT_ID }) {
  await new AccessTokenManager().set(TOKEN);
  transformUserInstance()({ ...rider, auth: { accountId: rider.id ?? ACCOUNT_ID, accessToken: TOKEN } });
}
