import { showAlert } from '@/platform/alert';
import { openAppSettings } from '@/platform/links';
import { requestPositionPermission, takePosition } from '@/platform/position';
import type { PermissionAnswer, Position, PositionError } from '@/platform/position.types';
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

/** A question that the rider leaves open is never answered. In a browser the first fix is part of the answer. */
const PATIENCE_MS = 20_000;

async function answerInTime(question: Promise<PermissionAnswer>) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<PermissionAnswer>((resolve) => {
    timer = setTimeout(resolve, PATIENCE_MS, 'unanswered');
  });
  try {
    return await Promise.race([question, silence]);
  } finally {
    clearTimeout(timer);
  }
}

let openQuestionReport = () => {};

/** The root hands in the way to the question report; screens lie above this rank. */
export function setQuestionReportOpener(open: () => void) {
  openQuestionReport = open;
}

/** One fix, at most a minute old. Fails after 15 seconds with an error whose message is the platform's record as JSON. */
export async function getUserGeoLocation(): Promise<Position & { canGetLocation: true }> {
  try {
    return { ...(await takePosition(FIX)), canGetLocation: true };
  } catch (error) {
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

/**
 * Asks for the position and proves it with a fix, since a granted permission says nothing about a switched-off GPS.
 * That can take 15 seconds indoors: callers show that they are busy. Never fails.
 */
export async function hasLocationPermission({ ignorePermissionAlertWhenBlocked = false } = {}) {
  const answer = await answerInTime(requestPositionPermission()).catch(() => null);
  if (answer === 'granted') {
    try {
      await getUserGeoLocation();
      return true;
    } catch (error) {
      captureMessageToSentry(`Geo location error: ${(error as Error).message}`);
    }
  }
  if (!ignorePermissionAlertWhenBlocked) {
    captureMessageToSentry(`Invalid location permission: ${answer}`);
    showPermissionsAlert({ title: '定位權限', permissionName: '手機本身的定位功能或 ravo 的 GPS ' });
  }
  return false;
}
