import type { ScreenName } from '@/constants/screenNames';

/**
 * What each screen is opened with. A screen without a row takes anything and reads nothing. Parameters may come from
 * links and notifications too: screens check what they act on.
 */
export interface ScreenParams {
  [name: string]: object | undefined;
}

/** `isByGoBack`: the rider came back to the screen. */
export type ScreenProps<Name extends ScreenName | string = string> = {
  route: { key?: string; name: string; params: ScreenParams[Name] & { isByGoBack?: boolean } };
};
