/*
 * Pins down what every query made by `defineQuery` promises: when it loads, who shares a load,
 * what is left after a failure, and when the store patch runs. The queries are made up and lend
 * out a book, so no service is needed. Where order matters, `slowRead` leaves the answer to the
 * test, which can then write, cancel or clear while a read is open. Entries are also reached by
 * key, past the hook, to check that both ways lead to the same data.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { ErrorRecord } from '@/api/errorRecord';
import { cancelEntries, readEntry, refetchEntries, writeEntry } from '@/api/queryClient';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { settle } from '@/testing/time';
import { defineQuery } from './defineQuery';

type Answer<Data> = { resolve: (data: Data) => void; reject: (error: unknown) => void };

/** A read that the test answers by hand. */
function slowRead<Data>() {
  // Every call of `read` adds one answer, and `latest` gives the newest. A test that wants to
  // answer an earlier read has to keep its resolver before the next one starts.
  const answers: Answer<Data>[] = [];
  const read = jest.fn(() => new Promise<Data>((resolve, reject) => answers.push({ resolve, reject })));
  return { read, latest: () => answers[answers.length - 1] as Answer<Data> };
}

describe('loading', () => {
  // The numbers are the reads counted after the first and after the second reader. The first has
  // unmounted before the second comes, so [1, 2] means that data still in the entry doesn't spare
  // the second load.
  test.each([
    ['with every reader', {}, [1, 2]],
    ['with the first reader', { load: 'once' }, [1, 1]],
    ['only when asked to', { load: 'onRefetch' }, [0, 0]],
    ['only when asked to, while a condition fails', { when: () => null }, [0, 0]],
  ] as const)('%s', async (_, options, loads) => {
    const read = jest.fn(async () => 'book');
    const useLoan = defineQuery({ key: ['loan'], read, ...options });
    for (const expected of loads) {
      const { result, unmount } = renderHook(() => useLoan());
      await settle();
      expect(read).toHaveBeenCalledTimes(expected);
      expect(result.current.data).toBe(expected ? 'book' : undefined);
      unmount();
    }
  });

  test('is shared by all who ask while it runs, also without a reader', async () => {
    const { read, latest } = slowRead<string>();
    const useLoan = defineQuery({ key: ['loan'], read, load: 'onRefetch' });
    // Two fetches and the refetch of a mounted reader meet in one read, and all three get its
    // answer.
    const loads = [useLoan.fetch(), useLoan.fetch()];
    const { result } = renderHook(() => useLoan());
    const refetched = result.current.refetch();
    latest().resolve('book');
    await act(async () => expect(await Promise.all(loads)).toEqual(['book', 'book']));
    expect((await refetched).data).toBe('book');
    expect(read).toHaveBeenCalledTimes(1);

    // A reload joins too, now that there is data to show.
    const [first, second] = [result.current.refetch(), result.current.refetch()];
    latest().resolve('other book');
    await act(async () => expect((await first).data).toBe((await second).data));
    expect(read).toHaveBeenCalledTimes(2);
    expect(result.current.data).toBe('other book');
  });

  test('asked for afresh from two places in one step: one load, which is newer than the one that runs', async () => {
    const { read, latest } = slowRead<string>();
    const useLoan = defineQuery({ key: ['loan'], read });
    void useLoan.fetch();
    await settle();
    // The running read may have begun before the change that the callers want to see, so its
    // 'lent' is not good enough for them. Both wait for one further read and get 'given back',
    // which makes two reads and not three.
    const afresh = [useLoan.fetchAfresh(), useLoan.fetchAfresh()];
    latest().resolve('lent');
    await settle();
    latest().resolve('given back');
    expect(await Promise.all(afresh)).toEqual(['given back', 'given back']);
    expect(read).toHaveBeenCalledTimes(2);

    // Now nothing is running, so no read has to be waited out: the two calls share the third read.
    const next = [useLoan.fetchAfresh(), useLoan.fetchAfresh()];
    latest().resolve('lent');
    await Promise.all(next);
    expect(read).toHaveBeenCalledTimes(3);
  });

  // Undefined is what `readEntry` gives for an entry that isn't there, so an empty reply has to be
  // kept as null to count as loaded.
  test('takes a reply without a body for nothing', async () => {
    const useLoan = defineQuery({ key: ['loan'], read: async () => undefined as unknown as string | null });
    expect(await useLoan.fetch()).toBeNull();
    expect(readEntry(['loan'])).toBeNull();
  });

  // Callers name `refetch` in the dependencies of effects that call it. A new function with each
  // render would start a load after every load.
  test('hands out functions that stay the same', async () => {
    const useLoan = defineQuery({ key: ['loan'], read: async () => 'book' });
    const { result } = renderHook(() => useLoan());
    const { refetch, remove } = result.current;
    await settle();
    expect(result.current).toMatchObject({ data: 'book', refetch, remove });
  });
});

