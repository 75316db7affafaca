import { usePrivacyPolicy } from '@/hooks/queries/userQueryHooks';

/** The service publishes two texts; the newest version of each stands first. */
export type LegalKind = 'terms' | 'privacies';

export function useLegalText(kind: LegalKind) {
  const { data, isError, isLoading, isFetching, refetch } = usePrivacyPolicy();
  return { isLoaded: data !== undefined, text: data?.[kind]?.[0], isError, isLoading, isFetching, refetch };
}
