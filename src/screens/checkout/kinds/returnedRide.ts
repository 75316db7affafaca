import { refetchEntries } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { dropMetaRow, USER_META } from '@/hooks/queries/userMeta';
import { useUserRentingMachineMeta } from '@/hooks/queries/userQueryHooks';

/**
 * The service keeps a row while a returned ride waits for its payment, and takes it away with that. As long as it
 * stands, the latest ride shows as unpaid and the rider can't rent: should it still be there, the app takes it away. The
 * rider, whose ride is paid, doesn't wait for either.
 */
export async function endReturn(accountId: number, deleteMeta: (metaKey: string) => Promise<unknown>) {
  dropMetaRow(USER_META_KEYS.RENTING_MACHINE);
  if ((await useUserRentingMachineMeta.fetchAfresh(accountId)) === undefined) return;
  dropMetaRow(USER_META_KEYS.RENTING_MACHINE);
  await deleteMeta(USER_META_KEYS.RENTING_MACHINE);
  await refetchEntries(USER_META);
}
