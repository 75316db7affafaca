/** What a press is about, for the records of what riders do. Analytics reads ids apart again: keep them as they are. */
const FIXED_TYPES = {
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
} as const;

/** These name something: `BUTTON_ID.MAIN.GO_TO('PAY_SETTING_SCREEN')` is "main_goToPAY_SETTING_SCREEN". */
const PREFIXES = {
  RENT_BY: 'rentBy',
  UPLOAD: 'upload',
  CREATE: 'create',
  SELECT: 'select',
  RETRY: 'retry',
  OPEN: 'open',
  CLEAR: 'clear',
  GO_TO: 'goTo',
  DISPLAY: 'display',
  PAY: 'pay',
  GO_TO_ADVERTISEMENT: 'goToAdvertisement',
  GO_TO_RAVO_CIRCLE_ADVERTISEMENT: 'goToRavoCircleAdvertisement',
  USE: 'use',
} as const;

type Name = string | number | boolean | null | undefined;
type ButtonIds = Record<keyof typeof FIXED_TYPES, string> &
  Record<keyof typeof PREFIXES | 'TYPE', (name: Name) => string>;

function combineTypeWithName(prefix: string, name: Name) {
  const text = String(name ?? '');
  return `${prefix}${text.charAt(0).toUpperCase()}${text.slice(1)}`;
}

function idsOf(section: string): ButtonIds {
  const fixed = Object.entries(FIXED_TYPES).map(([key, type]) => [key, `${section}_${type}`]);
  const named = Object.entries(PREFIXES).map(([key, prefix]) => [
    key,
    (name: Name) => `${section}_${combineTypeWithName(prefix, name)}`,
  ]);
  return Object.fromEntries([...fixed, ...named, ['TYPE', (name: Name) => `${section}_${name}`]]);
}

const modals = new Map<string, ButtonIds>();

function modalIds(type?: string | null): ButtonIds {
  const section = type ? `modal_${type}` : 'modal';
  const ids = modals.get(section) ?? idsOf(section);
  modals.set(section, ids);
  return ids;
}

export const BUTTON_ID = { HEADER: idsOf('header'), MAIN: idsOf('main'), MODAL: modalIds };
