/*
 * Chooses how the picture changes when one screen takes another's place. Each transition is a set
 * of stack options, ready to be put on the screen that leaves just before the move; the moving
 * ones turn that card's own progress into a shift or an opacity. Two ordered tables of rules then
 * say which pair of screens gets which transition: the one that goes by the screen left is asked
 * first, the one that goes by the target only if the first has no match. Where neither matches,
 * the caller's fallback for forward or back applies.
 */
import type { StackCardInterpolationProps, StackNavigationOptions } from '@react-navigation/stack';
import { ScreenNames as S } from '@/constants/screenNames';
import type { Route } from '@/stores/routeStore';

export type Transition = StackNavigationOptions;

/**
 * A replaced screen leaves over the one that takes its place. So the screen that leaves carries the transition:
 * for a change that comes from the right it goes to the left.
 */
function leaving(move: (props: StackCardInterpolationProps) => object): Transition {
  // `animation` has to be named here: options set on a screen are merged into the earlier ones, so
  // a 'none' from `noAnimation` would otherwise stay and keep the interpolator from being seen.
  return { animation: 'default', cardStyleInterpolator: (props) => ({ cardStyle: move(props) }) };
}

/**
 * `direction` is where the leaving card goes, -1 for left or up and 1 for right or down. It is
 * therefore the opposite of the side in the exported names, which tell where the next screen seems
 * to come from.
 */
const slide = (axis: 'translateX' | 'translateY', direction: 1 | -1) =>
  leaving(({ current, layouts: { screen } }) => {
    // A full screen's width or height, so that nothing of the card is left in sight at the end.
    const distance = direction * (axis === 'translateX' ? screen.width : screen.height);
    // Progress falls from 1 to 0 while the card leaves. On a screen 400 wide with direction -1 the
    // shift goes from 0 over -200 at half way to -400.
    const shift = current.progress.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] });
    return { transform: [axis === 'translateX' ? { translateX: shift } : { translateY: shift }] };
  });

/**
 * A choice like the others: a rule that names it yields this object, not undefined, so the
 * caller's fallback slide stays out.
 */
export const noAnimation: Transition = { animation: 'none' };
export const slideAnimationFromRight = slide('translateX', -1);
export const slideAnimationFromLeft = slide('translateX', 1);
/**
 * The card goes up and uncovers the next screen from its lower edge.
 */
export const slideAnimationFromBottom = slide('translateY', -1);
export const slideAnimationFromTop = slide('translateY', 1);
/**
 * Progress already runs within 0 and 1, so it serves as the opacity without a range of its own.
 */
export const animationForFade = leaving(({ current }) => ({ opacity: current.progress }));

/**
 * Which field a rule needs depends on its table: the lookup passes over a rule without `from` in
 * the first and one without `to` in the second.
 */
type Rule = { from?: string[]; to?: string[]; animation: Transition };

