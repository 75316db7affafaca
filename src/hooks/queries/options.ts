/*
 * Reads the operator's settings through one shared query and gives out a hook for each setting on
 * top of it. optionHook finds a setting's row by name, reads its JSON value and passes that
 * through soundRows, so components get the expected outer form or the given empty value. The hooks
 * made this way differ only in name, empty value and row check.
 */
import { nestApi } from '@/api/nestApi';
import { jsonField } from '@/models/jsonField';
import type { OptionRecord, OptionValues } from '@/models/records/option';
import { defineQuery, type ReadState } from './defineQuery';
import { rowsOf } from './rowsOf';

const useOptionRows = defineQuery({
  key: ['ravoOptions'],
  read: () => rowsOf(nestApi.getRavoOptions()),
  // Without its settings the app doesn't know where it is: one failed reload must not take them away.
  fallback: [] as OptionRecord[],
});

/** The operator's settings, or what the selection makes of them. */
export function useRavoOptions(): ReadState<OptionRecord[]>;
export function useRavoOptions<Part>(selection: (rows: OptionRecord[]) => Part): ReadState<Part>;
export function useRavoOptions(selection: (rows: OptionRecord[]) => unknown = (rows) => rows) {
  return useOptionRows.useSelection(selection);
}

/**
 * Arrays pass as well; null needs its own test, since its typeof is 'object' too.
 */
const isRecord = (row: unknown) => typeof row === 'object' && row !== null;
const isText = (row: unknown) => typeof row === 'string';

/** Settings are written by hand. A row of the wrong form is left out: it must not take the screen with it. */
function soundRows<Value extends object>(value: Value, missing: Value, isRow: (row: unknown) => boolean): Value {
  // A list in place of an object, or the reverse, can't be mended row by row: the whole setting
  // counts as missing.
  if (!isRecord(value) || Array.isArray(value) !== Array.isArray(missing)) return missing;
  if (Object.values(value).every(isRow)) return value;
  // With isText, ['a', 3, 'b'] becomes ['a', 'b'].
  if (Array.isArray(value)) return value.filter(isRow) as Value;
  // The other rows keep their keys: with isRecord, { a: {}, b: 1 } becomes { a: {} }.
  return Object.fromEntries(Object.entries(value).filter(([, row]) => isRow(row))) as Value;
}

function optionHook<Name extends keyof OptionValues>(
  name: Name,
  missing: OptionValues[Name],
  isRow: (row: unknown) => boolean = () => true,
) {
  const read = jsonField<OptionValues[Name]>(missing);
  return useOptionRows.selecting((rows) => {
    // If a name occurs twice, the first row counts.
    const row = rows.find((candidate) => candidate.name === name);
    return row ? soundRows(read(row, row.value), missing, isRow) : missing;
  });
}

export const useLocationSettings = optionHook('location_settings', {}, isRecord);
export const usePassportSchools = optionHook('passport_schools', {}, isRecord);
export const useApplyPassportHints = optionHook('apply_passport_hints', [], isText);
export const useTerminationContractSurvey = optionHook('termination_contract_survey', [], isRecord);
/**
 * Without a row check, entries of any kind pass; only the outer object is required.
 */
export const useActivityRidePlan = optionHook('activity_ride_plan', {});
export const useNewStudentOrStaffCouponGift = optionHook('new_student_or_staff_coupon_gift', {});
export const useNewTouristCouponGift = optionHook('new_tourist_coupon_gift', {});
export const useFlexibleMissions = optionHook('flexible_missions', [], isRecord);
export const useAdvertisements = optionHook('advertisements', [], isRecord);
export const useCouponAdvertisements = optionHook('coupon_advertisements', [], isRecord);
export const useAreaContractMapping = optionHook('area_contract_mapping', {});
export const useContractAutoRenewCancelConfig = optionHook('cancel_contract_auto_renew_config', {});
export const useGiftCoupons = optionHook('gift_coupons', {});
