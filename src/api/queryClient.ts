import { MutationCache, QueryCache, QueryClient, type QueryKey } from '@tanstack/react-query';
import { onQueryAndMutationError } from './errorChain';

/** Everything that the service has told, for as long as the rider stays signed in. */
export const queryClient: QueryClient = new QueryClient({
  queryCache: new QueryCache({ onError: (error) => onQueryAndMutationError({ error, queryClient }) }),
  mutationCache: new MutationCache({ onError: (error) => onQueryAndMutationError({ error, queryClient }) }),
  defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
});

/** The data under exactly this key. */
export const readEntry = <T>(key: QueryKey): T | undefined => queryClient.getQueryData<T>(key);

/** Readers see it at once. "Nothing" is null: undefined means "never loaded". */
export function writeEntry<T>(key: QueryKey, value: T) {
  queryClient.setQueryData(key, value);
}

/**
 * Loads every entry under the prefix again or joins the load that runs, also where all readers are switched off,
 * which the library's own refetch passes over. Never rejects: a failure has passed the error chain, and readers see it.
 */
export async function refetchEntries(prefix: QueryKey) {
  const entries = queryClient.getQueryCache().findAll({ queryKey: prefix });
  const loadable = entries.filter(
    (entry) => entry.options.queryFn || entry.observers.some(({ options }) => options.queryFn),
  );
  await Promise.allSettled(loadable.map((entry) => entry.fetch(undefined, { cancelRefetch: false })));
}

/** Marks the entries as out of date; those that a shown reader reads load again. */
export const invalidateEntries = (prefix: QueryKey) =>
  queryClient.invalidateQueries({ queryKey: prefix }, { cancelRefetch: false });

export const cancelEntries = (prefix: QueryKey) => queryClient.cancelQueries({ queryKey: prefix });

export const removeEntries = (prefix: QueryKey) => queryClient.removeQueries({ queryKey: prefix });
