import { hashKey, MutationCache, QueryCache, QueryClient, type QueryKey } from '@tanstack/react-query';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { onQueryAndMutationError } from './errorChain';

const quietLoads = new Set<string>();

/** For loads that are repeated in the background: a failure that the rider knows of opens no further dialog. */
export async function quietly<Data>(key: QueryKey, load: () => Promise<Data>) {
  const hash = hashKey(key);
  quietLoads.add(hash);
  try {
    return await load();
  } finally {
    quietLoads.delete(hash);
  }
}

/** Everything that the service has told, for as long as the rider stays signed in. */
export const queryClient: QueryClient = new QueryClient({
  queryCache: new QueryCache({
    onError: (error, read) =>
      onQueryAndMutationError({ error, read, isQuiet: read.meta?.isQuiet === true || quietLoads.has(read.queryHash) }),
  }),
  mutationCache: new MutationCache({
    onError: (error, _variables, _result, { meta }) =>
      onQueryAndMutationError({ error, isQuiet: meta?.isQuiet === true }),
  }),
  defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
});
const entries = queryClient.getQueryCache();

declare const holds: unique symbol;
/** A key that knows what its entry holds: `readEntry(useBill.key())` answers a bill. */
export type EntryKey<Data> = QueryKey & { readonly [holds]?: Data };

/** The data under exactly this key. */
export const readEntry = <Data>(key: EntryKey<Data>): Data | undefined => queryClient.getQueryData<Data>(key);

/** Readers see it at once. "Nothing" is null: undefined means "never loaded". */
export function writeEntry<Data>(key: EntryKey<Data>, value: NoInfer<Data>) {
  queryClient.setQueryData(key, value);
}

/** What it holds counts no more: readers see an entry that was never loaded. Loads under way go on. */
export function forgetEntry(key: EntryKey<unknown>) {
  const entry = entries.get(hashKey(key));
  entry?.setState({ data: undefined, dataUpdatedAt: 0, status: entry.state.error ? 'error' : 'pending' });
}

const mirrors = new Map<string, (data: never) => void>();

/** Whenever the entry changes, by a load or by a write, `copy` takes the news to where else it stands. */
export function mirrorEntry<Data>(key: EntryKey<Data>, copy: (data: Data) => void) {
  mirrors.set(hashKey(key), copy);
}

entries.subscribe((event) => {
  if (event.type !== 'updated' || event.action.type !== 'success') return;
  mirrors.get(event.query.queryHash)?.(event.query.state.data as never);
});

/** `isBeginning`: in this very step. */
type Load = { isOvertaken: boolean; isBeginning: boolean };
/** The load of each entry that counts. One that was cancelled or replaced runs on, and nobody takes its answer. */
const loads = new WeakMap<object, Load>();

/**
 * For writes: what loads under way will answer may be from before the write. Each of them reads again first. They are
 * not cancelled, since whoever waits for one would get an error, or the old data. `spares`: a press asks for the same
 * from several places in one step, and a load that begins with it brings nothing older.
 */
export function overtakeLoads(prefix: QueryKey, spares?: 'beginning') {
  for (const entry of entries.findAll({ queryKey: prefix })) {
    const load = loads.get(entry);
    if (load && !(spares === 'beginning' && load.isBeginning)) load.isOvertaken = true;
  }
}

// What was asked for the rider who leaves is no answer for the next one.
StoreCleanerInvoker.addStores(() => overtakeLoads([]));

/** Reads for the entry's load, as often as writes overtake it. */
export async function readUntilCurrent<Data>(key: QueryKey, read: () => Promise<Data>): Promise<Data> {
  const findEntry = () => entries.get(hashKey(key));
  const entry = findEntry();
  const load: Load = { isOvertaken: false, isBeginning: true };
  queueMicrotask(() => {
    load.isBeginning = false;
  });
  if (entry) loads.set(entry, load);
  const isOutdated = () =>
    load.isOvertaken &&
    entry !== undefined &&
    entry === findEntry() &&
    entry.state.fetchStatus === 'fetching' &&
    loads.get(entry) === load;

  for (;;) {
    load.isOvertaken = false;
    try {
      const data = await read();
      if (!isOutdated()) return data;
    } catch (error) {
      if (!isOutdated()) throw error;
    }
  }
}

/**
 * After a write: loads every entry under the prefix again, also where all readers are switched off, which the library's
 * own refetch passes over. Never rejects: readers see a failure, and no dialog lies over what the write has led to.
 */
export async function refetchEntries(prefix: QueryKey) {
  overtakeLoads(prefix);
  const loadable = entries
    .findAll({ queryKey: prefix })
    .filter((entry) => entry.options.queryFn || entry.observers.some(({ options }) => options.queryFn));
  await Promise.allSettled(
    loadable.map((entry) => quietly(entry.queryKey, () => entry.fetch(undefined, { cancelRefetch: false }))),
  );
}

/** After a write: marks the entries as out of date; those that a shown reader reads load again. */
export function invalidateEntries(prefix: QueryKey) {
  overtakeLoads(prefix);
  return queryClient.invalidateQueries({ queryKey: prefix }, { cancelRefetch: false });
}

export const cancelEntries = (prefix: QueryKey) => queryClient.cancelQueries({ queryKey: prefix });

export const removeEntries = (prefix: QueryKey) => queryClient.removeQueries({ queryKey: prefix });
