/*
 * Translates button presses and changes of screen into named events, or null when there is nothing
 * to tell. Both are table lookups: a press is split into screen, section and trailing parts and
 * finds its rule under `screen-section`, while a navigation finds its rule under the destination,
 * and the rule can then look at the origin. The rules are functions that keep no state. Press
 * rules may throw when a payload is missing, so their caller has to catch; navigation rules read
 * the parameters with optional chaining and accept a move without them.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';

export type BusinessEvent = { event: string } & Record<string, unknown>;
/** null: nothing to tell. */
type Answer = BusinessEvent | BusinessEvent[] | null;

// biome-ignore lint/suspicious/noExplicitAny: each button brings fields of its own
type Payload = Record<string, any>;
/** `type` is the last part of the button's id, `before` the one before it. Without a payload `fields` is undefined. */
type Press = { buttonId: string; type: string; before: string | undefined; fields: Payload };
type PressRule = (press: Press) => Answer;

/**
 * The event is a function so that its fields are read only once the condition holds. A press that
 * fails the check can therefore come without a payload.
 */
const when = (holds: unknown, event: () => BusinessEvent): Answer => (holds ? event() : null);
const isConfirm = ({ type }: Press) => type === 'confirm';

/**
 * `?.` in the condition lets a press without a payload end in null; past it, `fields` is known to
 * exist. The name of the event comes from the payload as well.
 */
const paymentChosen: PressRule = (press) =>
  when(isConfirm(press) && press.fields?.setPaymentMethod === true, () => ({
    event: press.fields.event,
    type: press.fields.type,
  }));

const checkout: PressRule = (press) =>
  when(isConfirm(press), () => {
    // A confirm without a payload throws here, as undefined can't be destructured. Other buttons
    // of the section give null before this is reached.
    const { type, contractId, couponId, cost } = press.fields;
    return { event: 'checkout', type, contractId, couponId, cost };
  });

const purchase: PressRule = (press) =>
  when(isConfirm(press), () => {
    const { source, type, contractId, couponId } = press.fields;
    // A field that the button did not send stays in the event as undefined.
    return { event: 'item_checkout_pressed', source, type, contractId, couponId };
  });

/**
 * Compared with undefined, so a process_count of 0 still counts as a step. `fields` itself must
 * exist, or this throws.
 */
const tutorialStep: PressRule = ({ fields }) =>
  when(fields.process_count !== undefined, () => ({ event: 'tutorial_process', process_count: fields.process_count }));

/**
 * One key more or one less makes it false; the values don't matter.
 */
const hasExactly = (fields: Payload, names: string[]) =>
  Object.keys(fields).length === names.length && names.every((name) => name in fields);

/** The first of these that applies. */
const dashboardPress: PressRule = ({ fields }) => {
  if (!fields || Object.keys(fields).length === 0) return null;
  // Wins over the coupon events below, even if the payload has their fields too.
  if (fields.isOnboard === true) return { event: 'first_rent' };
  // Any other userType, or none at all, counts as 'visitor'.
  const rider = fields.userType === 'STUDENT_OR_STAFF' ? 'daily' : 'visitor';
  if (hasExactly(fields, ['couponId', 'userType', 'pressed'])) {
    return { event: `${rider}_cta_pressed`, couponId: fields.couponId };
  }
  if (hasExactly(fields, ['couponId', 'userType', 'show'])) {
    return { event: `${rider}_cta_show`, couponId: fields.couponId };
  }
  // The payload is passed on whole, so a field added at the button turns up in the event.
  if (fields.event?.includes('push_notification')) return fields as BusinessEvent;
  // Tests for the key, not its value: `source: undefined` still gives an event.
  return when('source' in fields, () => ({ event: 'pay_setting_show', source: fields.source }));
};

const DASHBOARD_DIALOGS: Record<string, string | undefined> = { turnOn: 'turnon', return: 'return' };

