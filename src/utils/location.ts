import { showAlert } from '@/platform/alert';
import { openAppSettings } from '@/platform/links';
import { requestPositionPermission, takePosition } from '@/platform/position';
import type { Position, PositionError } from '@/platform/position.types';
import { captureMessageToSentry } from './crashReport';

export const GeoLocationErrorCodes = {
  INTERNAL_ERROR: -1,
  PERMISSION_DENIED: 1,
  POSITION_UNAVAILABLE: 2,
  TIMEOUT: 3,
  PLAY_SERVICE_NOT_AVAILABLE: 4,
  SETTINGS_NOT_SATISFIED: 5,
} as const;

const FIX = { timeoutMs: 15_000, maximumAgeMs: 60_000 };

/** Somebody has waited for a position in vain, and none has come since. */
let isMissing = false;
/** Nobody waits a second time for what he can do without. */
export const isPositionMissing = () => isMissing;

let openQuestionReport = () => {};

/** The root hands in the way to the question report; screens lie above this rank. */
export function setQuestionReportOpener(open: () => void) {
  openQuestionReport = open;
}

type Fix = Position & { canGetLocation: true };

/**
 * One fix, at most a minute old. Fails after 15 seconds with an error whose message is the platform's record as JSON;
 * `onLate` takes a fix that comes all the same.
 */
export async function getUserGeoLocation(onLate?: (fix: Fix) => void): Promise<Fix> {
  const fixOf = (position: Position): Fix => {
    isMissing = false;
    return { ...position, canGetLocation: true };
  };
  try {
    const takeLate = (position: Position) => {
      const fix = fixOf(position);
      onLate?.(fix);
    };
    return fixOf(await takePosition({ ...FIX, onLate: takeLate }));
  } catch (error) {
    isMissing = true;
    const { code, message } = error as PositionError;
    throw new Error(JSON.stringify({ code, message, canGetLocation: false }));
  }
}

export function showPermissionsAlert({ title, permissionName }: { title: string; permissionName: string }) {
  showAlert({
    title,
    message:
      `oops! 您似乎尚未開啟${permissionName}權限。\n\n請至系統設定開啟${permissionName}權限。\n\n` +
      '若開啟卻無法成功，可以透過問題回報聯絡我們或參考 ravo 幫助中心。\n',
    buttons: [
      {
        text: '前往設定頁面',
        onPress: () => {
          openAppSettings().catch(() => showAlert({ title: '無法開啟設定頁面' }));
        },
      },
      { text: '問題回報', onPress: () => openQuestionReport() },
    ],
  });
}

const showPositionAlert = () =>
  showPermissionsAlert({ title: '定位權限', permissionName: '手機本身的定位功能或 ravo 的 GPS ' });

let positionOfStart: Promise<boolean> | null = null;
/**
 * For the start, where the position may not come: it isn't known yet whether the rider holds a machine, which the alert
 * must not hide.
 */
export function owePositionAlert(isPositionThere: Promise<boolean>) {
  positionOfStart = isPositionThere;
}
/** Once he is known to hold none, and for as long as `isWanted`. */
export async function showOwedPositionAlert(isWanted: () => boolean) {
  const asked = positionOfStart;
  if (!asked || (await asked) || !isWanted() || asked !== positionOfStart) return;
  positionOfStart = null;
  // The rider may have allowed it since.
  if (isMissing) showPositionAlert();
}

/**
 * Asks for the position and proves it with a fix, since a granted permission says nothing about a switched-off GPS.
 * That can take 15 seconds indoors: callers show that they are busy. Never fails.
 */
export async function hasLocationPermission({ ignorePermissionAlertWhenBlocked = false } = {}) {
  const answer = await requestPositionPermission().catch(() => null);
  if (answer === 'granted') {
    try {
      await getUserGeoLocation();
      return true;
    } catch (error) {
      captureMessageToSentry(`Geo location error: ${(error as Error).message}`);
    }
  }
  isMissing = true;
  if (!ignorePermissionAlertWhenBlocked) {
    captureMessageToSentry(`Invalid location permission: ${answer}`);
    showPositionAlert();
  }
  return false;
}
