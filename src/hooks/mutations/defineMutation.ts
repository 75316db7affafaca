import { type QueryKey, useMutation } from '@tanstack/react-query';
import type { RequestError } from '@/api/errorRecord';
import { queryClient, refetchEntries } from '@/api/queryClient';
import { holdSession } from '@/stores/heldSession';

/**
 * Throws once the rider has left. A call that changes the phone itself, or that goes on with another request, asks
 * before each such step: the next rider's token would go with it.
 */
export type AssertSameRider = () => void;

/** One write to the service. Its steps run in the order below, each awaited, whether or not the screen still shows. */
type MutationDefinition<Result, Variables, Context> = {
  /** A label for whoever looks at the cache; nothing looks a write up by it. */
  key?: readonly string[];
  /** The app sends it of its own accord: no dialog tells of a failure that the rider hasn't caused. */
  isQuiet?: true;
  /** Before any request. What it answers reaches the later steps as their last argument. */
  onMutate?: (variables: Variables) => Context | Promise<Context>;
  /** The request, or a short fixed sequence of them. A refusal inside a successful reply must throw here. */
  call: (variables: Variables, assertSameRider: AssertSameRider) => Promise<Result>;
  onSuccess?: (result: Result, variables: Variables, context: Context) => void | Promise<void>;
  onError?: (error: RequestError, variables: Variables, context: Context | undefined) => void | Promise<void>;
  onSettled?: () => void | Promise<void>;
};

/** Steps of one caller. They run after those of the hook, and only while the caller is still shown. */
type CallerSteps<Result> = {
  onSuccess?: (result: Result) => void;
  onError?: (error: RequestError) => void;
  onSettled?: () => void;
};

/** What screens get of a write. */
export type MutationHandle<Result, Variables = void> = {
  /** Starts a call. A failure shows in the members below and is never thrown at the caller. */
  mutate: (variables: Variables, steps?: CallerSteps<Result>) => void;
  /** Starts a call and answers its result, or throws its error. */
  mutateAsync: (variables: Variables) => Promise<Result>;
  data: Result | undefined;
  error: RequestError | null;
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  reset: () => void;
};

type Start<Context> = { isSameRider: () => boolean; context: Context };

/** The rider has left since: a late reply may neither sign them in again nor reach whoever came after them. */
const isOver = (start: Start<unknown> | undefined) => start !== undefined && !start.isSameRider();

/**
 * Hides late answers of both kinds. A refusal that was meant for the former rider must neither sign out nor alarm the
 * next, and whoever waits for a success would go on with the next rider's records.
 */
async function callForRider<Result, Variables>(
  call: MutationDefinition<Result, Variables, unknown>['call'],
  variables: Variables,
) {
  const { assertSameRider } = holdSession();
  try {
    return await call(variables, assertSameRider);
  } finally {
    assertSameRider();
  }
}

/** For the few hooks that take an argument; the others are rows of `defineMutation`. */
export function useDefinedMutation<Result, Variables = void, Context = void>({
  key,
  isQuiet,
  call,
  onMutate,
  onSuccess,
  onError,
  onSettled,
}: MutationDefinition<Result, Variables, Context>): MutationHandle<Result, Variables> {
  const { mutate, mutateAsync, data, error, isPending, isSuccess, isError, reset } = useMutation<
    Result,
    RequestError,
    Variables,
    Start<Context>
  >(
    {
      mutationKey: key,
      meta: { isQuiet },
      mutationFn: (variables) => callForRider(call, variables),
      onMutate: async (variables) => ({
        isSameRider: holdSession().isSameRider,
        context: (await onMutate?.(variables)) as Context,
      }),
      onSuccess: (result, variables, start) =>
        isOver(start) ? undefined : onSuccess?.(result, variables, start.context),
      onError: (failure, variables, start) =>
        isOver(start) ? undefined : onError?.(failure, variables, start?.context),
      onSettled: (_result, _failure, _variables, start) => (isOver(start) ? undefined : onSettled?.()),
      // A write is sent once, and at once: the query library's own idea of being online must not hold it back.
      networkMode: 'always',
      retry: false,
      // Codes, files and payments are not kept in memory once nobody shows how their call went.
      gcTime: 100,
    },
    queryClient,
  );
  return { mutate, mutateAsync, data, error, isLoading: isPending, isSuccess, isError, reset };
}

/**
 * A hook for one write:
 *
 *     export const useRenewLoan = defineMutation({
 *       call: (loanId: number) => replyOf(libraryApi.renew(loanId), orCodeError),
 *       onSuccess: () => reload(['loans']),
 *     });
 */
export function defineMutation<Result, Variables = void, Context = void>(
  definition: MutationDefinition<Result, Variables, Context>,
) {
  return () => useDefinedMutation(definition);
}

/** Loads the entries under each prefix again and does not wait: a write is done once the service has confirmed it. */
export function reload(...prefixes: QueryKey[]) {
  for (const prefix of prefixes) void refetchEntries(prefix);
}
