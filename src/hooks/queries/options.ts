import { nestApi } from '@/api/nestApi';
import { jsonField } from '@/models/jsonField';
import type { FlexibleMissionRecord } from '@/models/records/mission';
import type {
  AdvertisementRecord,
  AreaContractMapping,
  CancelAutoRenewConfig,
  CouponGift,
  LocationSettings,
  OptionRecord,
  PassportSchools,
  SurveyQuestion,
} from '@/models/records/option';
import { defineQuery, type ReadState } from './defineQuery';

const useOptionRows = defineQuery({
  key: ['ravoOptions'],
  read: async () => (await nestApi.getRavoOptions()).data,
  // Without its settings the app doesn't know where it is: one failed reload must not take them away.
  fallback: [] as OptionRecord[],
});

/** The operator's settings, or what the selection makes of them. */
export function useRavoOptions(): ReadState<OptionRecord[]>;
export function useRavoOptions<Part>(selection: (rows: OptionRecord[]) => Part): ReadState<Part>;
export function useRavoOptions(selection: (rows: OptionRecord[]) => unknown = (rows) => rows) {
  return useOptionRows.useSelection(selection);
}

function optionHook<Value extends object>(name: string, missing: Value) {
  const read = jsonField<Value>(missing);
  return useOptionRows.selecting((rows) => {
    const row = rows.find((candidate) => candidate.name === name);
    return row ? read(row, row.value) : missing;
  });
}

export const useLocationSettings = optionHook<LocationSettings>('location_settings', {});
export const usePassportSchools = optionHook<PassportSchools>('passport_schools', {});
export const useApplyPassportHints = optionHook<string[]>('apply_passport_hints', []);
export const useTerminationContractSurvey = optionHook<SurveyQuestion[]>('termination_contract_survey', []);
export const useActivityRidePlan = optionHook<Record<string, unknown>>('activity_ride_plan', {});
export const useNewStudentOrStaffCouponGift = optionHook<CouponGift>('new_student_or_staff_coupon_gift', {});
export const useNewTouristCouponGift = optionHook<CouponGift>('new_tourist_coupon_gift', {});
export const useFlexibleMissions = optionHook<FlexibleMissionRecord[]>('flexible_missions', []);
export const useAdvertisements = optionHook<AdvertisementRecord[]>('advertisements', []);
export const useCouponAdvertisements = optionHook<AdvertisementRecord[]>('coupon_advertisements', []);
export const useAreaContractMapping = optionHook<AreaContractMapping>('area_contract_mapping', {});
export const useContractAutoRenewCancelConfig = optionHook<CancelAutoRenewConfig>(
  'cancel_contract_auto_renew_config',
  {},
);
export const useGiftCoupons = optionHook<Record<string, unknown>>('gift_coupons', {});
