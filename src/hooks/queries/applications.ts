/*
 * Reads the rider's passports as a list and the passport application as a single record, where
 * having none is an answer, held as null, and not a failure.
 */
import { accountApi } from '@/api/accountApi';
import { defineQuery } from './defineQuery';
import { recordOrNone } from './recordOf';
import { rowsOf } from './rowsOf';

export const usePassports = defineQuery({
  key: ['passports'],
  read: () => rowsOf(accountApi.getPassports()),
});

export const useSelfPassportApply = defineQuery({
  key: ['self', 'passport'],
  isQuiet: true,
  read: () => recordOrNone(accountApi.getSelfApply()),
});

/** The service keeps no such applications. */
export const useSelfRentQualificationApply = defineQuery({
  key: ['self', 'rentQualification'],
  read: async () => null,
});
