import { hashKey, type QueryKey, type QueryObserverResult, type QueryState, useQuery } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { ErrorRecord, type RequestError } from '@/api/errorRecord';
import {
  type EntryKey,
  mirrorEntry,
  overtakeLoads,
  queryClient,
  quietly,
  readEntry,
  readUntilCurrent,
  writeEntry,
} from '@/api/queryClient';
import { readWithProof } from '@/api/sessionProof';
import { useLatest } from '@/utils/useLatest';
import { isOfThisStart } from './appStart';

/**
 * One entry of the query cache: what it is called, how and when it loads, what it changes elsewhere.
 * The hook takes the arguments that `key` or `when` declare.
 */
type QueryDefinition<Args extends unknown[], Data> = {
  read: (...args: NoInfer<Args>) => Promise<Data>;
  /**
   * "onMount" (the default): with every reader that mounts. "once": with the first that does.
   * "onRefetch": only when asked to.
   */
  load?: 'onMount' | 'once' | 'onRefetch';
  /** While it is falsy, the entry loads only when asked to. */
  when?: (...args: Args) => unknown;
  /** What readers see until something has been loaded. The library counts it as success; `isKnown` doesn't. */
  placeholder?: NoInfer<Data>;
  /** A failed read yields what the entry holds, and this when it holds nothing. It is the placeholder too. */
  fallback?: NoInfer<Data>;
  /** For an entry whose key leaves out arguments: a refetch replaces the load that runs, which may be for others. */
  isReplacedByRefetch?: boolean;
  /** An entry that is dropped with its last reader. The others stay until logout. */
  isDroppedWhenUnread?: boolean;
  /** No dialog tells of a failure: the app reads it of its own accord, or whoever shows it tells. */
  isQuiet?: true;
  retry?: (failures: number, error: RequestError) => boolean;
  /** False for lists too long to be compared item by item. */
  structuralSharing?: false;
} & (
  | {
      /** Readers with the same key share the entry and its loads. */
      key: QueryKey;
      /** Copies the entry into a store whenever it changes, by a load or by a write, whether or not anybody reads it. */
      patch?: (data: Data) => void;
    }
  | { key: (...args: Args) => QueryKey; patch?: undefined }
);

