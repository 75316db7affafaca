import { useCallback } from 'react';
import { accountApi } from '@/api/accountApi';
import { PAYMENT_METHODS, type PaymentMethod, USER_META_KEYS } from '@/constants/app';
import { jsonField } from '@/models/jsonField';
import type {
  CoreInfoMeta,
  MissionMeta,
  RentingMachineMeta,
  ResumeContractMeta,
  UserMetaRecord,
} from '@/models/records/meta';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { defineQuery, type ReadState, readWith } from './defineQuery';
import { rowsOf } from './rowsOf';

type AccountId = number | null | undefined;

const useMetaRows = defineQuery({
  key: ['user', 'meta'],
  read: () => rowsOf(accountApi.getUserMeta()),
  when: (accountId?: AccountId) => accountId,
});

export const USER_META = useMetaRows.key();
/** For writes that replace a row whole: all rows as the service has them now. */
export const fetchMetaRowsAfresh = useMetaRows.fetchAfresh;

/** The rider's own settings on the service, or what the selection makes of them. */
export function useUserMetas(accountId?: AccountId): ReadState<UserMetaRecord[] | undefined>;
export function useUserMetas<Part>(
  accountId: AccountId,
  selection: (rows: UserMetaRecord[]) => Part,
): ReadState<Part | undefined>;
export function useUserMetas(accountId?: AccountId, selection: (rows: UserMetaRecord[]) => unknown = (rows) => rows) {
  return useMetaRows.useSelection(selection, accountId);
}

/** A hook for one row. `absent` is also what it answers while nothing is loaded. */
function metaHook<Value>(metaKey: string, read: (row: UserMetaRecord) => Value, absent: Value) {
  return useMetaRows.selecting(
    (rows) => {
      const row = rows.find((candidate) => candidate.metaKey === metaKey);
      return row ? read(row) : absent;
    },
    { absent },
  );
}

function jsonMetaHook<Value extends object>(metaKey: string, absent: Value) {
  const read = jsonField<Value>(absent);
  return metaHook(metaKey, (row) => read(row, row.metaValue), absent);
}

const rentingMachineOf = jsonField<RentingMachineMeta>(null);
const paymentMethodOf = (row: UserMetaRecord) => row.metaValue as PaymentMethod | null;

export const useUserRentingMachineMeta = metaHook<RentingMachineMeta | null | undefined>(
  USER_META_KEYS.RENTING_MACHINE,
  (row) => rentingMachineOf(row, row.metaValue),
  undefined,
);
/** There while the rider's plan pauses; else `{}`. */
export const useUserResumeContractMeta = jsonMetaHook<ResumeContractMeta>(USER_META_KEYS.RESUME_CONTRACT, {});
/** When the rider has set the pause that stands. */
export const usePausedAt = metaHook<string | undefined>(
  USER_META_KEYS.RESUME_CONTRACT,
  (row) => row.createdAt,
  undefined,
);
export const useUserMissionsMeta = jsonMetaHook<MissionMeta[]>(USER_META_KEYS.MISSIONS, []);
export const useUserMissionsMetaCreatedAt = metaHook<string | undefined>(
  USER_META_KEYS.MISSIONS,
  (row) => row.createdAt,
  undefined,
);
export const useOriginUserPaymentMethod = metaHook<PaymentMethod | null | undefined>(
  USER_META_KEYS.PAYMENT_METHOD,
  paymentMethodOf,
  undefined,
);
export const useUserPaymentMeta = metaHook<Partial<UserMetaRecord>>(USER_META_KEYS.PAYMENT_METHOD, (row) => row, {});
/** The service keeps 1 or 0. */
export const useUserEnabledAutoReturn = metaHook(
  USER_META_KEYS.AUTO_RETURN,
  (row) => Boolean(Number(row.metaValue)),
  false,
);

const NO_CORE_INFO: CoreInfoMeta = {};
const readCoreInfo = jsonField(NO_CORE_INFO);

/** For readers who must tell "nothing is stored" from "nothing is known": `useUserMetas(accountId, coreInfoIn)`. */
export function coreInfoIn(rows: UserMetaRecord[]) {
  const row = rows.find(({ metaKey }) => metaKey === USER_META_KEYS.CORE_INFO);
  return row ? readCoreInfo(row, row.metaValue) : NO_CORE_INFO;
}

const useCoreInfoMeta = useMetaRows.selecting(coreInfoIn, { absent: NO_CORE_INFO });
/** For writes, which replace it whole: as the service has it now. */
export const fetchCoreInfoAfresh = useCoreInfoMeta.fetchAfresh;

/** For writes: the row as the service has it from now on. */
export function changeMetaRow(metaKey: string, metaValue: string) {
  useMetaRows.change((rows) => {
    const known = rows.find((row) => row.metaKey === metaKey);
    const changed = { createdAt: new Date().toISOString(), ...known, metaKey, metaValue };
    return known ? rows.map((row) => (row === known ? changed : row)) : [...rows, changed];
  });
}

/** For writes: the service takes the row away, or has done so by now. */
export const dropMetaRow = (metaKey: string) =>
  useMetaRows.change((rows) => rows.filter((row) => row.metaKey !== metaKey));

export function useUserCoreInfoMeta({
  accountId,
  options,
}: {
  accountId?: AccountId;
  options?: { enabled?: boolean };
} = {}) {
  return useCoreInfoMeta(options?.enabled === false ? null : accountId);
}

const useStoredPaymentMethod = metaHook<PaymentMethod>(
  USER_META_KEYS.PAYMENT_METHOD,
  (row) => paymentMethodOf(row) || PAYMENT_METHODS.CREDIT_CARD,
  PAYMENT_METHODS.CREDIT_CARD,
);

/** How the rider pays: as chosen for the checkout in progress, else as stored. */
export function useUserPaymentMethod(accountId?: AccountId): ReadState<PaymentMethod> {
  const chosen = useCheckoutContextStore(({ checkoutPaymentMethod }) => checkoutPaymentMethod);
  const stored = useStoredPaymentMethod(accountId);
  const { refetch: load } = stored;
  const refetch = useCallback(async () => {
    const loaded = await load();
    const { checkoutPaymentMethod } = useCheckoutContextStore.getState();
    return checkoutPaymentMethod ? readWith(loaded, { data: checkoutPaymentMethod }) : loaded;
  }, [load]);
  return readWith(stored, chosen ? { data: chosen, refetch } : { refetch });
}
