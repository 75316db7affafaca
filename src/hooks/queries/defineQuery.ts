import { hashKey, type QueryKey, type QueryObserverResult, useQuery } from '@tanstack/react-query';
import { useMemo, useRef, useState } from 'react';
import { ErrorRecord, type RequestError } from '@/api/errorRecord';
import { queryClient, readEntry } from '@/api/queryClient';
import { getSessionNumber } from '@/stores/userStore';

/**
 * One entry of the query cache: what it is called, how and when it loads, what it changes elsewhere.
 * The hook takes the arguments that `key` or `when` declare.
 */
type QueryDefinition<Args extends unknown[], Data> = {
  /** Readers with the same key share the entry and its loads. */
  key: QueryKey | ((...args: Args) => QueryKey);
  read: (...args: NoInfer<Args>) => Promise<Data>;
  /**
   * "onMount" (the default): with every reader that mounts. "once": with the first that does.
   * "onRefetch": only when asked to.
   */
  load?: 'onMount' | 'once' | 'onRefetch';
  /** While it is falsy, the entry loads only when asked to. */
  when?: (...args: Args) => unknown;
  /** What readers see until something has been loaded. It counts as success; only `isFetching` tells the difference. */
  placeholder?: NoInfer<Data>;
  /** A failed read yields what the entry holds, and this when it holds nothing. It is the placeholder too. */
  fallback?: NoInfer<Data>;
  /** For an entry whose key leaves out arguments: a refetch replaces the load that runs, which may be for others. */
  isReplacedByRefetch?: boolean;
  /** An entry that is dropped with its last reader. The others stay until logout. */
  isDroppedWhenUnread?: boolean;
  retry?: (failures: number, error: RequestError) => boolean;
  /** Copies what was loaded into a store, with every load. */
  patch?: (data: Data) => void;
  /** The same, but only while a reader is mounted. */
  patchWhenShown?: (data: Data) => void;
  /** False for lists too long to be compared item by item. */
  structuralSharing?: false;
};

/** What a reader knows of its entry. Read the members while rendering: only those that you read render you again. */
export type ReadState<Data> = {
  readonly data: Data;
  /** Nothing is there yet and the first load runs. */
  readonly isLoading: boolean;
  /** Some load runs. */
  readonly isFetching: boolean;
  readonly isFetched: boolean;
  readonly isSuccess: boolean;
  readonly isError: boolean;
  readonly error: RequestError | null;
  /** Loads now, or joins the load that runs. Never rejects: the state that it answers tells of a failure. */
  readonly refetch: () => Promise<ReadState<Data>>;
  /** Drops the entry. */
  readonly remove: () => void;
};

type SelectionOptions<Part> = {
  /** What to see without data; otherwise undefined. */
  absent?: Part;
  /** The selection looks at the clock, so it runs with every render. */
  changesWithTime?: boolean;
};

/** `Absent` is what a reader sees without data: undefined, or never when there is always something to see. */
export type QueryHook<Args extends unknown[], Data, Absent = undefined> = {
  (...args: Args): ReadState<Data | Absent>;
  key: (...args: Args) => QueryKey;
  /** For code outside components: loads the entry, or joins the load that runs, and answers the data or throws. */
  fetch: (...args: Args) => Promise<Data>;
  /** Another hook, which reads a part of the same entry. */
  selecting: {
    <Part>(
      select: (data: Data) => Part,
      options: SelectionOptions<NoInfer<Part>> & { absent: NoInfer<Part> },
    ): QueryHook<Args, Part, never>;
    <Part>(select: (data: Data) => Part, options?: SelectionOptions<NoInfer<Part>>): QueryHook<Args, Part, Absent>;
  };
  /** The same for a part that only the reader knows. */
  useSelection: <Part>(select: (data: Data) => Part, ...args: Args) => ReadState<Part | Absent>;
};

const RETRIES = 2;

/** A time-out has already cost the rider 15 seconds, and a refusal stays one. */
function isWorthAnotherTry(failures: number, error: RequestError) {
  if (failures >= RETRIES || error instanceof ErrorRecord) return false;
  // The help desk's client hands on the library's own error.
  const { code, statusCode, response } = error as RequestError & { response?: { status?: number } };
  const status = statusCode ?? response?.status;
  return code !== 'ECONNABORTED' && (status === undefined || status >= 500);
}

function keyOf<Args extends unknown[], Data>({ key }: QueryDefinition<Args, Data>, args: Args) {
  return typeof key === 'function' ? key(...args) : key;
}

/** The load of each entry that counts. One that was cancelled or replaced runs on, and must change nothing any more. */
const currentLoads = new WeakMap<object, symbol>();

async function load<Args extends unknown[], Data>(definition: QueryDefinition<Args, Data>, args: Args): Promise<Data> {
  const key = keyOf(definition, args);
  const session = getSessionNumber();
  const findEntry = () => queryClient.getQueryCache().get(hashKey(key));
  const started = findEntry();
  const self = Symbol();
  if (started) currentLoads.set(started, self);
  let data: Data;
  try {
    // The cache takes undefined for "never loaded"; a reply without a body is nothing, and that is null.
    data = (await definition.read(...args)) ?? (null as Data);
  } catch (error) {
    if (definition.fallback === undefined) throw error;
    return readEntry<Data>(key) ?? definition.fallback;
  }
  const entry = findEntry();
  const counts = entry?.state.fetchStatus === 'fetching' && currentLoads.get(entry) === self;
  // What was asked for one rider must not reach the stores of the next.
  if (counts && session === getSessionNumber()) {
    definition.patch?.(data);
    if (entry.getObserversCount() > 0) definition.patchWhenShown?.(data);
  }
  return data;
}