/** The screen that is left has the first word. A rule without `to` holds for every target. */
const BY_SCREEN_LEFT: Rule[] = [
  {
    from: [S.SPLASH_SCREEN],
    animation: noAnimation,
  },
  {
    from: [S.EMAIL_VERIFY_SCREEN, S.PHONE_NUMBER_VERIFY_SCREEN],
    to: [S.REGISTER_SCREEN],
    animation: slideAnimationFromLeft,
  },
  {
    from: [S.DASHBOARD_SCREEN],
    to: [S.SCAN_QR_CODE, S.SCAN_QR_CODE_TO_RENT_DEVICE, S.HELP_CENTER_SCREEN, S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN],
    animation: slideAnimationFromBottom,
  },
  {
    from: [S.GUEST_DASHBOARD_SCREEN],
    to: [S.HELP_CENTER_SCREEN],
    animation: slideAnimationFromBottom,
  },
  {
    from: [S.HELP_CENTER_SCREEN],
    to: [S.DASHBOARD_SCREEN, S.GUEST_DASHBOARD_SCREEN],
    animation: slideAnimationFromBottom,
  },
  {
    from: [S.HELP_CENTER_SCREEN],
    to: [S.REGISTER_SCREEN],
    animation: slideAnimationFromLeft,
  },
  {
    from: [
      S.SCAN_QR_CODE,
      S.SCAN_QR_CODE_TO_RENT_DEVICE,
      S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN,
      S.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN,
      S.REDIRECT_USE_USER_COUPON_SCREEN,
    ],
    to: [S.DASHBOARD_SCREEN],
    animation: slideAnimationFromTop,
  },
  {
    from: [
      S.SUCCESSFUL_CHECKOUT_SCREEN,
      S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN,
      S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN,
      S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN,
      S.DETECT_DEVICE_BIND_SCREEN,
      S.ONBOARD_INVESTIGATION_SCREEN,
      S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN,
      S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN,
    ],
    to: [S.DASHBOARD_SCREEN, S.CHANGE_DEVICE_BIND_SCREEN],
    animation: noAnimation,
  },
  {
    from: [
      S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN,
      S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN,
      S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN,
      S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN,
    ],
    to: [S.PERSONAL_PROFILE_SCREEN],
    animation: noAnimation,
  },
  {
    from: [S.APPLY_CONTRACT_REFUND_SCREEN, S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN],
    animation: noAnimation,
  },
  {
    from: [S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN],
    to: [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN],
    animation: noAnimation,
  },
  {
    from: [S.ACHIEVE_USER_MISSION_HINT_SCREEN],
    to: [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN],
    animation: noAnimation,
  },
  {
    from: [S.ACHIEVE_USER_MISSION_HINT_SCREEN],
    to: [S.DASHBOARD_SCREEN],
    animation: slideAnimationFromTop,
  },
  {
    from: [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN],
    animation: slideAnimationFromTop,
  },
  {
    from: [S.PLAN_LIST_SCREEN],
    to: [S.PLAN_SCREEN],
    animation: slideAnimationFromRight,
  },
  {
    from: [S.PLAN_LIST_SCREEN],
    animation: slideAnimationFromTop,
  },
  {
    from: [S.PLAN_SCREEN],
    to: [S.PLAN_LIST_SCREEN],
    animation: slideAnimationFromLeft,
  },
  {
    from: [S.PLAN_SCREEN],
    animation: slideAnimationFromRight,
  },
  {
    from: [S.ALTER_NEXT_RIDE_PLAN_SCREEN],
    to: [S.TERMINATION_CONTRACT_SURVEY_SCREEN],
    animation: slideAnimationFromBottom,
  },
  {
    from: [S.TERMINATION_CONTRACT_SURVEY_SCREEN],
    to: [S.ALTER_NEXT_RIDE_PLAN_SCREEN],
    animation: slideAnimationFromTop,
  },
  {
    from: [S.JOBS_SCREEN],
    to: [S.DASHBOARD_SCREEN],
    animation: slideAnimationFromLeft,
  },
];

/**
 * Only `to` is read here; a `from` would have no effect. These rules hold for whatever screen is
 * left, unless the table above has already answered.
 */
const BY_TARGET: Rule[] = [
  {
    to: [
      S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN,
      S.REDIRECT_USE_USER_COUPON_SCREEN,
      S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN,
      S.PLAN_LIST_SCREEN,
    ],
    animation: slideAnimationFromBottom,
  },
  {
    to: [
      S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN,
      S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN,
      S.GETTING_BILL_SCREEN,
      S.RETURNING_MACHINE_SCREEN,
      S.SUCCESSFUL_CHECKOUT_SCREEN,
      S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN,
      S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN,
      S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN,
      S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN,
      S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN,
      S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN,
      S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN,
    ],
    animation: noAnimation,
  },
];

/** The transition between two screens, or undefined where the kind of move decides. */
export function getNavigationAnimation(left: Route, entered: Route): Transition | undefined {
  // The first match wins, so a rule with `to` must stand before the one without it for the same
  // screen. From PLAN_LIST_SCREEN to PLAN_SCREEN the slide is from the right, to any other target
  // from the top. PLAN_SCREEN to PLAN_LIST_SCREEN slides from the left although the second table
  // knows that target too; from DASHBOARD_SCREEN the second table decides, and it slides from the
  // bottom.
  const rule =
    BY_SCREEN_LEFT.find(({ from, to }) => from?.includes(left.name) && (!to || to.includes(entered.name))) ??
    BY_TARGET.find(({ to }) => to?.includes(entered.name));
  return rule?.animation;
}
