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

function optionHook<Name extends keyof OptionValues>(name: Name, missing: OptionValues[Name]) {
  const read = jsonField<OptionValues[Name]>(missing);
  return useOptionRows.selecting((rows) => {
    const row = rows.find((candidate) => candidate.name === name);
    return row ? read(row, row.value) : missing;
  });
}

export const useLocationSettings = optionHook('location_settings', {});
export const usePassportSchools = optionHook('passport_schools', {});
export const useApplyPassportHints = optionHook('apply_passport_hints', []);
export const useTerminationContractSurvey = optionHook('termination_contract_survey', []);
export const useActivityRidePlan = optionHook('activity_ride_plan', {});
export const useNewStudentOrStaffCouponGift = optionHook('new_student_or_staff_coupon_gift', {});
export const useNewTouristCouponGift = optionHook('new_tourist_coupon_gift', {});
export const useFlexibleMissions = optionHook('flexible_missions', []);
export const useAdvertisements = optionHook('advertisements', []);
export const useCouponAdvertisements = optionHook('coupon_advertisements', []);
export const useAreaContractMapping = optionHook('area_contract_mapping', {});
export const useContractAutoRenewCancelConfig = optionHook('cancel_contract_auto_renew_config', {});
export const useGiftCoupons = optionHook('gift_coupons', {});
