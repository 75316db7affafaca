/**
 * Builds button ids as a section, an underscore and a type, from one table that the header, the
 * main part and dialogs share. An entry is either a finished string or a function that still needs
 * a name, and `idsOf` wraps both kinds for one section. The ids of the header and the main part
 * are made when the module loads, those of a dialog when its type is first asked for.
 */
type Name = string | number | boolean | null | undefined;

/**
 * Only the first character changes: 'select' with 'rate_4' gives "selectRate_4", and true gives
 * "True". Null and undefined add nothing, so the bare type remains.
 */
function combineTypeWithName(type: string, name: Name) {
  const text = String(name ?? '');
  return `${type}${text.charAt(0).toUpperCase()}${text.slice(1)}`;
}

const named = (type: string) => (name: Name) => combineTypeWithName(type, name);

const SECTIONS = {
  HEADER: 'header',
  MAIN: 'main',
  MODAL: (type?: string | null) => (type ? `modal_${type}` : 'modal'),
};

/** What a press is about, for the records of what riders do. Analytics reads ids apart again: keep them as they are. */
const BUTTON_TYPES = {
  CANCEL: 'cancel',
  CONFIRM: 'confirm',
  GO_BACK: 'goBack',
  RELOAD: 'reload',
  IGNORE: 'ignore',
  TERMS: 'terms',
  PRIVACY: 'privacy',
  GOOGLE: 'google',
  APPLE: 'apple',
  EMAIL: 'email',
  LOGOUT: 'logout',
  CS_PHONE: 'csPhone',
  DELETE: 'delete',
  CLOSE: 'close',
  RELOCATE: 'relocate',
  BOOKING: 'booking',
  LEFT: 'left',
  RIGHT: 'right',
  SAVE: 'save',
  MODIFY: 'modify',
  TAKE_PICTURE: 'takePicture',
  TURN_ON: 'turnOn',
  TURN_OFF: 'turnOff',
  UNLOCK: 'unlock',
  RETURN: 'return',
  CLEAN: 'clean',
  NAVIGATION: 'NAVIGATION',
  RE_CHECKOUT: 're_checkout',
  CANCEL_AUTO_RENEW_CONTRACT: 'cancelAutoRenewContract',
  // These name something: `BUTTON_ID.MAIN.GO_TO('PAY_SETTING_SCREEN')` is "main_goToPAY_SETTING_SCREEN".
  TYPE: (name: Name) => String(name),
  RENT_BY: named('rentBy'),
  UPLOAD: named('upload'),
  CREATE: named('create'),
  SELECT: named('select'),
  RETRY: named('retry'),
  OPEN: named('open'),
  CLEAR: named('clear'),
  GO_TO: named('goTo'),
  DISPLAY: named('display'),
  PAY: named('pay'),
  GO_TO_ADVERTISEMENT: named('goToAdvertisement'),
  GO_TO_RAVO_CIRCLE_ADVERTISEMENT: named('goToRavoCircleAdvertisement'),
  USE: named('use'),
};

/**
 * `Object.fromEntries` loses the keys, so the cast in `idsOf` relies on this mapping to tell
 * strings from functions.
 */
type ButtonIds = {
  [Type in keyof typeof BUTTON_TYPES]: (typeof BUTTON_TYPES)[Type] extends string ? string : (name: Name) => string;
};

const getButtonId = (section: string, type: string) => `${section}_${type}`;

function idsOf(section: string) {
  const ids = Object.entries(BUTTON_TYPES).map(([key, type]) => [
    key,
    typeof type === 'string' ? getButtonId(section, type) : (name: Name) => getButtonId(section, type(name)),
  ]);
  return Object.fromEntries(ids) as ButtonIds;
}

const modals = new Map<string, ButtonIds>();

/**
 * Kept by section name, so a dialog that renders again gets the same object. Null and undefined
 * share the entry 'modal'.
 */
function modalIds(type?: string | null) {
  const section = SECTIONS.MODAL(type);
  const ids = modals.get(section) ?? idsOf(section);
  modals.set(section, ids);
  return ids;
}

export const BUTTON_ID = { HEADER: idsOf(SECTIONS.HEADER), MAIN: idsOf(SECTIONS.MAIN), MODAL: modalIds };