describe('a failed read', () => {
  // The pauses between attempts would otherwise pass in real time.
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // The last column counts the attempts. An answer that would be the same next time, and a
  // time-out that has already cost the rider its full wait, are final after one; a fault of the
  // service or a lost connection gets two more. The status may sit on the error itself or under
  // `response`.
  test.each([
    ['a refusal', { statusCode: 400, message: 'TOO_LATE' }, 1],
    ['a refusal of the help desk', { response: { status: 404 } }, 1],
    ['a time-out', { code: 'ECONNABORTED', message: 'timeout of 15000ms exceeded' }, 1],
    ['a judgement of our own', new ErrorRecord('OVER_PURCHASE_LIMIT'), 1],
    ['a fault of the service', { statusCode: 500 }, 3],
    ['a lost connection', { code: 'ERR_NETWORK', message: 'Network Error' }, 3],
  ])('with %s', async (_, error, attempts) => {
    const read = jest.fn(() => Promise.reject(error));
    const useLoan = defineQuery({ key: ['loan'], read });
    const { result } = renderHook(() => useLoan());
    await act(() => jest.advanceTimersByTimeAsync(60_000));
    expect(read).toHaveBeenCalledTimes(attempts);
    expect(result.current).toMatchObject({ isError: true, error });
  });

  test('leaves the placeholder, or the last data', async () => {
    const read = jest.fn<Promise<string[]>, []>().mockRejectedValueOnce({ statusCode: 400 });
    const useLoans = defineQuery({ key: ['loans'], read, placeholder: [] });
    const useFirst = useLoans.selecting((loans) => loans[0] ?? 'none');
    const { result } = renderHook(() => [useLoans(), useFirst()] as const);
    const seen = () => result.current.map(({ data, isError }) => [data, isError]);
    // The placeholder goes through the selection like real data: the empty list has no first loan,
    // which gives 'none' before anything has loaded.
    expect(seen()).toEqual([
      [[], false],
      ['none', false],
    ]);
    await settle();
    expect(seen()).toEqual([
      [[], true],
      ['none', true],
    ]);

    // One good load and then a refused one: the error shows, but 'book' stays beside it. The
    // placeholder doesn't come back once there has been data.
    read.mockResolvedValueOnce(['book']).mockRejectedValueOnce({ statusCode: 400 });
    await act(() => result.current[0].refetch());
    await act(() => result.current[0].refetch());
    expect(seen()).toEqual([
      [['book'], true],
      ['book', true],
    ]);
  });

  test('with a fallback shows as success and keeps what was there', async () => {
    const read = jest.fn<Promise<string[]>, []>().mockRejectedValue({ statusCode: 500 });
    const useLoans = defineQuery({ key: ['loans'], read, fallback: [] });
    expect(await useLoans.fetch()).toEqual([]);
    // One good answer is put before the standing failure, so the three fetches fail, succeed and
    // fail. The fallback stands in only where nothing was loaded before: the last fetch gives the
    // book, not the empty list.
    read.mockResolvedValueOnce(['book']);
    expect(await useLoans.fetch()).toEqual(['book']);
    expect(await useLoans.fetch()).toEqual(['book']);
  });
});

