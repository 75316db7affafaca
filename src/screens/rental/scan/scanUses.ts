import { type RequestError, refusalCode } from '@/api/errorRecord';
import { readEntry } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { BOOKED_MACHINE } from '@/hooks/queries/booking';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { Machine } from '@/models/machine';
import { takePosition } from '@/platform/position';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { captureMessageToSentry } from '@/utils/crashReport';
import { redactRequest } from '@/utils/redact';
import { checkEngineLicenseNumberValid, findRentDevice, isRentable, normalNumber } from './machineRules';
import { getUrlSpecificParamValue } from './scannedCode';

const WRONG_FORM = '您輸入的車號非本公司產品，請確認英文大小寫及數字，或洽詢客服';
const TOO_FAR = '您離車還太遠，請不要害羞再靠近一點點';
const NOT_BOOKED = '您輸入的車號和預約預約的車號不符，請確認英文大小寫及數字';
const BOOKING_OVER = '你的預約時間已經截止，要用車的話請重新借車';

/** What a code or a typed number stands for. */
export type Finding =
  /** `startsContractTasks`: the service is to settle what is due on the rider's contracts. */
  | { kind: 'MACHINE'; machine: Machine; startsContractTasks?: boolean }
  /** No machine of ours. */
  | { kind: 'NOTHING'; startsContractTasks?: boolean }
  /** Not this one; the rider just tries again. A notice shows over everything, a text belongs to the typed number. */
  | { kind: 'WRONG'; text?: string; notice?: string };

/** What differs between renting on the spot and picking up a booked machine. */
export type ScanUse = {
  source: 'qrcode' | 'reservation';
  scanned: (code: string) => Finding;
  typed: (number: string) => Finding | Promise<Finding>;
  scanCountsAfterMs: number;
  /** For e-motorbikes. A booking has asked already. */
  asksForLicence: boolean;
  rentRequest: (machine: Machine) => { engineLicenseNumber?: string; reservationId: number | null };
  /** Words of its own for failures that no dialog of the scanner tells. */
  wordsFor: (failure: RequestError) => string | null;
  isOverAfterFailedRent: boolean;
  hasOwnLoadingLayer: boolean;
  /** Dialogs lead on with the dashboard as the only way back. */
  leadsOnByReset: boolean;
};

const numberIn = (code: string) => getUrlSpecificParamValue(code, 'engineLicenseNumber');

/** A rider who was too far away may have come closer since the last fix. */
async function isRiderAt(machine: Machine) {
  const known = readEntry(STATIONS);
  const stations = machine.type === 'SCOOTER' ? known?.scooterStations : known?.vehicleStations;
  if (isRentable(machine, stations, readEntry(useGeoLocation.key())?.coords)) return true;
  const fix = await takePosition({ timeoutMs: 15_000, maximumAgeMs: 0 }).catch(() => null);
  return isRentable(machine, stations, fix?.coords);
}

export const SCAN_TO_RENT: ScanUse = {
  source: 'qrcode',
  scanned: (code) => {
    const { value, hasSpecificValue } = numberIn(code);
    if (!hasSpecificValue) return { kind: 'NOTHING' };
    const machine = findRentDevice(value, useMachinesStore.getState());
    return machine
      ? { kind: 'MACHINE', machine, startsContractTasks: true }
      : { kind: 'NOTHING', startsContractTasks: true };
  },
  typed: async (number) => {
    if (!checkEngineLicenseNumberValid(number)) return { kind: 'WRONG', text: WRONG_FORM };
    const machine = findRentDevice(number, useMachinesStore.getState());
    return machine && (await isRiderAt(machine)) ? { kind: 'MACHINE', machine } : { kind: 'WRONG', text: TOO_FAR };
  },
  scanCountsAfterMs: 0,
  asksForLicence: true,
  rentRequest: () => ({ reservationId: null }),
  wordsFor: () => null,
  isOverAfterFailedRent: true,
  hasOwnLoadingLayer: false,
  leadsOnByReset: false,
};

function bookedMachineWith(number: string): Finding {
  const machine = readEntry(BOOKED_MACHINE);
  if (!machine) return { kind: 'WRONG', notice: BOOKING_OVER };
  return number === normalNumber(machine.EngineLicenseNumber ?? '')
    ? { kind: 'MACHINE', machine, startsContractTasks: true }
    : { kind: 'WRONG', text: NOT_BOOKED };
}

function pickUpWords(failure: RequestError) {
  if (refusalCode(failure) === 'NO_RESERVATION_TO_PICKUP') return BOOKING_OVER;
  if (failure.message) return null;
  const { originalRequest: request, ...error } = failure;
  captureMessageToSentry('PickUp And Rent Unhandled error', (scope) => {
    scope.setContext('errorInfo', { error: JSON.stringify({ ...error, request: request && redactRequest(request) }) });
  });
  return '抱歉，我們遇到一些狀況，請重啟 App 並重試一次。';
}

const reservation = () => useUserStore.getState().user.reservation;

export const PICK_UP: ScanUse = {
  source: 'reservation',
  scanned: (code) => bookedMachineWith(normalNumber(numberIn(code).value).trim()),
  typed: (number) => (reservation()?.isPickUp === true ? { kind: 'WRONG' } : bookedMachineWith(normalNumber(number))),
  scanCountsAfterMs: 1000,
  asksForLicence: false,
  rentRequest: ({ EngineLicenseNumber }) => ({
    engineLicenseNumber: EngineLicenseNumber ?? undefined,
    reservationId: reservation()?.id ?? null,
  }),
  wordsFor: pickUpWords,
  isOverAfterFailedRent: false,
  hasOwnLoadingLayer: true,
  leadsOnByReset: true,
};
