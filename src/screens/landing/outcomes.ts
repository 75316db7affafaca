import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';
import type { AccountRecord } from '@/models/records/account';
import type { User } from '@/models/user';
import { mayLinkOpen } from '@/navigation/linkRules';
import { type ParamsAnd, routeTo, type ScreenRoute } from '@/navigation/screenParams';

/** Where a link ends: on a screen, before the screen that was left, or with a notice. */
export type Outcome =
  | { kind: 'screen'; route: ScreenRoute }
  | { kind: 'back' }
  | { kind: 'register' }
  | { kind: 'warning'; type: 'URL_ERROR' | 'NO_RIDE_PLAN' };

export const screen = <Name extends ScreenName>(name: Name, ...params: ParamsAnd<Name>): Outcome => ({
  kind: 'screen',
  route: routeTo(name, ...params),
});
export const DASHBOARD = screen(S.DASHBOARD_SCREEN);
const URL_ERROR: Outcome = { kind: 'warning', type: 'URL_ERROR' };

/** Links carry one parameter, the JSON text of a record. Anything else counts as an empty one. */
function recordOf(param: unknown): Record<string, unknown> {
  try {
    const value = JSON.parse(String(param));
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? value : {};
  } catch {
    return {};
  }
}

/** The screen that the link names, if a link may open it. */
export function redirectionOutcome(param: unknown): Outcome {
  const { screen: name, params } = recordOf(param);
  const given = typeof params === 'object' && params !== null ? params : {};
  return mayLinkOpen(name, given) ? screen(name, given) : URL_ERROR;
}

type Rider = Pick<User, 'isMobileVerified' | 'boundDeviceImei'>;

/**
 * What lies behind a screen that a link has opened. Who is not ready to ride, or not known well enough, goes by way of
 * the register screen, which leads on by itself. The dashboard and receipts, which no link may name, have no way back.
 */
export function wayBackFrom({ name }: ScreenRoute, rider: Rider, deviceId: string | null): ScreenRoute[] {
  if (name === S.DASHBOARD_SCREEN || name === S.REGISTER_SCREEN || !mayLinkOpen(name, {})) return [];
  const isReady = rider.isMobileVerified && !!deviceId && rider.boundDeviceImei === deviceId;
  return [routeTo(isReady ? S.DASHBOARD_SCREEN : S.REGISTER_SCREEN)];
}

/** The link proves that the plan is on sale; riders choose it on their own way. */
export function contractOutcome(param: unknown, plans: readonly { id: unknown }[]): Outcome {
  const { ridePlanId } = recordOf(param);
  if (!ridePlanId) return URL_ERROR;
  return plans.some(({ id }) => id === ridePlanId) ? DASHBOARD : { kind: 'warning', type: 'NO_RIDE_PLAN' };
}

/** Back from the card issuer: riders with a bound phone edit their cards, others are still registering. */
export function bindCardOutcome(profile: Partial<AccountRecord> | null, params: object): Outcome {
  if (!profile?.id) return { kind: 'register' };
  return screen(profile.boundDeviceImei ? S.RAVO_CARD_EDITING_SCREEN : S.RAVO_CARD_BINDING_SCREEN, params);
}
