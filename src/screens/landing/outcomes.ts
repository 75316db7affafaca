import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';
import type { AccountRecord } from '@/models/records/account';
import { linkedRoute, mayLinkOpen } from '@/navigation/linkRules';
import { type ParamsAnd, routeTo, type ScreenRoute } from '@/navigation/screenParams';

/** Where a link ends: on a screen, before the screen that was left, or with a notice. */
export type Outcome =
  | { kind: 'screen'; route: ScreenRoute }
  | { kind: 'back' }
  /** Before the screen that was left, which asks on. Where there is none, the landing asks on. */
  | { kind: 'unpaid' }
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
  const route = linkedRoute(name, typeof params === 'object' && params !== null ? { ...params } : {});
  return route ? { kind: 'screen', route } : URL_ERROR;
}

const RIDES_BEGIN_AT: ScreenName[] = [S.DASHBOARD_SCREEN, S.SCAN_QR_CODE, S.SCAN_QR_CODE_TO_RENT_DEVICE];

/** There a ride begins, so phone number and device must be settled. */
export const isForSettledRiders = ({ name }: ScreenRoute) => RIDES_BEGIN_AT.includes(name);

/**
 * The screen that a link has led to, with what lies behind it. Who is not ready to ride, or not known well enough, goes
 * by way of the register screen, which leads on by itself. Receipts, which no link may name, have no way back.
 */
export function stackOf(route: ScreenRoute, isSettled: boolean): ScreenRoute[] {
  if (!isSettled && isForSettledRiders(route)) return [routeTo(S.REGISTER_SCREEN)];
  const isHome = route.name === S.DASHBOARD_SCREEN || route.name === S.REGISTER_SCREEN;
  if (isHome || !mayLinkOpen(route.name)) return [route];
  return [routeTo(isSettled ? S.DASHBOARD_SCREEN : S.REGISTER_SCREEN), route];
}

/** The link proves that the plan is on sale; riders choose it on their own way. */
export function contractOutcome(param: unknown, plans: readonly { id: unknown }[]): Outcome {
  const { ridePlanId } = recordOf(param);
  if (!ridePlanId) return URL_ERROR;
  return plans.some(({ id }) => id === ridePlanId) ? DASHBOARD : { kind: 'warning', type: 'NO_RIDE_PLAN' };
}

/** Back from the card issuer: riders with a bound phone edit their cards, others are still registering. */
export function bindCardOutcome(profile: Partial<AccountRecord> | null, params: Record<string, unknown>): Outcome {
  if (!profile?.id) return { kind: 'register' };
  const route = linkedRoute(profile.boundDeviceImei ? S.RAVO_CARD_EDITING_SCREEN : S.RAVO_CARD_BINDING_SCREEN, params);
  return route ? { kind: 'screen', route } : URL_ERROR;
}
