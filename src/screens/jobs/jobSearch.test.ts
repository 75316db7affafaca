/*
 * Runs useJobsFetchStore on fake time against a job service that is replaced at the axios adapter.
 * Each offer is named after the distance and page it was requested with, so the names in the list
 * show which search it came from. The table checks every case twice: once when the pages have
 * settled, and again after loadFetchedJobs, which stands for the map coming to rest. The tests
 * below it cover a failing new filter, a missing position, leaving, and the school.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { jobInstance } from '@/api/clients';
import { setNetworkTimeoutOpener } from '@/api/errorChain';
import { AccountPassportApply } from '@/models/accountPassportApply';
import { JobFilter } from '@/models/jobFilter';
import { takePosition } from '@/platform/position';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { fakeService } from '@/testing/fakeService';
import { pass } from '@/testing/time';
import { useJobsFetchStore } from './useJobsFetchStore';

// Jest hoists this above the imports, so the hook already gets the fake position when it loads.
jest.mock('@/platform/position', () => ({ takePosition: jest.fn() }));
jest.useFakeTimers();

// The filter store and the mock outlive a test: a school or a denied position would otherwise leak
// into the next one.
beforeEach(() => {
  useJobFilterStore.getState().setJobFilter(new JobFilter());
  jest.mocked(takePosition).mockResolvedValue({ coords: { latitude: 25, longitude: 121 }, timestamp: 0 });
});

const NO_PASS = new AccountPassportApply();
/**
 * With the search's pause of 500 ms, page n is requested at about (n - 1) * 600 ms: page 2 at 600,
 * page 3 at 1200, and page 5 is answered at 2500.
 */
const ANSWER_MS = 100;
const PAGES = 5;

/** Answers each page with one offer that is called after its page and its filter, and tells which it was asked for. */
function openJobService(failing: { page: number; times: number }) {
  // The adapter keeps pushing into this very array, so tests empty it through its length instead
  // of replacing it.
  const asked: string[] = [];
  fakeService({ 'POST token': { access_token: 'token' } });
  jobInstance.defaults.adapter = async (config: InternalAxiosRequestConfig) => {
    const query = new URLSearchParams(config.url?.split('?')[1]);
    const page = Number(query.get('page'));
    const name = `${query.get('dist')}km-page${page}`;
    asked.push(name);
    await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
    // The count goes down only when the page matches. Page 0 never does, since pages start at 1,
    // so it means that nothing fails.
    if (failing.page === page && failing.times-- > 0) throw new AxiosError('timeout exceeded', 'ECONNABORTED', config);
    const offer = { jobNo: `${asked.length}`, jobName: name, lat: query.get('lat'), lon: 121, link: { job: '//job' } };
    const data = { data: { list: [offer], totalPage: PAGES } };
    return { data, status: 200, statusText: '', headers: {}, config };
  };
  return asked;
}

const pages = (distance: number, ...numbers: number[]) => numbers.map((page) => `${distance}km-page${page}`);

type Search = ReturnType<typeof useJobsFetchStore>;
/** As the filter bar does it: the new filter is published after its search has begun. */
const searchWithin = (kilometres: number) => (search: Search) => {
  // The search waits one microtask before it fetches, so the filter set on the next line still
  // counts for its page 1.
  search.refetchJobs();
  useJobFilterStore.getState().setJobFilter(new JobFilter('', [{ conditionKey: 'dist', optionKeys: kilometres }]));
};

type Case = {
  name: string;
  keyword?: string;
  failing?: { page: number; times: number };
  /** What the rider does after so many milliseconds. */
  steps?: [ms: number, (search: Search) => void][];
  /**
   * Requests up to the first check, failed ones included.
   */
  asked: string[];
  /** Without the map having moved. */
  shown: string[];
  /** After its next rest. */
  revealed: string[];
  /**
   * Requests caused by the last reveal; left out, there must be none.
   */
  askedThen?: string[];
  timeouts?: number;
};

const ALL = pages(1, 1, 2, 3, 4, 5);
/**
 * When page 3 fails twice, the reveal at 3000 ms shows pages 1 and 2 and requests page 3 again,
 * quietly, hence one timeout dialog. The last reveal requests 3, 4 and 5, but they stay in the
 * buffer, so the list still ends with page 2.
 */
const CASES: Case[] = [
  { name: 'nothing special', asked: ALL, shown: pages(1, 1), revealed: ALL },
  {
    name: 'the first page fails',
    failing: { page: 1, times: 1 },
    asked: pages(1, 1),
    shown: [],
    revealed: [],
    timeouts: 1,
  },
  {
    name: 'the first page fails, and the rider tries again',
    failing: { page: 1, times: 1 },
    steps: [[1000, (search) => search.refetchJobs()]],
    asked: [...pages(1, 1), ...ALL],
    shown: pages(1, 1),
    revealed: ALL,
    timeouts: 1,
  },
  {
    name: 'a later page fails twice',
    failing: { page: 3, times: 2 },
    steps: [[3000, (search) => search.loadFetchedJobs()]],
    asked: pages(1, 1, 2, 3, 3),
    shown: pages(1, 1, 2),
    revealed: pages(1, 1, 2),
    askedThen: pages(1, 3, 4, 5),
    timeouts: 1,
  },
  {
    name: 'a new filter during page 1',
    steps: [[50, searchWithin(5)]],
    asked: [...pages(1, 1), ...pages(5, 1, 2, 3, 4, 5)],
    shown: pages(5, 1),
    revealed: pages(5, 1, 2, 3, 4, 5),
  },
  {
    name: 'a new filter during page 3',
    steps: [[1350, searchWithin(5)]],
    asked: [...pages(1, 1, 2, 3), ...pages(5, 1, 2, 3, 4, 5)],
    shown: pages(5, 1),
    revealed: pages(5, 1, 2, 3, 4, 5),
  },
  { name: 'only page 5 matches', keyword: 'page5', asked: ALL, shown: pages(1, 5), revealed: pages(1, 5) },
];