function entryOptions<Args extends unknown[], Data>(definition: QueryDefinition<Args, Data>, args: Args) {
  const { isDroppedWhenUnread, structuralSharing, retry = isWorthAnotherTry } = definition;
  return {
    queryKey: keyOf(definition, args),
    queryFn: () => load(definition, args),
    retry,
    // The query library's own idea of being online must not hold a read back.
    networkMode: 'always' as const,
    ...(isDroppedWhenUnread && { gcTime: 0 }),
    ...(structuralSharing === false && { structuralSharing }),
  };
}

type Actions<Data> = Pick<ReadState<Data>, 'refetch' | 'remove'>;

type Member = 'data' | 'isLoading' | 'isFetching' | 'isFetched' | 'isSuccess' | 'isError' | 'error';

function readStateOf<Data>(
  result: QueryObserverResult<Data, RequestError>,
  actions: Actions<Data>,
  absent: () => Data,
  watched = new Set<Member>(),
): ReadState<Data> {
  const read = <M extends Member>(member: M) => {
    watched.add(member);
    return result[member];
  };
  return {
    get data() {
      const data = read('data');
      return data === undefined ? absent() : data;
    },
    get isLoading() {
      return read('isLoading');
    },
    get isFetching() {
      return read('isFetching');
    },
    get isFetched() {
      return read('isFetched');
    },
    get isSuccess() {
      return read('isSuccess');
    },
    get isError() {
      return read('isError');
    },
    get error() {
      return read('error');
    },
    ...actions,
  };
}

/** How one hook looks at an entry. */
type View<Data, Part> = { select: (data: Data) => Part; absent: () => Part; changesWithTime?: boolean };

function useReader<Args extends unknown[], Data, Part>(
  definition: QueryDefinition<Args, Data>,
  args: Args,
  { select, absent, changesWithTime }: View<Data, Part>,
): ReadState<Part> {
  const { load: mode = 'onMount', when, placeholder = definition.fallback, isReplacedByRefetch = false } = definition;
  const options = entryOptions(definition, args);
  const [watched] = useState(() => new Set<Member>());
  const result = useQuery<Data, RequestError, Part>(
    {
      ...options,
      enabled: mode !== 'onRefetch' && (!when || Boolean(when(...args))),
      refetchOnMount: mode === 'onMount',
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      // biome-ignore lint/suspicious/noExplicitAny: the library's type excludes functions, which no entry holds
      placeholderData: placeholder as any,
      // The library runs a selection again for new data, or for a function that it has not seen.
      select: changesWithTime ? (data) => select(data) : select,
      notifyOnChangeProps: () => (watched.size > 0 ? [...watched] : 'all'),
    },
    queryClient,
  );

  const latestAbsent = useRef(absent);
  latestAbsent.current = absent;
  const { refetch } = result;
  const keyHash = hashKey(options.queryKey);
  const actions = useMemo(() => {
    const stable: Actions<Part> = {
      refetch: async () =>
        readStateOf(await refetch({ cancelRefetch: isReplacedByRefetch }), stable, latestAbsent.current),
      remove: () => {
        const cache = queryClient.getQueryCache();
        const entry = cache.get(keyHash);
        if (entry) cache.remove(entry);
      },
    };
    return stable;
  }, [refetch, keyHash, isReplacedByRefetch]);

  return readStateOf(result, actions, absent, watched);
}

/** A part's view: without data it shows the part of what the whole shows then, the same object each time. */
function partOf<Data, Part, Next>(
  whole: View<Data, Part>,
  select: (part: Part) => Next,
  { absent, changesWithTime = whole.changesWithTime }: SelectionOptions<Next> = {},
): View<Data, Next> {
  let shown = absent;
  return {
    select: (data) => select(whole.select(data)),
    absent: () => {
      const known = whole.absent();
      if (shown === undefined && known !== undefined) shown = select(known);
      return shown as Next;
    },
    changesWithTime,
  };
}

function hookOf<Args extends unknown[], Data, Part>(
  definition: QueryDefinition<Args, Data>,
  view: View<Data, Part>,
): QueryHook<Args, Part, never> {
  return Object.assign((...args: Args) => useReader(definition, args, view), {
    key: (...args: Args) => keyOf(definition, args),
    fetch: (...args: Args) =>
      queryClient.query({ ...entryOptions(definition, args), staleTime: 0, select: view.select }),
    selecting: <Next>(select: (part: Part) => Next, options?: SelectionOptions<Next>) =>
      hookOf(definition, partOf(view, select, options)),
    useSelection: <Next>(select: (part: Part) => Next, ...args: Args) =>
      useReader(definition, args, partOf(view, select)),
  });
}

/**
 * A hook for one entry of the query cache:
 *
 *     export const useLoans = defineQuery({
 *       key: (memberId: number) => ['loans', memberId],
 *       read: async (memberId) => (await libraryApi.getLoans(memberId)).data,
 *     });
 *     export const useOverdueLoans = useLoans.selecting((loans) => loans.filter(isOverdue));
 */
export function defineQuery<Args extends unknown[], Data>(
  definition: QueryDefinition<Args, Data> & ({ placeholder: NoInfer<Data> } | { fallback: NoInfer<Data> }),
): QueryHook<Args, Data, never>;
export function defineQuery<Args extends unknown[], Data>(
  definition: QueryDefinition<Args, Data>,
): QueryHook<Args, Data>;
export function defineQuery<Args extends unknown[], Data>(definition: QueryDefinition<Args, Data>) {
  const { placeholder, fallback } = definition;
  return hookOf(definition, { select: (data: Data) => data, absent: () => (placeholder ?? fallback) as Data });
}
