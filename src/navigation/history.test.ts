/*
 * Covers the two halves of a move between screens: what the history holds afterwards, and which
 * transition is played. The history rows give the entries so far, the screen being left, the
 * target, the options and the expected entries.
 */
import type { Route } from '@/stores/routeStore';
import { afterForwardMove, backTarget } from './history';
import {
  getNavigationAnimation,
  noAnimation,
  slideAnimationFromBottom,
  slideAnimationFromLeft,
  slideAnimationFromTop,
} from './transitions';

const A: Route = { name: 'A', params: { id: 1 } };
const B: Route = { name: 'B', params: {} };

// In the checkout row the last entry R has no coupon, so the target isn't the way back. One option
// then drops R and the other leaves out B, which leaves `[A]`.
test.each([
  ['a new screen is added behind', [A], B, { name: 'C', params: {} }, {}, [A, B]],
  ['the way back uses up its entry', [A], B, { name: 'A', params: { id: 1 } }, {}, []],
  ['the same screen with other parameters is a new one', [A], B, { name: 'A', params: { id: 2 } }, {}, [A, B]],
  ['no parameters differ from empty ones', [{ name: 'A' }], B, { name: 'A', params: {} }, {}, [{ name: 'A' }, B]],
  [
    'a screen that leaves no trace',
    [A],
    B,
    { name: 'C', params: {} },
    { ignoreAddCurrentPageToRouteHistory: true },
    [A],
  ],
  [
    'back to a checkout with a coupon',
    [A, { name: 'R', params: {} }],
    B,
    { name: 'R', params: { coupon: 1 } },
    { ignoreAddCurrentPageToRouteHistory: true, removeLastRoteInRouteHistory: true },
    [A],
  ],
])('%s', (_, history, current, target, options, expected) => {
  expect(afterForwardMove(history, current, target, options)).toEqual(expected);
});

test('a screen can tell that the rider came back to it', () => {
  expect(backTarget(A)).toEqual({ name: 'A', params: { id: 1, isByGoBack: true } });
});

// Direction matters: the scanner comes in from the bottom, and the dashboard after it from the
// top.
test.each([
  ['DASHBOARD_SCREEN', 'SCAN_QR_CODE', slideAnimationFromBottom],
  ['SCAN_QR_CODE', 'DASHBOARD_SCREEN', slideAnimationFromTop],
  ['PLAN_SCREEN', 'PLAN_LIST_SCREEN', slideAnimationFromLeft],
  ['PLAN_LIST_SCREEN', 'HISTORY_RECORD_SCREEN', slideAnimationFromTop],
  ['ACHIEVE_USER_MISSION_HINT_SCREEN', 'PLAN_LIST_SCREEN', slideAnimationFromBottom],
  ['GETTING_BILL_SCREEN', 'RETURNING_MACHINE_SCREEN', noAnimation],
  ['SPLASH_SCREEN', 'REGISTER_SCREEN', noAnimation],
  ['MEMBER_SETTING_SCREEN', 'ABOUT_SCREEN', undefined],
])('from %s to %s', (left, entered, transition) => {
  // `toBe` compares identity, so an equal copy of a transition would fail. A pair without a rule
  // gives undefined.
  expect(getNavigationAnimation({ name: left }, { name: entered })).toBe(transition);
});
