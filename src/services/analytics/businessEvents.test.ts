/*
 * Pins down which event a button id or a change of screen turns into, with the cases that give
 * null and those that throw.
 */
import { navigateEventDictionary, pressEventDictionary } from './businessEvents';

// Button id, payload, expected answer. The row with `more: 1` has one key too many for the exact
// match and no `source`, so it gives null.
test.each([
  ['DASHBOARD_SCREEN_modal_START_turnOn', null, { event: 'turnon' }],
  ['DASHBOARD_SCREEN_main_confirm', { isOnboard: true }, { event: 'first_rent' }],
  [
    'DASHBOARD_SCREEN_main_confirm',
    { couponId: 3, userType: 'TOURIST', show: true },
    { event: 'visitor_cta_show', couponId: 3 },
  ],
  ['DASHBOARD_SCREEN_main_confirm', { couponId: 3, userType: 'TOURIST', show: true, more: 1 }, null],
  ['SUCCESSFUL_CHECKOUT_SCREEN_main_selectRate_4', null, { event: 'rent_satify', star: 4 }],
  [
    'PURCHASE_RIDE_PLAN_SCREEN_main_confirm',
    { type: 'linePay', contractId: 4 },
    { event: 'item_checkout_pressed', source: undefined, type: 'linePay', contractId: 4, couponId: undefined },
  ],
  ['PLAN_LIST_SCREEN_main_goToPLAN_SCREEN', { type: 'HOURLY' }, { event: 'shop_list_pressed', type: '悠遊券' }],
  [
    'NOVICE_TUTORIAL_WARNING_SECTION_SCREEN_main_confirm',
    { process_count: 4 },
    [{ event: 'tutorial_process', process_count: 4 }, { event: 'tutorial_finished' }],
  ],
  [
    'TAKE_PICTURE_FOR_RETURN_main_confirm',
    { event: 'photo_permission_popup_show' },
    { event: 'photo_permission_popup_show' },
  ],
  ['ABOUT_SCREEN_main_terms', null, null],
])('a press of %s with %j', (buttonId, payload, expected) => {
  // toEqual treats a key set to undefined like a missing one, so rows that list `source:
  // undefined` would pass without it too.
  expect(pressEventDictionary(buttonId, payload)).toEqual(expected);
});

// The first id has a rule that reads `answer` from a payload that isn't there; the second has no
// section to split at.
test.each(['REQUEST_PERMISSIONS_SCREEN_main_confirm', 'unknown_'])(
  '%s without what its row reads fails',
  (buttonId) => {
    expect(() => pressEventDictionary(buttonId, null)).toThrow();
  },
);

// Origin, destination, parameters, expected answer. The same move from SCAN_QR_CODE to
// DASHBOARD_SCREEN gives an event only when the parameters bring a `source`.
test.each([
  ['ABOUT_SCREEN', 'PLAN_LIST_SCREEN', undefined, { event: 'shop_list_show', source: 'ABOUT_SCREEN' }],
  ['ABOUT_SCREEN', 'TOP_UP_MINUTES_SCREEN', undefined, { event: 'topup_list_show' }],
  [
    'SCAN_QR_CODE',
    'DASHBOARD_SCREEN',
    { source: 'scan', isOnboard: true },
    { event: 'rent', source: 'scan', isOnboard: true },
  ],
  ['SCAN_QR_CODE', 'DASHBOARD_SCREEN', undefined, null],
  ['PLAN_LIST_SCREEN', 'ABOUT_SCREEN', undefined, null],
])('from %s to %s with %j', (fromPage, toPage, toPageParams, expected) => {
  expect(navigateEventDictionary({ fromPage, toPage, toPageParams })).toEqual(expected);
});