/** What a reader knows of its entry. Read the members while rendering: only those that you read render you again. */
export type ReadState<Data> = {
  readonly data: Data;
  /**
   * Some read has succeeded, so that `data` is the service's own word: "none" may be told, charged and decided by. A
   * placeholder, a fallback and a reply that could not be read are none.
   */
  readonly isKnown: boolean;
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
export type QueryHook<Args extends unknown[], Data, Absent = undefined, Whole = Data> = {
  (...args: Args): ReadState<Data | Absent>;
  key: (...args: Args) => EntryKey<Whole>;
  /** For code outside components: loads the entry, or joins the load that runs, and answers the data or throws. */
  fetch: (...args: Args) => Promise<Data>;
  /** Like `fetch`, for a load that the app repeats by itself: its failure opens no dialog. */
  fetchQuietly: (...args: Args) => Promise<Data>;
  /** Like `fetch`, after a write: what a load under way has asked for may be out of date, so it reads again. */
  fetchAfresh: (...args: Args) => Promise<Data>;
  /** Both: for whoever tells of a failure himself. */
  fetchAfreshQuietly: (...args: Args) => Promise<Data>;
  /** For writes: changes what the entry holds. One that holds nothing yet is loaded. */
  change: (change: (data: Whole) => Whole, ...args: Args) => void;
  /** Another hook, which reads a part of the same entry. */
  selecting: {
    <Part>(
      select: (data: Data) => Part,
      options: SelectionOptions<NoInfer<Part>> & { absent: NoInfer<Part> },
    ): QueryHook<Args, Part, never, Whole>;
    <Part>(
      select: (data: Data) => Part,
      options?: SelectionOptions<NoInfer<Part>>,
    ): QueryHook<Args, Part, Absent, Whole>;
  };
  /** Reads a part of the data that only the reader knows. */
  useSelection: <Part>(select: (data: Data) => Part, ...args: Args) => ReadState<Part | Absent>;
};

const RETRIES = 2;

/** A time-out has already cost the rider 15 seconds, and a refusal stays one, unless it was meant for an old token. */
export function isWorthAnotherTry(failures: number, error: RequestError) {
  if (failures >= RETRIES || error instanceof ErrorRecord) return false;
  // The help desk's client hands on the library's own error.
  const { code, statusCode, response, isTokenReplaced } = error as RequestError & { response?: { status?: number } };
  const status = statusCode ?? response?.status;
  return isTokenReplaced || (code !== 'ECONNABORTED' && (status === undefined || status >= 500));
}

function keyOf<Args extends unknown[], Data>({ key }: QueryDefinition<Args, Data>, args: Args) {
  return typeof key === 'function' ? key(...args) : key;
}

function load<Args extends unknown[], Data>(definition: QueryDefinition<Args, Data>, args: Args): Promise<Data> {
  const key: EntryKey<Data> = keyOf(definition, args);
  return readUntilCurrent(key, async () => {
    try {
      // The cache takes undefined for "never loaded"; a reply without a body is nothing, and that is null.
      return (await readWithProof(() => definition.read(...args))) ?? (null as Data);
    } catch (error) {
      if (definition.fallback === undefined) throw error;
      return readEntry(key) ?? definition.fallback;
    }
  });
}

/** The same object each time: another one would count as new options. */
const QUIET = { isQuiet: true };

function entryOptions<Args extends unknown[], Data>(definition: QueryDefinition<Args, Data>, args: Args) {
  const { isDroppedWhenUnread, isQuiet, structuralSharing, retry = isWorthAnotherTry } = definition;
  return {
    queryKey: keyOf(definition, args),
    queryFn: () => load(definition, args),
    retry,
    // The query library's own idea of being online must not hold a read back.
    networkMode: 'always' as const,
    ...(isDroppedWhenUnread && { gcTime: 0 }),
    ...(isQuiet && { meta: QUIET }),
    ...(structuralSharing === false && { structuralSharing }),
  };
}

/** While the app starts, one load serves all readers that mount: each page would load the same again. */
const isGoodForStart = <Data>(
  { fallback }: { fallback?: Data },
  { status, data, dataUpdatedAt }: QueryState<Data, RequestError>,
) => status === 'success' && (fallback === undefined || data !== fallback) && isOfThisStart(dataUpdatedAt);

type Actions<Data> = Pick<ReadState<Data>, 'refetch' | 'remove'>;

type Member =
  'data' | 'isLoading' | 'isFetching' | 'isFetched' | 'isSuccess' | 'isError' | 'error' | 'isPlaceholderData';

function readStateOf<Data>(
  result: QueryObserverResult<Data, RequestError>,
  actions: Actions<Data>,
  { absent, isAnswer }: { absent: () => Data; isAnswer: () => boolean },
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
    get isKnown() {
      return read('data') !== undefined && !read('isPlaceholderData') && isAnswer();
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

/** A read with some members of its own. The others still tell the query when they are looked at. */
export function readWith<State extends object>(read: State, members: Partial<State>): State {
  return Object.defineProperties({} as State, {
    ...Object.getOwnPropertyDescriptors(read),
    ...Object.getOwnPropertyDescriptors(members),
  });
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
      staleTime: ({ state }) => (isGoodForStart(definition, state) ? Number.POSITIVE_INFINITY : 0),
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

  const { refetch } = result;
  const keyHash = hashKey(options.queryKey);
  const seen = {
    absent,
    isAnswer: () => {
      const { fallback } = definition;
      return fallback === undefined || queryClient.getQueryCache().get(keyHash)?.state.data !== fallback;
    },
  };
  const latestSeen = useLatest(seen);
  const actions = useMemo(() => {
    const stable: Actions<Part> = {
      refetch: async () =>
        readStateOf(await refetch({ cancelRefetch: isReplacedByRefetch }), stable, latestSeen.current),
      remove: () => {
        const cache = queryClient.getQueryCache();
        const entry = cache.get(keyHash);
        if (entry) cache.remove(entry);
      },
    };
    return stable;
  }, [refetch, keyHash, isReplacedByRefetch]);

  return readStateOf(result, actions, seen, watched);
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
): QueryHook<Args, Part, never, Data> {
  const fetch = (...args: Args) =>
    queryClient.query({ ...entryOptions(definition, args), staleTime: 0, select: view.select });
  const fetchAfresh = (...args: Args) => {
    overtakeLoads(keyOf(definition, args), 'beginning');
    return fetch(...args);
  };
  return Object.assign((...args: Args) => useReader(definition, args, view), {
    key: (...args: Args): EntryKey<Data> => keyOf(definition, args),
    fetch,
    fetchQuietly: (...args: Args) => quietly(keyOf(definition, args), () => fetch(...args)),
    fetchAfresh,
    fetchAfreshQuietly: (...args: Args) => quietly(keyOf(definition, args), () => fetchAfresh(...args)),
    change: (change: (data: Data) => Data, ...args: Args) => {
      const key: EntryKey<Data> = keyOf(definition, args);
      const known = readEntry(key);
      if (known == null) {
        fetchAfresh(...args).catch(() => {
          // The failure has passed the error chain.
        });
        return;
      }
      overtakeLoads(key);
      writeEntry(key, change(known));
    },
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
  if (definition.patch) mirrorEntry(definition.key, definition.patch);
  return hookOf(definition, { select: (data: Data) => data, absent: () => (placeholder ?? fallback) as Data });
}
