/*
 * Translates the plan state into what the member home's header says and which links it offers. It
 * is a pure function, with no hooks, so it can be tested without rendering.
 */
import { ScreenNames } from '@/constants/screenNames';
import { Contract } from '@/models/contract';
import type { PlanState } from '@/models/plan/planState';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';

/** Counted down in place of a text. */
type Countdown = { endsAt: string | null };

export type HeaderStatusConfig = {
  /** Large. */
  statusTitle?: string;
  /** Beside it, smaller. */
  statusTitleSuffix?: string;
  /**
   * Readers tell the two apart with typeof, so a countdown must stay an object even when its end
   * is null.
   */
  title: string | Countdown;
  displayShoppingLink: boolean;
  shoppingLinkText?: string;
  /**
   * Limited to these two screens; the header also needs displayShoppingLink before it draws the
   * button.
   */
  shoppingLinkScreen?: (typeof ScreenNames)['PLAN_LIST_SCREEN' | 'TOP_UP_MINUTES_SCREEN'];
  displayComboMissionLink: boolean;
};

export function getHeaderStatusConfig(plan: PlanState): HeaderStatusConfig {
  switch (plan.kind) {
    // Neither a wrong offer nor a wrong number.
    case 'UNKNOWN':
    case 'FAILED':
      return { title: '', displayShoppingLink: false, displayComboMissionLink: false };
    case 'PAUSED':
      return { title: '方案暫停中', displayShoppingLink: false, displayComboMissionLink: true };
    case 'NONE':
      return {
        statusTitleSuffix: '快來購買方案',
        title: '套用方案免起步價',
        displayShoppingLink: true,
        shoppingLinkText: '查看方案',
        shoppingLinkScreen: ScreenNames.PLAN_LIST_SCREEN,
        displayComboMissionLink: false,
      };
    // Shows the name of the pass and its end in place of minutes, and offers no top-up.
    case 'HOURLY': {
      const { ridePlan, endDate } = plan.userRidePlan;
      const { contractInstallment, contract } = plan.userContract;
      return {
        statusTitle: Contract.getShowName(ridePlan, contractInstallment, contract.nickname, {
          suffixText: RIDE_PLAN_TYPE_MAP.HOURLY,
        }),
        title: { endsAt: endDate },
        displayShoppingLink: false,
        displayComboMissionLink: true,
      };
    }
    // Monthly and old plans end up here. Zero minutes become "0", a non-empty string, so the
    // header still draws the figure.
    default:
      return {
        statusTitle: String(plan.userRidePlan.remainingMinutes),
        statusTitleSuffix: '分鐘',
        title: '可用時數',
        displayShoppingLink: true,
        shoppingLinkText: '加值時數',
        shoppingLinkScreen: ScreenNames.TOP_UP_MINUTES_SCREEN,
        displayComboMissionLink: true,
      };
  }
}
