import { accountApi } from '@/api/accountApi';
import { defineQuery } from './defineQuery';

export const usePassports = defineQuery({
  key: ['passports'],
  read: async () => (await accountApi.getPassports()).data,
});

export const useSelfPassportApply = defineQuery({
  key: ['self', 'passport'],
  read: async () => (await accountApi.getSelfApply()).data,
});

/** The service keeps no such applications. */
export const useSelfRentQualificationApply = defineQuery({
  key: ['self', 'rentQualification'],
  read: async () => null,
});