/** By screen and part of the screen. */
const PRESSES: Record<string, PressRule | undefined> = {
  [`${S.REGISTER_SCREEN}-main`]: ({ fields }) =>
    when(fields?.type, () => ({ event: 'email_authorized', type: fields.type })),
  [`${S.ONBOARD_INVESTIGATION_SCREEN}-main`]: (press) =>
    when(isConfirm(press), () => ({ event: 'kyc_form_submit', answer: press.fields.answer })),
  // There is no check for confirm: a press of any button in this section reads `answer`, and
  // throws without a payload.
  [`${S.REQUEST_PERMISSIONS_SCREEN}-main`]: ({ fields }) => ({
    event: 'gps_permission_pressed',
    answer: fields.answer,
  }),
  [`${S.PHONE_NUMBER_VERIFY_SCREEN}-main`]: (press) =>
    when(isConfirm(press) && press.fields?.isRegister === true, () => ({ event: 'mobile_number_entered' })),
  [`${S.RAVO_CARD_BINDING_SCREEN}-main`]: paymentChosen,
  [`${S.PAYMENT_METHOD_SETTING_SCREEN}-main`]: paymentChosen,
  [`${S.PAY_SETTING_SCREEN}-main`]: paymentChosen,
  // Reads nothing from the press, so any button in the section counts, with or without a payload.
  [`${S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN}-main`]: () => ({ event: 'park_tutorial_pressed' }),
  [`${S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN}-main`]: () => ({ event: 'return_tutorial_pressed' }),
  [`${S.APPLY_PASSPORT_FORM_SCREEN}-main`]: () => ({ event: 'passport_pressed' }),
  [`${S.DASHBOARD_SCREEN}-main`]: dashboardPress,
  // START_turnOn has the type 'turnOn' and gives 'turnon'. A type that is not in the table gives
  // null.
  [`${S.DASHBOARD_SCREEN}-modal`]: ({ type }) =>
    when(DASHBOARD_DIALOGS[type], () => ({ event: String(DASHBOARD_DIALOGS[type]) })),
  // The reports count the event under this spelling.
  [`${S.SUCCESSFUL_CHECKOUT_SCREEN}-main`]: ({ before, type }) =>
    when(before === 'selectRate', () => ({ event: 'rent_satify', star: Number(type) })),
  [`${S.TOP_UP_MINUTES_SCREEN}-main`]: (press) =>
    when(isConfirm(press), () => {
      const { minutes, cost } = press.fields;
      return { event: 'topup_list_pressed', minutes, cost };
    }),
  // The id is searched as a whole, because splitting at underscores cuts goToPLAN_SCREEN in two
  // and leaves only 'SCREEN' as the type.
  [`${S.PLAN_LIST_SCREEN}-main`]: ({ buttonId, fields }) =>
    when(buttonId.includes('goToPLAN_SCREEN'), () => ({
      event: 'shop_list_pressed',
      type: (RIDE_PLAN_TYPE_MAP as Record<string, string>)[fields.type],
    })),
  [`${S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN}-main`]: (press) =>
    when(isConfirm(press), () => ({ event: 'mission_pressed', missionId: press.fields.missionId })),
  [`${S.RAVO_CHECKOUT_SCREEN}-main`]: checkout,
  [`${S.RIDE_PLAN_CHECKOUT_SCREEN}-main`]: checkout,
  [`${S.RAVO_CHECKOUT_UNPAID_SCREEN}-main`]: checkout,
  [`${S.SPECIAL_CHECKOUT_SCREEN}-main`]: checkout,
  // Destructured in the parameter list, so a press without a payload throws before the body runs.
  [`${S.PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN}-main`]: ({ fields: { couponId, minutes, cost } }) => ({
    event: 'topup_checkout_pressed',
    couponId,
    minutes,
    cost,
  }),
  // 'select' is looked for first, anywhere in the id; only ids without it get to the confirm
  // check, which tells of a contract and not of a ride plan.
  [`${S.PLAN_SCREEN}-main`]: (press) =>
    press.buttonId.includes('select')
      ? { event: 'rideplan_list_pressed', ridePlanId: press.fields.ridePlanId }
      : when(isConfirm(press), () => ({ event: 'shop_item_pressed', contractId: press.fields.contractId })),
  [`${S.PURCHASE_CONTRACT_SCREEN}-main`]: purchase,
  [`${S.UPGRADE_PURCHASE_CONTRACT_SCREEN}-main`]: purchase,
  [`${S.NOTIFICATION_SCREEN}-main`]: ({ type, fields }) =>
    when(type.includes('goTo'), () => ({ event: 'inapp_notification_click', id: fields.id })),
  [`${S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN}-main`]: ({ fields }) =>
    when(fields.event === 'sms_error', () => ({ event: 'sms_error' })),
  [`${S.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN}-main`]: tutorialStep,
  [`${S.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN}-main`]: tutorialStep,
  [`${S.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN}-main`]: tutorialStep,
  [`${S.NOVICE_TUTORIAL_WARNING_SECTION_SCREEN}-main`]: (press) => {
    const step = tutorialStep(press) as BusinessEvent | null;
    // Two events in order, the step and then the finish. Without a process_count the step is null,
    // and neither is told.
    return step && [step, { event: 'tutorial_finished' }];
  },
};

/** Throws for an id without a section, and where a rule reads a field of a press that brings none. */
export function pressEventDictionary(buttonId: string, payload?: Payload | null): Answer {
  // The capture group keeps the section in the result: 'DASHBOARD_SCREEN_modal_START_turnOn'
  // becomes 'DASHBOARD_SCREEN', 'modal' and '_START_turnOn'. Without the parentheses the section
  // would be lost.
  const [screen, section, rest = ''] = buttonId.split(/_(header|main|modal)/);
  if (!section) throw new Error(`${buttonId} names no section.`);
  // Comes before the table and holds on any screen, so such a payload is the event even where the
  // screen has a rule of its own.
  if (payload?.event?.includes('photo_permission_popup')) return payload as BusinessEvent;
  // The leading underscore gives an empty first part: '_selectRate_4' becomes '', 'selectRate' and
  // '4', so `type` is '4' and `before` is 'selectRate'.
  const parts = rest.split('_');
  const press = { buttonId, type: parts.at(-1) ?? '', before: parts.at(-2), fields: payload as Payload };
  // A screen without a row is an ordinary case and gives null. So does a press in a header, for
  // which the table has no rows.
  return PRESSES[`${screen}-${section}`]?.(press) ?? null;
}