test.each(CASES)('$name', async ({ keyword, failing = { page: 0, times: 0 }, steps = [], ...expected }) => {
  const openTimeoutDialog = jest.fn();
  setNetworkTimeoutOpener(openTimeoutDialog);
  useJobFilterStore.getState().setJobFilter(new JobFilter(keyword));
  const asked = openJobService(failing);
  const { result } = renderHook(() => useJobsFetchStore(true, NO_PASS));
  const shown = () => result.current.jobs.map(({ name }) => name);

  // Steps give their time from the start, so they must be in ascending order; only the difference
  // is waited.
  let now = 0;
  for (const [at, step] of steps) {
    await pass(at - now);
    now = at;
    act(() => step(result.current));
  }
  await pass(10_000);
  expect(shown()).toEqual(expected.shown);
  expect(asked).toEqual(expected.asked);
  // Holds for this table: the searches that end in failure make 1 or 4 requests, the others at
  // least 5.
  expect(result.current).toMatchObject({ isLoading: false, isFailed: asked.length < 5 });

  asked.length = 0;
  act(() => result.current.loadFetchedJobs());
  await pass(10_000);
  expect(shown()).toEqual(expected.revealed);
  expect(asked).toEqual(expected.askedThen ?? []);
  expect(openTimeoutDialog).toHaveBeenCalledTimes(expected.timeouts ?? 0);
});

test('while a new filter is on its way no more offers of the old one come up, and none stay when it fails', async () => {
  // Page 0 lets the first search finish. The adapter reads this object at each request, so setting
  // the page later makes the next search fail.
  const failing = { page: 0, times: 1 };
  openJobService(failing);
  const { result } = renderHook(() => useJobsFetchStore(true, NO_PASS));
  await pass(10_000);
  failing.page = 1;
  act(() => searchWithin(5)(result.current));
  await pass(ANSWER_MS / 2);
  // Page 1 of the new search is still under way, and the buffer holds all five old pages;
  // revealing it now would show them.
  act(() => result.current.loadFetchedJobs());
  expect(result.current.jobs.map(({ name }) => name)).toEqual(pages(1, 1));
  await pass(ANSWER_MS);
  expect(result.current).toMatchObject({ jobs: [], isFailed: true });
});

test('a rider without a position finds the offers where the map starts', async () => {
  jest.mocked(takePosition).mockRejectedValue({ code: 1, message: 'denied' });
  openJobService({ page: 0, times: 0 });
  const { result } = renderHook(() => useJobsFetchStore(true, NO_PASS));
  await pass();
  await pass(1000);
  // The fake offer takes its latitude from the request, so this shows where the search was
  // centred.
  expect(result.current.jobs[0]?.latitude).toBe(result.current.userPosition.latitude);
  expect(result.current.isLoading).toBe(false);
});

test('a rider who leaves asks for nothing more', async () => {
  const asked = openJobService({ page: 0, times: 0 });
  const { unmount } = renderHook(() => useJobsFetchStore(true, NO_PASS));
  // Pages 1 and 2 have been requested by now, and the timer for page 3 is waiting; unmounting must
  // clear it.
  await pass(800);
  unmount();
  await pass(10_000);
  expect(asked).toHaveLength(2);
});

test("the first page already knows the rider's school", async () => {
  const school = { id: 1, selected: true, approved: true, applicationForm: '{"school":"lake","dep":"history"}' };
  const asked = openJobService({ page: 0, times: 0 });
  const { rerender } = renderHook<Search, { passport: AccountPassportApply | null }>(
    ({ passport }) => useJobsFetchStore(passport !== null, passport ?? NO_PASS),
    { initialProps: { passport: null } },
  );
  await pass(1000);
  expect(asked).toEqual([]);
  // An application without approval lets the search begin, but must not put its school into the
  // filter.
  rerender({ passport: new AccountPassportApply({ ...school, approved: false }) });
  await pass();
  expect(useJobFilterStore.getState().jobFilter.school).toBeNull();
  rerender({ passport: null });
  asked.length = 0;
  // Passport and readiness arrive in one render, so the effect that sets the school has to run
  // before the one that starts the search.
  rerender({ passport: new AccountPassportApply(school) });
  await pass(1000);
  expect(useJobFilterStore.getState().jobFilter).toMatchObject({ school: 'lake', department: 'history' });
  expect(asked).not.toEqual([]);
});
