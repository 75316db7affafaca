/*
 * Maps the name of each history screen to a loader that imports its module only when called and
 * then picks the component out by its export name. `satisfies` checks the map against
 * `ScreenLoaders` and still keeps the exact keys in its type, so a lookup by an unlisted name
 * fails to compile.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Past rides, bills, minutes and coins. */
export const historyScreens = {
  [S.HISTORY_RECORD_SCREEN]: () => import('./HistoryRecordScreen').then((module) => module.HistoryRecordScreen),
  [S.RENTAL_LOG_DETAILS_SCREEN]: () => import('./rides/RentalLogDetails').then((module) => module.RentalLogDetails),
  [S.CONTRACT_BILL_LIST_SCREEN]: () =>
    import('./plans/ContractBillListScreen').then((module) => module.ContractBillListScreen),
  [S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN]: () =>
    import('./plans/RidePlanMinutesRecordListScreen').then((module) => module.RidePlanMinutesRecordListScreen),
  [S.RAVO_COIN_RECORD_SCREEN]: () =>
    import('./coins/RavoCoinRecordScreen').then((module) => module.RavoCoinRecordScreen),
  [S.SUSPENDED_LOG_DETAILS_SCREEN]: () =>
    import('./SuspendedLogDetailsScreen').then((module) => module.SuspendedLogDetailsScreen),
} satisfies ScreenLoaders;