export type Navigation = { fromPage: string; toPage: string; toPageParams?: Payload };
type NavigationRule = (navigation: Navigation) => Answer;

/** Events by origin; `other` for the rest. */
const from =
  (rows: Record<string, Answer | undefined>, other: Answer = null): NavigationRule =>
  ({ fromPage }) =>
    rows[fromPage] ?? other;

/**
 * Unlike `from`, this tells the event for every origin. The table names the source, then `other`
 * if it is given; with neither, the event goes out without a `source` key.
 */
const withSource =
  (event: string, sources: Record<string, string | undefined>, other?: (origin: string) => string): NavigationRule =>
  ({ fromPage }) => {
    const source = sources[fromPage] ?? other?.(fromPage);
    return source === undefined ? { event } : { event, source };
  };

/**
 * One object serves five rows and is handed out as it is, so whoever receives it must not change
 * it.
 */
const passportFromOnboard = { event: 'passport_show', source: 'onboard' };
const rented: NavigationRule = ({ toPageParams }) =>
  when(toPageParams?.source, () => ({
    event: 'rent',
    source: toPageParams?.source,
    isOnboard: toPageParams?.isOnboard,
  }));

/** By destination. */
const NAVIGATIONS: Record<string, NavigationRule | undefined> = {
  [S.APPLY_PASSPORT_SCREEN]: from({
    [S.SUCCESSFUL_CHECKOUT_SCREEN]: passportFromOnboard,
    [S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN]: passportFromOnboard,
    [S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN]: passportFromOnboard,
    [S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN]: passportFromOnboard,
    [S.DASHBOARD_SCREEN]: passportFromOnboard,
    [S.MEMBER_SETTING_SCREEN]: { event: 'passport_show', source: 'setting' },
  }),
  [S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN]: withSource(
    'mission_tutorial_show',
    { [S.DASHBOARD_SCREEN]: 'menu', [S.PERSONAL_PROFILE_SCREEN]: 'profile' },
    () => 'onboard',
  ),
  [S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN]: from({
    [S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN]: { event: 'mission_tutorial_pressed' },
    [S.ACHIEVE_USER_MISSION_HINT_SCREEN]: { event: 'mission_show', source: 'checkout' },
    [S.PERSONAL_PROFILE_SCREEN]: { event: 'mission_show', source: 'profile' },
  }),
  [S.TOP_UP_MINUTES_SCREEN]: withSource('topup_list_show', {
    [S.REDIRECT_USE_USER_COUPON_SCREEN]: '導購頁面',
    [S.PERSONAL_PROFILE_SCREEN]: 'profile',
    [S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN]: 'checkout',
  }),
  [S.PLAN_LIST_SCREEN]: withSource(
    'shop_list_show',
    {
      [S.RAVO_LIFE_CIRCLE_SCREEN]: '生活圈',
      [S.PERSONAL_PROFILE_SCREEN]: 'profile',
      [S.ALTER_NEXT_RIDE_PLAN_SCREEN]: 'profile',
      [S.DASHBOARD_SCREEN]: 'menu',
    },
    (origin) => origin,
  ),
  [S.PLAN_SCREEN]: from({
    [S.REDIRECT_USE_USER_COUPON_SCREEN]: { event: 'rideplan_list_show', source: '導購頁面' },
  }),
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN]: from({ [S.PHONE_NUMBER_VERIFY_SCREEN]: { event: 'sms_show' } }),
  [S.PHONE_NUMBER_VERIFY_SCREEN]: from({
    [S.EMAIL_VERIFY_CONFIRM_SCREEN]: { event: 'email_authorized', type: 'email' },
  }),
  [S.PAYMENT_METHOD_SETTING_SCREEN]: from({
    [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN]: [{ event: 'sms_right' }, { event: 'pay_setting_show', source: 'onboard' }],
  }),
  // Told from any origin.
  [S.REQUEST_PERMISSIONS_SCREEN]: () => ({ event: 'gps_permission_show' }),
  [S.ONBOARD_INVESTIGATION_SCREEN]: from({ [S.REQUEST_PERMISSIONS_SCREEN]: { event: 'kyc_form_show' } }),
  [S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN]: from({ [S.DASHBOARD_SCREEN]: { event: 'tutorial_start' } }),
  [S.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN]: from({
    [S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN]: { event: 'tutorial_process', process_count: 0 },
  }),
  // Only a move from one of the two scan screens can be told as a rental. The cast lets `includes`
  // take a plain string.
  [S.DASHBOARD_SCREEN]: (navigation) =>
    ([S.SCAN_QR_CODE_TO_RENT_DEVICE, S.SCAN_QR_CODE] as string[]).includes(navigation.fromPage)
      ? rented(navigation)
      : null,
};

/**
 * A destination without a row gives null, and so does a navigation that has no toPage.
 */
export const navigateEventDictionary = (navigation: Navigation): Answer =>
  NAVIGATIONS[navigation.toPage]?.(navigation) ?? null;
