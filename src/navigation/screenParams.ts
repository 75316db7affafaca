import type { ScreenName } from '@/constants/screenNames';
import type { ClosedToLinks } from './screenRegistry';

/**
 * What each screen is opened with. A screen declares its own, in its own file:
 *
 *     declare module '@/navigation/screenParams' {
 *       interface ScreenParams {
 *         PLAN_SCREEN: { ridePlanId: number };
 *       }
 *     }
 *
 * From then on every move to it is checked. A screen that takes none may say so (`NoParams`). One that declares nothing
 * can be opened with anything, and can't read it.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the screens fill it
export interface ScreenParams {}

export type NoParams = Record<string, never>;

export type ParamsOf<Name extends ScreenName> = Name extends keyof ScreenParams ? ScreenParams[Name] : object;

type NeedsNone<Params> = Record<never, never> extends Params ? true : false;

/** Screens that can be opened by their name alone: for tables of links, and dialogs that lead on. */
export type PlainScreenName = {
  [Name in ScreenName]: NeedsNone<ParamsOf<Name>> extends true ? Name : never;
}[ScreenName];

/** What follows a screen's name: its parameters, which may be left out where it needs none, then the rest. */
export type ParamsAnd<Name extends ScreenName, Rest extends unknown[] = []> = [Name] extends [PlainScreenName]
  ? [params?: ParamsOf<Name>, ...rest: Rest]
  : [params: ParamsOf<Name>, ...rest: Rest];

/** A screen with its parameters, as `routeTo` makes it. */
export type ScreenRoute = {
  [Name in ScreenName]: Name extends PlainScreenName
    ? { name: Name; params?: ParamsOf<Name> }
    : { name: Name; params: ParamsOf<Name> };
}[ScreenName];

/** For moves that are made later or elsewhere: a reset, the goal of a checkout. */
export const routeTo = <Name extends ScreenName>(name: Name, ...[params]: ParamsAnd<Name>) =>
  (params ? { name, params } : { name }) as ScreenRoute;

/** Anybody can write a link: a screen that links may open finds what it declared, or something else, or nothing. */
type Unchecked<Params> = { [Key in keyof Params]?: unknown };

type Given<Name extends keyof ScreenParams & ScreenName> = ScreenParams[Name] extends NoParams
  ? unknown
  : Name extends ClosedToLinks
    ? ScreenParams[Name]
    : Unchecked<ScreenParams[Name]>;

type WhenLeftOut<Name> = Name extends PlainScreenName ? undefined : never;

/** `isByGoBack`: the rider came back to the screen. */
export type ScreenProps<Name extends keyof ScreenParams & ScreenName> = {
  route: {
    key?: string;
    name: Name;
    params: (Given<Name> & { isByGoBack?: boolean }) | (Name extends ClosedToLinks ? WhenLeftOut<Name> : undefined);
  };
};
