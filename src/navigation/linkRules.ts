import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';
import type { ScreenParams, ScreenRoute } from './screenParams';
import { SCREENS } from './screenRegistry';

const rows = new Map<unknown, (typeof SCREENS)[number]>(SCREENS.map((row) => [row.name, row]));

/** Whether a name from outside the app names a screen. */
export const isScreenName = (name: unknown): name is ScreenName => rows.has(name);

export const mayLinkOpen = (name: unknown): name is ScreenName =>
  isScreenName(name) && rows.get(name)?.isClosedToLinks !== true;

/**
 * All that a link may bring, by the screen that it opens: what tells the screen its subject, such as an id, a kind or a
 * tab, and screens to go on to. Anybody can write a link, so names, amounts, texts and receipts come from the service.
 */
const CARRIED: { [Name in ScreenName & keyof ScreenParams]?: readonly (keyof ScreenParams[Name])[] } = {
  [S.EMAIL_VERIFY_SCREEN]: ['isUpdateEmail'],
  [S.RAVO_CARD_BINDING_SCREEN]: ['rec_trade_id', 'status'],
  [S.RAVO_CARD_EDITING_SCREEN]: ['rec_trade_id', 'status'],
  [S.SUSPENDED_LOG_DETAILS_SCREEN]: ['suspendedId'],
  [S.TEACHING_FOR_FIRST_TIME_RENT_SCOOTER]: ['fromScreen'],
  [S.TEACHING_FOR_FIRST_TIME_RENT_VEHICLE]: ['fromScreen'],
  [S.TOP_UP_MINUTES_SCREEN]: ['topUpMinutesId'],
  [S.MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN]: ['confirmScreen'],
  [S.PLAN_SCREEN]: ['ridePlanType', 'defaultSelectedRidePlanId'],
  [S.LIQUIDATED_DAMAGES_CHECK_SCREEN]: ['userContractId'],
  [S.PURCHASE_CONTRACT_SCREEN]: ['ridePlanId', 'contractId'],
  [S.QUESTION_REPORT_SCREEN]: ['aboutRentalLog'],
  [S.ANNOUNCEMENT_SCREEN]: ['id'],
  [S.RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN]: ['fromScreen'],
  [S.RENTAL_LOG_DETAILS_SCREEN]: ['rentalLogId', 'machineType'],
  [S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN]: ['userContractId', 'userRidePlanId'],
  [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN]: ['fromScreen'],
  [S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN]: ['advertisementId'],
  [S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN]: ['advertisementId'],
  [S.JOBS_SCREEN]: ['entryMethod', 'defaultFilterJobType'],
};

const isClosed = (value: unknown) => isScreenName(value) && !mayLinkOpen(value);

/** The screen that a link asks for, with what it may carry. null: no link may open it, or lead on to where it wants. */
export function linkedRoute(name: unknown, given: Record<string, unknown> = {}): ScreenRoute | null {
  if (!mayLinkOpen(name)) return null;
  const keys: readonly string[] = (CARRIED as Record<string, readonly string[] | undefined>)[name] ?? [];
  const carried = keys.flatMap((key) => {
    const value = Object.hasOwn(given, key) ? given[key] : undefined;
    return ['string', 'number', 'boolean'].includes(typeof value) ? [[key, value] as const] : [];
  });
  if (carried.some(([, value]) => isClosed(value))) return null;
  return { name, params: Object.fromEntries(carried) } as ScreenRoute;
}