describe('the patch of a store', () => {
  // The patch belongs to the entry and not to its readers. With or without one it runs once for
  // each load and once for the change, so a mounted reader must not double the calls.
  test.each([false, true])('follows loads and writes, with a reader: %s', async (isShown) => {
    const patch = jest.fn();
    const useLoan = defineQuery({ key: ['loan'], read: async () => 'book', load: 'onRefetch', patch });
    if (isShown) renderHook(() => useLoan());
    await act(() => useLoan.fetch());
    // Also when the entry is loaded by its key.
    await act(() => refetchEntries(['loan']));
    await act(async () => useLoan.change((loan) => `other ${loan}`));
    expect(patch.mock.calls).toEqual([['book'], ['book'], ['other book']]);
  });

  test('is left to the newest load when an earlier one was cancelled', async () => {
    const { read, latest } = slowRead<string>();
    const patch = jest.fn();
    const useLoan = defineQuery({ key: ['loan'], read, patch });
    // The cancelled fetch may reject; without the catch that would fail the test as an unhandled
    // rejection.
    const cancelled = useLoan.fetch().catch(() => {});
    const answerFirst = latest().resolve;
    await cancelEntries(['loan']);
    const load = useLoan.fetch();
    // The first read answers only after the second load has begun. Its data is from before the
    // cancel and must not reach the store, not even for a moment.
    answerFirst('before the return');
    await cancelled;
    latest().resolve('after it');
    await load;
    expect(patch.mock.calls).toEqual([['after it']]);
  });

  test('gets nothing of a rider who has left meanwhile', async () => {
    const { read, latest } = slowRead<string>();
    const patch = jest.fn();
    const load = defineQuery({ key: ['loan'], read, patch }).fetch();
    // The stores are cleared while the read is open. What it brings belongs to the rider who left,
    // so it is dropped, and the same load reads again and answers with the next rider's data.
    StoreCleanerInvoker.clear();
    latest().resolve("the former rider's book");
    await settle();
    latest().resolve("the next rider's book");
    await load;
    expect(patch.mock.calls).toEqual([["the next rider's book"]]);
  });
});

describe('a load that a write has overtaken', () => {
  test.each([
    ['the old data', (answer: Answer<string>) => answer.resolve('lent')],
    ['a failure', (answer: Answer<string>) => answer.reject({ statusCode: 401 })],
  ])('was about to bring %s: it reads again before it answers', async (_, answerFirst) => {
    const { read, latest } = slowRead<string>();
    const useLoan = defineQuery({ key: ['loan'], read });
    const waiting = useLoan.fetch();
    // The refetch starts no second read while one is open; it marks that one as out of date. When
    // it ends, with data or with an error, the result is thrown away, the entry stays empty, and a
    // second read answers both who wait.
    const reloaded = refetchEntries(['loan']);
    expect(read).toHaveBeenCalledTimes(1);
    answerFirst(latest());
    await settle();
    expect(readEntry(['loan'])).toBeUndefined();
    latest().resolve('given back');
    await reloaded;
    expect(await waiting).toBe('given back');
    expect(read).toHaveBeenCalledTimes(2);
  });

  test('does not undo the change', async () => {
    const { read, latest } = slowRead<string>();
    const useLoan = defineQuery({ key: ['loan'], read });
    writeEntry(['loan'], 'lent');
    const waiting = useLoan.fetch();
    // The change is made while the old state is still on its way. Without the second read the late
    // 'lent' would put the book back on loan; the entry keeps 'given back' until the service has
    // confirmed it.
    useLoan.change(() => 'given back');
    latest().resolve('lent');
    await settle();
    expect(readEntry(['loan'])).toBe('given back');
    latest().resolve('given back, says the service');
    expect(await waiting).toBe('given back, says the service');
  });
});

test('a selection that looks at the clock runs again with every render', async () => {
  jest.useFakeTimers({ now: 1_000 });
  const useLoan = defineQuery({ key: ['loan'], read: async () => ({ due: 5_000 }) });
  const select = ({ due }: { due: number }) => due < Date.now();
  // Between the two renders neither the data nor the function changes, only the clock: due at
  // 5,000, the loan is in time at 1,000 and overdue at 6,000. The option is what has it judged
  // again.
  const useIsOverdue = useLoan.selecting(select, { changesWithTime: true });
  const { result, rerender } = renderHook(() => useIsOverdue());
  await settle();
  expect(result.current.data).toBe(false);
  jest.setSystemTime(6_000);
  rerender({});
  expect(result.current.data).toBe(true);
  jest.useRealTimers();
});

test('an entry that is dropped comes back with the next refetch', async () => {
  // The counter tells the loads apart: 1 is from mounting, 2 from the refetch after the entry was
  // removed. `load: 'once'` must not stop a refetch that is asked for.
  let loads = 0;
  const read = async () => ++loads;
  const useCount = defineQuery({ key: ['count'], read, load: 'once' });
  const { result } = renderHook(() => useCount());
  await waitFor(() => expect(result.current.data).toBe(1));
  act(() => result.current.remove());
  expect(readEntry(['count'])).toBeUndefined();
  await act(async () => expect((await result.current.refetch()).data).toBe(2));
});
